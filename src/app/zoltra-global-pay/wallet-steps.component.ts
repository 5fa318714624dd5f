import { Component, input } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { StepsComponent } from '@app/ui/steps.component';

/** The progress bar of the steps for opening a wallet. */
@Component({
  selector: 'app-wallet-steps',
  imports: [NotTranslatePipe, StepsComponent],
  styles: ':host { display: block; margin-bottom: 12px; }',
  template: `<app-steps
    [steps]="['phone' | notTranslate, 'terms' | notTranslate, 'identity' | notTranslate]"
    [currentStep]="currentStep()"
  />`,
})
export class WalletStepsComponent {
  /** The index of the current step, from 0. */
  readonly currentStep = input.required<number>();
}
