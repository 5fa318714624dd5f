import { Component, input } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { StepsComponent } from '@app/ui/steps.component';

/** How far somebody has come on the way to their wallet. */
@Component({
  selector: 'app-wallet-steps',
  imports: [NotTranslatePipe, StepsComponent],
  styles: ':host { display: block; margin-bottom: 12px; }',
  template: `<app-steps [steps]="['phone' | notTranslate, 'terms' | notTranslate, 'identity' | notTranslate]" [now]="now()" />`,
})
export class WalletStepsComponent {
  /** The place of the present step, from 0. */
  readonly now = input.required<number>();
}
