import { Component, inject, input, type OnDestroy, type OnInit, signal } from '@angular/core';
import { map, type Subscription } from 'rxjs';
import { fullDay } from '@app/core/dates';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import type { ConsentDocument } from '@app/records/app';
import type { BankAccount } from '@app/records/wallet';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { Terms } from '@app/services/terms.service';
import { WebService } from '@app/services/web.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { BaseModule } from '@app/ui/base.module';
import { MoneyComponent } from '@app/ui/money.component';
import { OwnCurrencyComponent } from '@app/ui/own-currency.component';
import { RetryComponent } from '@app/ui/retry.component';
import { TextComponent } from '@app/ui/text.component';

/** The loan that pays for an order. */
export interface OrderLoan {
  createdAt?: string;
  amount?: number | null;
  currencyCode?: string;
  vendorOrganizationName?: string;
  customerOrganizationName?: string;
  /** The loan product for this kind of order. The letter to the lender names it as what was bought: "goods". */
  loanProduct?: string;
  paymentDueDate?: string | null;
  /** The ids of the users who hold the accounts of the two businesses. */
  customerOrganizationId?: string;
  vendorOrganizationId?: string;
}

const PAGE = 'Pg Consent Pdf Page';

/** Asks the buyer whether a lender may pay for an order. Closes with the text that they have read and agreed to. */
@Component({
  selector: 'app-pg-consent-pdf',
  imports: [BaseModule, TextComponent, RetryComponent, MoneyComponent, OwnCurrencyComponent],
  templateUrl: './pg-consent-pdf.page.html',
  styles: `
    .sum {
      display: block;
      margin-bottom: 8px;
      font: var(--zg-t-xxl);
      white-space: normal;
    }
    .letter {
      width: 100%;
      min-height: 52px;
      padding-block: 10px;
      font-weight: 600;
      text-align: start;
    }
  `,
})
export class PgConsentPdfPage implements OnInit, OnDestroy {
  private readonly pay = inject(ZoltraPayService);
  private readonly web = inject(WebService);
  private readonly overlays = inject(Overlays);
  private readonly _aws = inject(AwsEventService);

  readonly data = input.required<OrderLoan>();
  /** The name of the loan product of the buyer's credit line. */
  readonly productsDeta = input<string>();
  /** The seller can read what it means for the buyer, but not agree in their name. */
  readonly isOnlyRead = input(false);

  readonly title = translate('payment-guarantee');
  readonly terms = inject(Terms);
  /** The seller's bank accounts. The letter to the lender names the first one. */
  bankFilterList: BankAccount[] = [];
  /** Loaded only once, so that the buyer agrees to exactly the text that they have read. */
  readonly orderConsent = new LoadedRecord<ConsentDocument>(
    () => this.web.getOrderConsentApi('order-consent').pipe(map(({ value }) => value)),
    { once: true },
  );
  readonly isTicked = signal(false);
  private loading?: Subscription;

  ngOnInit(): void {
    this.bankFilterHistory();
  }
  ngOnDestroy(): void {
    this.loading?.unsubscribe();
  }

  private bankFilterHistory(): void {
    const userId = this.data().vendorOrganizationId;
    if (!userId) return;
    // If this fails, the letter has no table with the bank account.
    const accounts = this.pay.bankAccountHsitory({ userId, accountType: 'CURRENT', ownershipType: 'SELF' });
    this.loading = accounts.subscribe({ next: ({ data }) => (this.bankFilterList = data ?? []), error: () => undefined });
  }

  get text(): string {
    const { vendorOrganizationName: name = '', paymentDueDate } = this.data();
    return paymentDueDate
      ? translate('lender-pays-seller-by', { name, date: fullDay(paymentDueDate) })
      : translate('lender-pays-seller', { name });
  }

  checkboxClick(isTicked: boolean): void {
    this.isTicked.set(isTicked);
  }
  get accept_dis_btn(): boolean {
    return !this.isTicked() || !this.orderConsent.value();
  }
  proceed(): void {
    void this.overlays.close(this.orderConsent.value());
  }
  onNoClick(): void {
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: PAGE, userAction: 'Tap on Close' });
    void this.overlays.close();
  }
  /** Opens the letter in which the buyer asks the lender to pay the seller. */
  annexurePDF(): void {
    const [data, productsDeta] = [this.data(), this.productsDeta()];
    void this.overlays.modal('OrderAnnexurePdfPage', { data, productsDeta, bankFilterList: this.bankFilterList[0] ?? '' });
  }
}
