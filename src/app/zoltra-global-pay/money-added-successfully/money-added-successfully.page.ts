import { Component, Input } from '@angular/core';
import { amountText } from '@app/core/money';
import { storage } from '@app/core/storage';
import { WayOut } from '@app/core/way-out';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import { SuccessComponent } from '@app/ui/success.component';

/** The money is in the wallet. */
@Component({
  selector: 'app-money-added-successfully',
  imports: [PipeModule, SuccessComponent],
  template: `<app-success [title]="title" [next]="'okay' | notTranslate" (go)="dismiss()" />`,
})
export class MoneyAddedSuccessfullyPage {
  @Input() amount?: number | string;
  private readonly way = new WayOut({ home: 'VirtualAccountDetailPage' });

  get title(): string {
    const currency = storage.record('organization')?.organization_currency?.currency_code ?? '';
    const amount = amountText(this.amount, currency);
    return amount ? translate('this-much-was-added', { amount: `${currency} ${amount}` }) : translate('money-was-added');
  }
  dismiss(): void {
    void this.way.out();
  }
}
