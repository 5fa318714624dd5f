import { booleanAttribute, Component, effect, ElementRef, inject, input } from '@angular/core';
import { ignoreDoubleTap } from '@app/core/focus-and-taps';
import { onStepBack } from '@app/core/step-back';

/** The steps of a form as stops on a lane. */
@Component({
  selector: 'app-steps',
  template: `<ol class="steps">
    @for (step of steps(); track $index) {
      <li
        [class.done]="$index < currentStep()"
        [class.now]="$index === currentStep()"
        [attr.aria-current]="$index === currentStep() ? 'step' : null"
      >
        {{ step }}
      </li>
    }
  </ol>`,
})
export class StepsComponent {
  readonly steps = input.required<readonly string[]>();
  /** The index of the current step, from 0. */
  readonly currentStep = input.required<number>();
  /**
   * The form is being submitted. Until the response arrives, its fields and the other steps are locked, because later
   * changes wouldn't be in the request.
   */
  readonly sending = input(false, { transform: booleanAttribute });
  /** Called by the phone's back button on later steps. Without it, and on the first step, that button leaves the page. */
  readonly back = input<() => unknown>();

  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    effect(() => {
      const isSending = this.sending();
      for (const part of this.page.parentElement?.children ?? []) if (part !== this.page) part.toggleAttribute('inert', isSending);
    });
    // The button for the next step stays in the same place, so a double tap must not submit that step too.
    effect(() => {
      this.currentStep();
      ignoreDoubleTap();
    });
    onStepBack(
      () => !!this.back() && this.currentStep() > 0,
      () => this.sending() || this.back()?.(),
    );
  }
}
