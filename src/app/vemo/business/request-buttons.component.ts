import { Component, EventEmitter, Input, Output } from '@angular/core';
import type { ConnectionRecord } from '@app/records/network';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { BusyComponent } from '@app/ui/busy.component';
import type { BusinessActions } from './business-actions';

/** Accepts or declines a request for a connection, and leads to the chat once it is accepted: `<app-request-buttons class="two" …>`. */
@Component({
  selector: 'app-request-buttons',
  imports: [BusyComponent, NotTranslatePipe],
  template: `
    @let isChanging = actions.changing.has(request._id);
    @let isEnding = actions.ending.has(request._id);
    @if (actions.accepted.has(request._id)) {
      @let business = request.organization_profile_data;
      <button class="btn soft slim" type="button" [appBusy]="actions.isBusyWith(business)" (click)="actions.chat(business)">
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
  @Input({ required: true }) request!: ConnectionRecord;
  @Input({ required: true }) actions!: BusinessActions;
  @Output() readonly accept = new EventEmitter<void>();
  @Output() readonly decline = new EventEmitter<void>();
}
