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
 * Money was sent, and nobody has heard what became of it: neither done nor failed. It fills the page or the modal that asked
 * for it, which goes on asking (`core/ask-again.ts`) and takes it away once it knows.
 *
 *   <app-unknown
 *     [title]="'We are finding out whether {name} was paid' | notTranslate: { name }"
 *     [sums]="[{ amount, currency }]"
 *     [whom]="…"
 *     [isAsking]="asking.isAsking()"
 *     (again)="asking.now()"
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
              <b>{{ did() || ('You confirmed with your code' | notTranslate) }}</b>
              <small>{{ when() }}</small>
            </li>
            <li class="now">
              <b>{{ 'Wait for the answer' | notTranslate }}</b>
              <small>{{ why() || ('It has not come yet. We keep checking.' | notTranslate) }}</small>
            </li>
            <li>
              <b>{{ 'You see what became of it' | notTranslate }}</b>
              <small>{{ where() || ('Here' | notTranslate) }}</small>
            </li>
          </ol>
        </div>
      </div>
      @if (sums().length) {
        <section class="sec">
          <h2>{{ 'Your money is safe' | notTranslate }}</h2>
          <p class="dim">
            {{ safe() || ('It has arrived, or you still have it. Please don’t do it again before you know.' | notTranslate) }}
          </p>
        </section>
      }
    </ion-content>
    <app-act>
      @if (other()) {
        <button class="btn line" type="button" (click)="elsewhere.emit()">{{ other() }}</button>
      }
      <button class="btn" type="button" [appBusy]="isAsking()" (click)="again.emit()">{{ 'Look again' | notTranslate }}</button>
    </app-act>
  `,
})
export class UnknownComponent {
  /** "We are finding out whether …" */
  readonly title = input.required<string>();
  readonly sums = input<readonly Sum[]>([]);
  /** From where to where. */
  readonly whom = input<string | null>();
  /** What the user did last, unless it was typing a code, and when. */
  readonly did = input<string | null>();
  readonly since = input<string | number | Date>(Date.now());
  /** Why it isn't there, where that is known. */
  readonly why = input<string | null>();
  /** Where else it will be seen. */
  readonly where = input<string | null>();
  /** Where the money can be, and what not to do. */
  readonly safe = input<string | null>();
  readonly isAsking = input(false, { transform: booleanAttribute });
  /** A second button, for a page that knows more: "Transactions". */
  readonly other = input<string | null>();

  readonly again = output<void>();
  readonly elsewhere = output<void>();
  readonly closed = output<void>();
  readonly when = computed(() => momentText(this.since()));
}
