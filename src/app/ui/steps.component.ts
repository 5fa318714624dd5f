import { ChangeDetectionStrategy, Component, input } from '@angular/core';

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
}
