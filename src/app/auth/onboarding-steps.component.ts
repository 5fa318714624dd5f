import { Component, input } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { StepsComponent } from '@app/ui/steps.component';

/** The navigation state for going back to the onboarding page, which would otherwise move the user forward again at once. */
export const backToOnboarding = { state: { isBack: true } };

/** The progress of a new user through the onboarding, which spans several pages. */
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
    [currentStep]="currentStep()"
  />`,
})
export class OnboardingStepsComponent {
  /** The index of the current step, from 0. */
  readonly currentStep = input.required<number>();
}
