import { Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { sumText } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { Failure } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { FinancialProductEntry, FinancialProducts } from '@app/records/credit';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { type Fact, FactsComponent } from '@app/ui/facts.component';
import { MoneyComponent } from '@app/ui/money.component';

/** The part of the approved limit that is available for trade loans. */
function creditLimitOf(credit: FinancialProductEntry | undefined): number {
  const { approvedLimit, tfPercentage } = credit?.transcationDetail ?? {};
  const [limit, share] = [numberOf(approvedLimit), numberOf(tfPercentage)];
  if (!credit || limit === 0) return 0;
  // Without these values the limit is unknown, which is not the same as 0.
  if (limit === undefined || share === undefined) throw new Failure(500);
  // Only the whole units of the approved limit count.
  return (Math.trunc(limit) * share) / 100;
}

/** Shows how the limit for trade loans is calculated. */
@Component({
  selector: 'app-loan-full-limit-details',
  imports: [BaseModule, FactsComponent, MoneyComponent],
  styles: 'h1 { font: var(--zg-t-xxl); }',
  template: `
    <app-head [title]="'limit-for-trade-loans' | notTranslate" [fallbackPage]="fallbackPage">
      <button class="ib" type="button" [attr.aria-label]="'help-and-support' | notTranslate" (click)="support()">
        <ion-icon name="headset-outline" aria-hidden="true" />
      </button>
    </app-head>
    <ion-content>
      @if (limit.value(); as limit) {
        <section class="sec">
          <p class="dim">{{ 'usable-for-trade-loans' | notTranslate }}</p>
          <h1><app-money [amount]="limit.creditLimit" [currency]="limit.currency" /></h1>
          <p>{{ 'limit-for-trade-loans-text' | notTranslate }}</p>
        </section>
        <section class="sec"><app-facts [facts]="limit.facts" /></section>
      } @else {
        <app-awaited [record]="limit"><app-skeleton class="sec" [count]="2" /></app-awaited>
      }
    </ion-content>
  `,
})
export class LoanFullLimitDetailsPage {
  private readonly web = inject(WebService);
  private readonly overlays = inject(Overlays);

  readonly fallbackPage = routingURL.ZgLoanDashboardPage;
  readonly organization = storage.record('organization');
  /** Loads the limit. */
  readonly yourMoney = () => this.web.getFinancialMetaDataRes().pipe(map(answer => this.shownLimit(answer)));
  readonly limit = new LoadedRecord(this.yourMoney);
  private shownLimit({ data: [credit], organizationCurrency }: FinancialProducts) {
    const { approvedLimit, tfPercentage } = credit?.transcationDetail ?? {};
    const currency = credit?.currency_code ?? organizationCurrency?.currency_code ?? '';
    const facts: Fact[] = [
      { label: translate('business'), value: this.organization?.organization_name },
      { label: translate('approved-limit'), value: sumText({ amount: approvedLimit, currency }) },
      { label: translate('share-for-trade-loans'), value: tfPercentage === undefined ? '' : `${tfPercentage} %` },
    ];
    return { creditLimit: creditLimitOf(credit), currency, facts };
  }
  support(): void {
    void this.overlays.modal('HelpSupportPage');
  }
}
