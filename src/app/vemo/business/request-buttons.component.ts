import { Component, input, output } from '@angular/core';
import type { ConnectionRecord } from '@app/records/network';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { BusyComponent } from '@app/ui/busy.component';
import type { BusinessActions } from './business-actions';

/**
 * The buttons that accept or decline a connection request, and open the chat once it is accepted: `<app-request-buttons class="two" …>`.
 */
@Component({
  selector: 'app-request-buttons',
  imports: [BusyComponent, NotTranslatePipe],
  template: `
    @let id = request()._id;
    @let isChanging = actions().changingIds().includes(id);
    @let isEnding = actions().endingIds().includes(id);
    @if (actions().isAccepted(request())) {
      @let business = request().organization_profile_data;
      <button class="btn soft slim" type="button" [appBusy]="actions().isBusyWith(business)" (click)="actions().chat(business)">
        {{ 'chat' | notTranslate }}
      </button>
    } @else {
      <button class="btn line slim" type="button" [appBusy]="isEnding" [disabled]="isChanging" (click)="decline.emit()">
        {{ 'decline' | notTranslate }}
      </button>
      <button class="btn soft slim" type="button" [appBusy]="isChanging && !isEnding" [disabled]="isChanging" (click)="accept.emit()">
        {{ 'accept' | notTranslate }}
      </button>
    }
  `,
})
export class RequestButtonsComponent {
  readonly request = input.required<ConnectionRecord>();
  readonly actions = input.required<BusinessActions>();
  readonly accept = output<void>();
  readonly decline = output<void>();
}
