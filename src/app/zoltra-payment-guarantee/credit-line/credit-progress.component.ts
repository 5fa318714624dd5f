import { booleanAttribute, Component, input, output } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import type { ProgressStep } from './credit-progress';

/** The steps to the credit line, with their progress. Users who may sign get a button for each document that is still unsigned. */
@Component({
  selector: 'app-credit-progress',
  imports: [NotTranslatePipe],
  styles: `
    li {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 8px 12px;
    }
    /* A button without room beside the words stands below them. */
    span {
      flex: 1 1 60%;
      min-width: 0;
    }
  `,
  template: `<ol class="line">
    @for (step of steps(); track step.title) {
      <li [class.done]="step.look === 'done'" [class.now]="step.look === 'now'" [attr.aria-current]="step.look === 'now' ? 'step' : null">
        <span>
          <b>{{ step.title }}</b>
          @if (step.text) {
            <small>{{ step.text }}</small>
          }
        </span>
        @if (canSign() && step.paper && step.look === 'now' && step.paper !== next()) {
          <button class="btn soft slim auto" type="button" [attr.aria-label]="step.title" (click)="sign.emit(step.paper)">
            {{ 'sign' | notTranslate }}
          </button>
        }
      </li>
    }
  </ol>`,
})
export class CreditProgressComponent {
  readonly steps = input.required<readonly ProgressStep[]>();
  /** Only the business's primary user may sign. */
  readonly canSign = input(false, { transform: booleanAttribute });
  /** The document for which the page has its own button. */
  readonly next = input<'agreement' | 'mandate'>();
  readonly sign = output<'agreement' | 'mandate'>();
}
