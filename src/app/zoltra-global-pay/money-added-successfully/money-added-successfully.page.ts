import { Component, input } from '@angular/core';
import { amountText } from '@app/core/money';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import { SuccessComponent } from '@app/ui/success.component';
import { RUPEES } from '../wallet-state';

/** Confirms that money from a UPI app has arrived in the wallet. */
@Component({
  selector: 'app-money-added-successfully',
  imports: [PipeModule, SuccessComponent],
  template: `<app-success [title]="title" [buttonText]="'okay' | notTranslate" (go)="dismiss()" />`,
})
export class MoneyAddedSuccessfullyPage {
  readonly amount = input<number | string>();
  private readonly exit = new PageExit({ fallbackKey: 'VirtualAccountDetailPage' });

  get title(): string {
    const amount = amountText(this.amount(), RUPEES);
    return amount ? translate('this-much-was-added', { amount: `${RUPEES} ${amount}` }) : translate('money-was-added');
  }
  dismiss(): void {
    void this.exit.leave();
  }
}
