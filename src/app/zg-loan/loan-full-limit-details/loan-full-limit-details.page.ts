import { Component, inject, type OnInit, signal } from '@angular/core';
import { sumText } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { Failure } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { FinancialProductEntry } from '@app/records/credit';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { type Fact, FactsComponent } from '@app/ui/facts.component';
import { MoneyComponent } from '@app/ui/money.component';

/** The part of the approved limit that loans for a trade may use. */
function creditLimitOf(entry: FinancialProductEntry | undefined): number {
  const { approvedLimit, tfPercentage } = entry?.transcationDetail ?? {};
  const [limit, share] = [numberOf(approvedLimit), numberOf(tfPercentage)];
  // Without them nobody can tell, and it is not nothing.
  if (limit === undefined || share === undefined) throw new Failure(500);
  return (Math.trunc(limit) * share) / 100;
}

/** How the limit for trade loans comes about. */
@Component({
  selector: 'app-loan-full-limit-details',
  imports: [BaseModule, FactsComponent, MoneyComponent],
  styles: 'h1 { font: var(--zg-t-xxl); }',
  template: `
    <app-head [title]="'limit-for-trade-loans' | notTranslate" [home]="home">
      <button class="ib" type="button" [attr.aria-label]="'help-and-support' | notTranslate" (click)="support()">
        <ion-icon name="headset-outline" aria-hidden="true" />
      </button>
    </app-head>
    <ion-content>
      @if (isLoaded()) {
        <section class="sec">
          <p class="dim">{{ 'usable-for-trade-loans' | notTranslate }}</p>
          <h1><app-money [amount]="creditLimit()" [currency]="currency()" /></h1>
          <p>{{ 'limit-for-trade-loans-text' | notTranslate }}</p>
        </section>
        <section class="sec"><app-facts [facts]="facts()" /></section>
      } @else if (error()) {
        <app-error [error]="error()" (retry)="yourMoney()" />
      } @else {
        <app-skeleton class="sec" [count]="2" />
      }
    </ion-content>
  `,
})
export class LoanFullLimitDetailsPage implements OnInit {
  private readonly web = inject(WebService);
  private readonly overlays = inject(Overlays);
  private readonly waiting = new PagePatience();

  readonly home = routingURL.ZgLoanDashboardPage;
  readonly organization = storage.record('organization');
  readonly isLoaded = signal(false);
  readonly creditLimit = signal(0);
  readonly currency = signal('');
  readonly facts = signal<Fact[]>([]);
  readonly error = signal<unknown>(undefined);

  ngOnInit(): void {
    void this.yourMoney();
  }

  async yourMoney(): Promise<void> {
    this.error.set(undefined);
    try {
      const answer = await this.waiting.answer(this.web.getFinancialMetaDataRes());
      if (!answer) return;
      const [entry] = answer.data;
      const { approvedLimit, tfPercentage } = entry?.transcationDetail ?? {};
      const currency = entry?.currency_code ?? answer.organizationCurrency?.currency_code ?? '';
      this.currency.set(currency);
      this.creditLimit.set(creditLimitOf(entry));
      this.facts.set([
        { label: translate('business'), value: this.organization?.organization_name },
        { label: translate('approved-limit'), value: sumText({ amount: approvedLimit, currency }) },
        { label: translate('share-for-trade-loans'), value: tfPercentage === undefined ? '' : `${tfPercentage} %` },
      ]);
      this.isLoaded.set(true);
    } catch (error) {
      this.error.set(error);
    }
  }
  support(): void {
    void this.overlays.modal('HelpSupportPage');
  }
}
