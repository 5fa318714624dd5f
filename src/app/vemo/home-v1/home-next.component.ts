import { Component, input } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import type { NextStep } from './next-step';

/**
 * The next step for the user. The block is always as tall as its longest texts need, so that the page below doesn't move when the step
 * changes.
 */
@Component({
  selector: 'app-home-next',
  imports: [NotTranslatePipe],
  template: `
    @for (ghost of spacerTexts; track ghost[0]) {
      <section class="ghost" aria-hidden="true">
        <p>&nbsp;</p>
        <h2>{{ ghost[0] | notTranslate }}</h2>
        <p>{{ ghost[1] | notTranslate }}</p>
        <i></i>
      </section>
    }
    @if (step(); as step) {
      <section class="deep" [class.overdue]="step.isLate">
        <p>{{ greeting() | notTranslate }}</p>
        <h2>{{ step.title }}</h2>
        <p class="text" [class.clamped]="step.path">{{ step.text }}</p>
        <button class="btn light" type="button" (click)="step.open()">{{ step.button }}</button>
      </section>
    } @else {
      <i class="sk" aria-hidden="true"></i>
    }
  `,
  styles: `
    :host {
      display: grid;
      margin: 0 16px 20px;
    }
    :host > * {
      grid-area: 1 / 1;
      min-width: 0;
    }
    section {
      display: flex;
      flex-direction: column;
    }
    .btn {
      margin-top: auto;
    }
    .overdue {
      background: var(--zg-bad);
      p {
        color: inherit;
      }
      .btn {
        color: var(--zg-bad);
      }
    }
    .text {
      margin-bottom: 14px;
    }
    /* The text about a single trade or task contains names of any length. The page behind the button shows it in full. */
    .clamped {
      display: -webkit-box;
      overflow: hidden;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 3;
    }
    /* Invisible: reserves the height that the block needs for these texts. */
    .ghost {
      visibility: hidden;
      padding: 16px;
      p {
        font: var(--zg-t-s);
      }
      h2 {
        margin: 4px 0 6px;
        font: 700 22px/28px var(--zg-font);
        letter-spacing: -0.01em;
      }
      > i {
        height: 62px;
      }
    }
    .sk {
      height: auto;
      margin: 0;
      border-radius: var(--zg-r-m);
    }
  `,
})
export class HomeNextComponent {
  /** Undefined while it is loading. */
  readonly step = input<NextStep>();
  readonly greeting = input.required<string>();

  readonly spacerTexts = [
    ['tasks-need-your-answer', 'tasks-text'],
    ['repayment-is-late', 'repayment-is-late-text'],
    ['lender-offers', 'lender-offers-text'],
    ['nothing-waits', 'nothing-waits-text'],
    ['lender-wants-papers', 'lender-wants-papers-text'],
    ['sign-for-credit', 'sign-for-credit-text'],
    ['log-in-to-trade', 'log-in-to-trade-text'],
  ];
}
