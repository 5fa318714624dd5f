import { Component, computed, inject, input } from '@angular/core';
import { environment } from '@env';
import { localDay, storedDay } from '@app/core/dates';
import { sumText } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import type { BankAccount } from '@app/records/wallet';
import { BaseModule } from '@app/ui/base.module';
import type { OrderLoan } from '../pg-consent-pdf/pg-consent-pdf.page';

/** A date of the letter, which is in English whatever the language of the app. */
const day = (stored?: string | null): string =>
  stored
    ? new Date(storedDay(stored)).toLocaleDateString('en-US', { month: 'short', day: 'numeric', year: 'numeric', timeZone: 'UTC' })
    : '';

/** The letter in which a buyer asks the lender to pay the seller. */
@Component({
  selector: 'app-order-annexure-pdf',
  imports: [BaseModule],
  templateUrl: './order-annexure-pdf.page.html',
  styleUrl: './order-annexure-pdf.page.scss',
})
export class OrderAnnexurePdfPage {
  private readonly overlays = inject(Overlays);

  readonly data = input.required<OrderLoan>();
  readonly productsDeta = input<string>();
  /** The seller's account, or an empty text. */
  readonly bankFilterList = input<BankAccount | ''>();

  readonly todayDate = localDay();
  readonly day = day;
  readonly lender = environment.loan_letter_lender.split('\n');
  readonly operator = environment.loan_letter_operator.split('\n');

  get amount(): string {
    const { amount, currencyCode: currency } = this.data();
    return sumText({ amount, currency });
  }
  readonly bank = computed((): [label: string, value: string][] => {
    const account = this.bankFilterList();
    if (!account) return [];
    const rows: [string, string | undefined][] = [
      ['Seller (Supplier) Name', account.accountHolderName],
      ['Account No', account.accountNumber],
      ['Name of the Bank', account.bankName],
      ['IFSC Code', account.bankCode],
      ['Type of Account', account.bankAccountType],
    ];
    return rows.map(([label, value]) => [label, value || '-']);
  });
  dismiss(): void {
    void this.overlays.close();
  }
}
