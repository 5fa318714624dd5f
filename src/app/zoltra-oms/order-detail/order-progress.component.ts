import { Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import type { OmsOrderDetail } from '@app/records/orders';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { BusyComponent } from '@app/ui/busy.component';
import { type Deed, type Next, type Reminder, smallDeeds } from './next-of';
import { isTransport } from './order-standing';
import { pastOf } from './progress';

/** The way of an order: what has happened, what is next, and what follows. */
@Component({
  selector: 'app-order-progress',
  imports: [BusyComponent, IonIcon, NotTranslatePipe],
  host: { class: 'sec' },
  styles: '.line .btn { margin: 8px 8px 0 0; }',
  template: `
    <div class="sec-h">
      <h2>{{ 'progress' | notTranslate }}</h2>
      @if (!isTransport(order())) {
        <button class="link" type="button" [disabled]="isDownloading()" (click)="downloaded.emit()">
          <ion-icon name="download-outline" class="s" aria-hidden="true" />{{ 'order-pdf' | notTranslate }}
        </button>
      }
    </div>
    <ol class="line">
      @for (step of past(); track $index) {
        <li class="done">
          <b>{{ step.title }}</b>
          <small>{{ step.text }}</small>
        </li>
      }
      @for (step of next().steps; track $index) {
        <li [class.now]="$first">
          <b>{{ step.title }}</b>
          <small>{{ step.text }}</small>
          @for (deed of smallDeeds(step, next()); track deed) {
            <button class="btn soft slim auto" type="button" [disabled]="isBusy()" (click)="chosen.emit(deed)">
              {{ deed | notTranslate }}
            </button>
          }
          @if (step.reminder; as kind) {
            <button
              class="btn soft slim auto"
              type="button"
              [appBusy]="isReminding()"
              [disabled]="hasReminded()"
              (click)="reminded.emit(kind)"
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
  readonly next = input.required<Next>();
  readonly isDownloading = input.required<boolean>();
  /** Something that was tapped is about to open. */
  readonly isBusy = input.required<boolean>();
  readonly isReminding = input.required<boolean>();
  /** Once a day is enough. */
  readonly hasReminded = input.required<boolean>();

  readonly chosen = output<Deed>();
  readonly reminded = output<Reminder>();
  readonly downloaded = output<void>();

  readonly isTransport = isTransport;
  readonly smallDeeds = smallDeeds;
  readonly past = computed(() => pastOf(this.order()));
}
