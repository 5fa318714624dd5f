import { Component, computed, effect, inject, input, output } from '@angular/core';
import type { ConnectionStatus } from '@app/records/people';
import { ConnectionRequests } from '@app/services/connection-requests.service';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { BusyComponent } from '@app/ui/busy.component';
import { StatusComponent } from '@app/ui/status.component';

/** Sends a connection request to a business in a list, or accepts the one that it has sent. Empty once the two are connected. */
@Component({
  selector: 'app-connect-button',
  imports: [BusyComponent, NotTranslatePipe, StatusComponent],
  template: `
    @if (status() === 'Pending' && !hasIncomingRequest()) {
      <app-status tone="wait">{{ 'pending' | notTranslate }}</app-status>
    } @else if (status() !== 'Connected') {
      <button class="btn soft slim auto" type="button" [appBusy]="isBusy()" (click)="connect.emit()">
        {{ (hasIncomingRequest() ? 'accept-the-request' : 'connect') | notTranslate }}
      </button>
    }
  `,
})
export class ConnectButtonComponent {
  private readonly requests = inject(ConnectionRequests);

  readonly organizationId = input.required<string>();
  readonly status = input<ConnectionStatus>();
  readonly isBusy = input(false);
  readonly connect = output<void>();

  readonly hasIncomingRequest = computed(() => this.status() === 'Pending' && !!this.requests.receivedFrom(this.organizationId()));

  constructor() {
    effect(() => {
      if (this.status() === 'Pending') this.requests.refresh();
    });
  }
}
