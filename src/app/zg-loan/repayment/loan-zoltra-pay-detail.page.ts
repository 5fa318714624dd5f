import { Component, inject, input, type OnInit, signal } from '@angular/core';
import { forkJoin, map } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { orElse, PagePatience } from '@app/core/patience';
import { Sending } from '@app/core/sending';
import { translate } from '@app/core/words';
import type { Loan } from '@app/records/credit';
import type { BankAccount, WalletAccount } from '@app/records/wallet';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { VorizApiService } from '@app/services/voriz-api.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { BaseModule } from '@app/ui/base.module';
import { CopyListComponent, type CopyValue, inGroups } from '@app/ui/copy-list.component';
import { FaqComponent } from '@app/ui/faq.component';
import { MoneyComponent } from '@app/ui/money.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { accountsOf } from '@app/zoltra-global-pay/accounts';
const PAGE = 'Loan Zoltra Pay Detail Page';

/** What is in the wallet, and the account through which money gets into it. */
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
    <app-faq head (asked)="navigateFAQ()" />
    @if (error()) {
      <app-error [error]="error()" (retry)="load()" />
    } @else if (showLoader()) {
      <app-skeleton [count]="3" />
    } @else {
      <div class="row">
        <span class="grow">
          <span class="dim">{{ 'in-your-wallet' | notTranslate }}</span>
          <app-money class="sum" [amount]="vanAccountBalance()?.amount" currency="INR" />
        </span>
        <button class="btn line slim auto" type="button" [appBusy]="looking.isBusy()" (click)="refreshWalletBalance()">
          <ion-icon name="refresh-outline" aria-hidden="true" />{{ 'Look again' | notTranslate }}
        </button>
      </div>
      <p>{{ 'transfer-into-wallet-text' | notTranslate }}</p>
      <app-copy-list [values]="values()" />
      @if (defaultNumber(); as number) {
        <a class="link" [href]="'tel:' + number" (click)="supportEvent()">{{ say('call-for-help', { number }) }}</a>
      }
    }
  </app-sheet>`,
})
export class LoanZoltraPayDetailPage implements OnInit {
  private readonly pay = inject(ZoltraPayService);
  private readonly voriz = inject(VorizApiService);
  private readonly overlays = inject(Overlays);
  private readonly _aws = inject(AwsEventService);
  private readonly waiting = new PagePatience();
  readonly say = translate;

  readonly loanDetail = input<Loan>();
  account_VAN?: BankAccount;
  readonly vanAccountBalance = signal<WalletAccount | undefined>(undefined);
  readonly values = signal<CopyValue[]>([]);
  readonly defaultNumber = signal('');
  readonly showLoader = signal(true);
  readonly looking = new Sending();
  readonly error = signal<unknown>(undefined);

  ngOnInit(): void {
    void this.load();
  }

  private readonly balance = () => this.pay.getVANAccBalance().pipe(map(({ data }) => data?.account_balance_response?.data));
  async load(): Promise<void> {
    this.error.set(undefined);
    this.showLoader.set(true);
    try {
      const known = await this.waiting.answer(
        forkJoin({
          accounts: this.pay.selfBankAccountList().pipe(map(accountsOf)),
          balance: this.balance(),
          phone: orElse(
            this.voriz.vorizZoltraService<{ phone_no: string }>({ type: 'zoltra_pay_help' }).pipe(map(({ value }) => value.phone_no)),
            '',
          ),
        }),
      );
      if (!known) return;
      this.account_VAN = known.accounts.wallet;
      this.vanAccountBalance.set(known.balance);
      this.defaultNumber.set(known.phone);
      this.values.set(this.account_VAN ? valuesOf(this.account_VAN) : []);
    } catch (error) {
      this.error.set(error);
    }
    this.showLoader.set(false);
  }
  async refreshWalletBalance(): Promise<void> {
    this.vanAccountBalance.set((await this.looking.send(this.balance())) ?? this.vanAccountBalance());
  }

  supportEvent(): void {
    this._aws.triggerTraderEvent(TraderEventType.Contact_zoltra_global_support, { buttonName: 'Tap on Global Support', sourcePage: PAGE });
  }
  /** In place of this sheet, over the repayment that it belongs to. */
  async navigateFAQ(): Promise<void> {
    await this.overlays.close();
    await this.overlays.modal('UpgradeSilverFaqPage', { faq_type: 'Trade_Finance_faq' });
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
const valuesOf = ({ accountNumber, accountHolderName, bankName, bankCode }: BankAccount): CopyValue[] => [
  { label: translate('account-number'), value: accountNumber, shown: inGroups(accountNumber) },
  { label: translate('account-holder'), value: accountHolderName },
  { label: translate('bank-code'), value: bankCode },
  { label: translate('bank'), value: bankName, isPlain: true },
];
