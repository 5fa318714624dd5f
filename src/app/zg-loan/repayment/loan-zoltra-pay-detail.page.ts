import { Component, computed, inject, input } from '@angular/core';
import { forkJoin, map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { orElse } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { translate } from '@app/core/words';
import type { Loan } from '@app/records/credit';
import type { BankAccount } from '@app/records/wallet';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { VorizApiService } from '@app/services/voriz-api.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { BaseModule } from '@app/ui/base.module';
import { CopyListComponent, type CopyValue, groupDigits } from '@app/ui/copy-list.component';
import { FaqComponent } from '@app/ui/faq.component';
import { MoneyComponent } from '@app/ui/money.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { accountsOf } from '@app/zoltra-global-pay/accounts';
const PAGE = 'Loan Zoltra Pay Detail Page';

/** Opens when the wallet has too little for a repayment: shows its balance, and the account for adding money to it. */
@Component({
  selector: 'app-loan-zoltra-pay-detail',
  imports: [BaseModule, CopyListComponent, FaqComponent, MoneyComponent, SheetComponent],
  styles: `
    /* On a narrow phone the button stands below the balance. */
    .row {
      flex-wrap: wrap;
    }
    .grow {
      flex-basis: auto;
    }
    .sum {
      display: flex;
      font: var(--zg-t-xl);
    }
    p {
      margin: 12px 0 4px;
    }
  `,
  template: `<app-sheet [title]="'add-money' | notTranslate" (closed)="dismiss()">
    <app-faq head (opened)="navigateFAQ()" />
    @if (walletData.value(); as known) {
      <div class="row">
        <span class="grow">
          <span class="dim">{{ 'in-your-wallet' | notTranslate }}</span>
          <app-money class="sum" [amount]="known.vanAccountBalance?.amount" currency="INR" />
        </span>
        <button class="btn line slim auto" type="button" [appBusy]="refreshing.isBusy()" (click)="refreshWalletBalance()">
          <ion-icon name="refresh-outline" aria-hidden="true" />{{ 'Check again' | notTranslate }}
        </button>
      </div>
      <p>{{ 'transfer-into-wallet-text' | notTranslate }}</p>
      <app-copy-list [values]="values()" />
      @if (known.defaultNumber; as number) {
        <a class="link" [href]="'tel:' + number" (click)="supportEvent()">{{ translate('call-for-help', { number }) }}</a>
      }
    } @else {
      <app-awaited [record]="walletData"><app-skeleton /></app-awaited>
    }
  </app-sheet>`,
})
export class LoanZoltraPayDetailPage {
  private readonly pay = inject(ZoltraPayService);
  private readonly voriz = inject(VorizApiService);
  private readonly overlays = inject(Overlays);
  private readonly _aws = inject(AwsEventService);
  readonly translate = translate;

  readonly loanDetail = input<Loan>();
  readonly refreshing = new Sending();
  private readonly balance = () => this.pay.getVANAccBalance().pipe(map(({ data }) => data?.account_balance_response?.data));
  readonly walletData = new LoadedRecord(() =>
    forkJoin({
      account_VAN: this.pay.selfBankAccountList().pipe(map(accounts => accountsOf(accounts).wallet)),
      vanAccountBalance: this.balance(),
      defaultNumber: orElse(
        this.voriz.vorizZoltraService<{ phone_no: string }>({ type: 'zoltra_pay_help' }).pipe(map(({ value }) => value.phone_no)),
        '',
      ),
    }),
  );
  readonly values = computed(() => valuesOf(this.walletData.value()?.account_VAN));

  async refreshWalletBalance(): Promise<void> {
    const vanAccountBalance = await this.refreshing.send(this.balance());
    if (vanAccountBalance) this.walletData.value.update(known => known && { ...known, vanAccountBalance });
  }

  supportEvent(): void {
    this._aws.triggerTraderEvent(TraderEventType.Contact_zoltra_global_support, { buttonName: 'Tap on Global Support', sourcePage: PAGE });
  }
  /** Replaces this sheet; the repayment below stays open. */
  async navigateFAQ(): Promise<void> {
    await this.overlays.close();
    await this.overlays.modal('UpgradeSilverFaqPage', { faq_type: 'Trade_Finance_faq' });
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
const valuesOf = ({ accountNumber, accountHolderName, bankName, bankCode }: Partial<BankAccount> = {}): CopyValue[] => [
  { label: translate('account-number'), value: accountNumber, shown: groupDigits(accountNumber) },
  { label: translate('account-holder'), value: accountHolderName },
  { label: translate('bank-code'), value: bankCode },
  { label: translate('bank'), value: bankName, isPlain: true },
];
