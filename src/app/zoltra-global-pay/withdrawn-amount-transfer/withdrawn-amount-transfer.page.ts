import { Component, inject } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { BaseModule } from '@app/ui/base.module';

/** Leads to the user's withdrawals, by way of `WithdrawalSuccessfulPage`. No page links to this one. */
@Component({
  selector: 'app-withdrawn-amount-transfer',
  imports: [BaseModule],
  template: `
    <app-head [title]="'withdraw-money' | notTranslate" />
    <ion-content>
      <app-empty icon="arrow-up-outline" [title]="'your-withdrawals' | notTranslate" [text]="'your-withdrawals-text' | notTranslate" />
    </ion-content>
    <app-act>
      <button class="btn" type="button" (click)="navigateToWithdrawalSuccessPage()">{{ 'see-withdrawal' | notTranslate }}</button>
    </app-act>
  `,
})
export class WithdrawnAmountTransferPage {
  private readonly overlays = inject(Overlays);

  async navigateToWithdrawalSuccessPage(): Promise<void> {
    await this.overlays.close();
    void this.overlays.modal('WithdrawalSuccessfulPage');
  }
}
