import { ChangeDetectionStrategy, Component, effect, input } from '@angular/core';
import { ignoreDoubleTap } from '@app/core/front';

/** The steps of a form as stops on a lane. */
@Component({
  selector: 'app-steps',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ol class="steps">
    @for (step of steps(); track $index) {
      <li [class.done]="$index < now()" [class.now]="$index === now()" [attr.aria-current]="$index === now() ? 'step' : null">
        {{ step }}
      </li>
    }
  </ol>`,
})
export class StepsComponent {
  readonly steps = input.required<readonly string[]>();
  /** The place of the present step, from 0. */
  readonly now = input.required<number>();

  constructor() {
    // The button for the next step stays where it was: a double tap must not try to finish that step, too.
    effect(() => {
      this.now();
      ignoreDoubleTap();
    });
  }
}
