import { booleanAttribute, Component, effect, ElementRef, inject, input } from '@angular/core';
import { ignoreDoubleTap } from '@app/core/front';
import { stepBack } from '@app/core/step-back';

/** The steps of a form as stops on a lane. */
@Component({
  selector: 'app-steps',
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
  /**
   * The form is on its way. Until its answer or failure it stays as it is, or what is changed would not be in what was sent:
   * neither its fields nor another step can be reached. Whoever wants to leaves by the cross.
   */
  readonly sending = input(false, { transform: booleanAttribute });
  /** What the phone's back button does on a later step. Without it that leaves the page, as on the first one. */
  readonly back = input<() => unknown>();

  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    effect(() => {
      const isSending = this.sending();
      for (const part of this.page.parentElement?.children ?? []) if (part !== this.page) part.toggleAttribute('inert', isSending);
    });
    // The button for the next step stays where it was: a double tap must not try to finish that step, too.
    effect(() => {
      this.now();
      ignoreDoubleTap();
    });
    stepBack(
      () => !!this.back() && this.now() > 0,
      () => this.sending() || this.back()?.(),
    );
  }
}
