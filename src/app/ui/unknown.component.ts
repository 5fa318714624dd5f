import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { momentText } from '@app/core/dates';
import type { Sum } from '@app/core/money';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { ActComponent } from './act.component';
import { BusyComponent } from './busy.component';
import { HeadComponent } from './head.component';
import { MoneyComponent } from './money.component';

/**
 * Shown after money was sent, while it is unknown whether the payment succeeded. It fills the page or modal that sent
 * it, which keeps checking (`core/poller.ts`) and removes this component once the result is known.
 *
 *   <app-unknown
 *     [title]="'We are finding out whether {name} was paid' | notTranslate: { name }"
 *     [sums]="[{ amount, currency }]"
 *     [whom]="…"
 *     [isPolling]="poller.isPolling()"
 *     (again)="poller.pollNow()"
 *     (closed)="dismiss()"
 *   />
 */
@Component({
  selector: 'app-unknown',
  imports: [ActComponent, BusyComponent, HeadComponent, IonContent, MoneyComponent, NotTranslatePipe],
  host: { '[attr.title]': 'null' },
  styles: `
    :host {
      display: contents;
    }
    .sum {
      display: flex;
      font: var(--zg-t-xxl);
    }
    .whom {
      margin-top: 4px;
      font-weight: 600;
      overflow-wrap: anywhere;
    }
    ol {
      margin: 24px 0;
    }
    .sec {
      border-top: var(--zg-hair);
    }
  `,
  template: `
    <app-head leave="cross" [back]="() => closed.emit()" />
    <ion-content>
      <div class="ask" role="status">
        <h1>{{ title() }}</h1>
        <div>
          @for (sum of sums(); track sum.currency) {
            <app-money class="sum" [amount]="sum.amount" [currency]="sum.currency" />
          }
          @if (whom()) {
            <p class="whom">{{ whom() }}</p>
          }
          <ol class="line">
            <li class="done">
              <b>{{ lastStep() || ('You confirmed with your code' | notTranslate) }}</b>
              <small>{{ when() }}</small>
            </li>
            <li class="now">
              <b>{{ 'Wait for the answer' | notTranslate }}</b>
              <small>{{ reason() || ('It has not come yet. We keep checking.' | notTranslate) }}</small>
            </li>
            <li>
              <b>{{ 'You see the result' | notTranslate }}</b>
              <small>{{ resultPlace() || ('Here' | notTranslate) }}</small>
            </li>
          </ol>
        </div>
      </div>
      @if (sums().length) {
        <section class="sec">
          <h2>{{ 'Your money is safe' | notTranslate }}</h2>
          <p class="dim">
            {{
              safetyText() ||
                ('It has either arrived or is still with you. Please don’t send it again until you see the result.' | notTranslate)
            }}
          </p>
        </section>
      }
    </ion-content>
    <app-act>
      @if (secondButton()) {
        <button class="btn line" type="button" (click)="secondButtonTap.emit()">{{ secondButton() }}</button>
      }
      <button class="btn" type="button" [appBusy]="isPolling()" (click)="again.emit()">{{ 'Check again' | notTranslate }}</button>
    </app-act>
  `,
})
export class UnknownComponent {
  /** "We are finding out whether …" */
  readonly title = input.required<string>();
  readonly sums = input<readonly Sum[]>([]);
  /** Where the money comes from and where it goes. */
  readonly whom = input<string | null>();
  /** The user's last step and its time, if that step wasn't typing a code. */
  readonly lastStep = input<string | null>();
  readonly since = input<string | number | Date>(Date.now());
  /** Why there is no result yet, if that is known. */
  readonly reason = input<string | null>();
  /** Where the user will see the result, if not here. */
  readonly resultPlace = input<string | null>();
  /** Where the money can be, and what the user should not do. */
  readonly safetyText = input<string | null>();
  readonly isPolling = input(false, { transform: booleanAttribute });
  /** The text of a second button, for a page with more information: "Transactions". */
  readonly secondButton = input<string | null>();

  readonly again = output<void>();
  readonly secondButtonTap = output<void>();
  readonly closed = output<void>();
  readonly when = computed(() => momentText(this.since()));
}
