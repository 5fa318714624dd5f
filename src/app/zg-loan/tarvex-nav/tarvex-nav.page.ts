import { Component, computed, inject, type OnInit } from '@angular/core';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Sending } from '@app/core/sending';
import { serverMessage } from '@app/core/server-message';
import { Outside } from '@app/device/outside';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { FaqComponent } from '@app/ui/faq.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { LoanNavigation } from '../loans/loan-navigation';
import { TARVEX } from '../loans/programmes';

/** The page of a lending partner in Malaysia: how much it lends, and the button that opens its own application form. */
@Component({
  selector: 'app-tarvex-nav',
  imports: [BaseModule, FaqComponent, MoneyComponent, OutcomeComponent],
  styles: 'h1 { font: var(--zg-t-xxl); }',
  template: `
    <app-head [title]="title" [fallbackPage]="fallbackPage">
      <app-faq (opened)="navigation.openFaq()" />
    </app-head>
    <ion-content>
      <section class="sec">
        <p>{{ 'tarvex-text' | notTranslate }}</p>
        @if (limit()) {
          <p class="dim">{{ 'tarvex-lends-up-to' | notTranslate }}</p>
          <h1><app-money [amount]="limit()" [currency]="money.value()?.currency_code" short /></h1>
        }
      </section>
    </ion-content>
    <app-act>
      <app-outcome [sending]="opening" />
      <button class="btn" type="button" [appBusy]="opening.isBusy()" (click)="tarvexNavigation()">
        {{ 'open-the-form' | notTranslate }}
      </button>
    </app-act>
  `,
})
export class TarvexNavPage implements OnInit {
  private readonly loans = inject(LoansService);
  private readonly outside = inject(Outside);

  readonly title = TARVEX;
  readonly navigation = inject(LoanNavigation);
  readonly opening = new Sending();
  readonly fallbackPage = routingURL.ZgLoanDashboardPage;
  /** The limit is optional: the form works without it. */
  readonly money = new LoadedRecord(() => this.loans.getMalaysiaLimit().pipe(map(({ data: [credit] }) => credit)));
  readonly limit = computed(() => this.money.value()?.limit?.find(({ loanProductId }) => loanProductId?.name === TARVEX)?.amount);
  tarvexUrl = '';

  ngOnInit(): void {
    void this.getSystemConfigValue().catch(() => undefined);
  }

  /** Loads the URL of the form. */
  private async getSystemConfigValue(): Promise<void> {
    const answer = await this.opening.waiting.send(this.loans.getLenderIdBySystemConfig('tarvex-web-url'));
    this.tarvexUrl = answer?.value ?? '';
  }
  async tarvexNavigation(): Promise<void> {
    await this.opening.send(async () => {
      if (!this.tarvexUrl) await this.getSystemConfigValue();
      void this.outside.openInApp(this.tarvexUrl).catch((failure: unknown) => this.opening.showFailure(serverMessage(failure)));
    });
  }
}
