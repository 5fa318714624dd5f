import { Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import type { OmsOrderDetail } from '@app/records/orders';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { BusyComponent } from '@app/ui/busy.component';
import { type OrderAction, type NextSteps, type Reminder, smallActions } from './next-steps';
import { isTransport } from './order-status';
import { doneStepsOf } from './order-progress';

/** The timeline of an order: what has happened, what is next, and what follows. */
@Component({
  selector: 'app-order-progress',
  imports: [BusyComponent, IonIcon, NotTranslatePipe],
  host: { class: 'sec' },
  styles: '.line .btn { margin: 8px 8px 0 0; }',
  template: `
    <div class="sec-h">
      <h2>{{ 'progress' | notTranslate }}</h2>
      @if (!isTransport(order())) {
        <button class="link" type="button" [disabled]="isDownloading()" (click)="downloadTap.emit()">
          <ion-icon name="download-outline" class="s" aria-hidden="true" />{{ 'order-pdf' | notTranslate }}
        </button>
      }
    </div>
    <ol class="line">
      @for (step of doneSteps(); track $index) {
        <li class="done">
          <b>{{ step.title }}</b>
          <small>{{ step.text }}</small>
        </li>
      }
      @for (step of next().steps; track $index) {
        <li [class.now]="$first">
          <b>{{ step.title }}</b>
          <small>{{ step.text }}</small>
          @for (action of smallActions(step, next()); track action) {
            <button class="btn soft slim auto" type="button" [disabled]="isBusy()" (click)="actionTap.emit(action)">
              {{ action | notTranslate }}
            </button>
          }
          @if (step.reminder; as kind) {
            <button
              class="btn soft slim auto"
              type="button"
              [appBusy]="isReminding()"
              [disabled]="hasReminded()"
              (click)="reminderTap.emit(kind)"
            >
              {{ (hasReminded() ? 'reminder-sent' : 'send-a-reminder') | notTranslate }}
            </button>
          }
        </li>
      }
    </ol>
  `,
})
export class OrderProgressComponent {
  readonly order = input.required<OmsOrderDetail>();
  readonly next = input.required<NextSteps>();
  readonly isDownloading = input.required<boolean>();
  /** An action is about to open, so the buttons are disabled. */
  readonly isBusy = input.required<boolean>();
  readonly isReminding = input.required<boolean>();
  /** A reminder was already sent today. */
  readonly hasReminded = input.required<boolean>();

  readonly actionTap = output<OrderAction>();
  readonly reminderTap = output<Reminder>();
  readonly downloadTap = output<void>();

  readonly isTransport = isTransport;
  readonly smallActions = smallActions;
  readonly doneSteps = computed(() => doneStepsOf(this.order()));
}
