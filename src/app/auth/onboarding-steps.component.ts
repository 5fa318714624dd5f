import { Component, input } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { StepsComponent } from '@app/ui/steps.component';

/** For the way from a later step back to the first ones, which would else lead straight on again. */
export const backToOnboarding = { state: { isBack: true } };

/** How far a new user has come on the way to their business. It leads over several pages. */
@Component({
  selector: 'app-onboarding-steps',
  imports: [NotTranslatePipe, StepsComponent],
  styles: `
    :host {
      display: block;
      margin-bottom: 12px;
    }
  `,
  template: `<app-steps
    [steps]="['country' | notTranslate, 'phone' | notTranslate, 'business' | notTranslate, 'products' | notTranslate]"
    [now]="now()"
  />`,
})
export class OnboardingStepsComponent {
  /** The place of the present step, from 0. */
  readonly now = input.required<number>();
}
