import { Component, inject, NgModule, type OnDestroy, type OnInit } from '@angular/core';
import { ActivatedRoute, RouterModule } from '@angular/router';
import { Patience } from '@app/core/patience';
import { serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { Outside } from '@app/device/outside';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { FaqComponent } from '@app/ui/faq.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { LoanWays } from '../loans/loan-ways';

/** The loans of a partner, who has a form of their own for them. */
@Component({
  selector: 'app-tarvex-nav',
  standalone: false,
  styles: 'h1 { font: var(--zg-t-xxl); }',
  template: `
    <app-head title="Tarvex" [home]="home">
      <app-faq (asked)="ways.questions()" />
    </app-head>
    <ion-content>
      <section class="sec">
        @if (lenderAmount) {
          <p class="dim">{{ 'tarvex-lends-up-to' | notTranslate }}</p>
          <h1><app-money [amount]="lenderAmount" [currency]="currency" short /></h1>
        }
        <p>{{ 'tarvex-text' | notTranslate }}</p>
      </section>
    </ion-content>
    <app-act>
      <app-outcome [waiting]="waiting" [failure]="failure" />
      <button class="btn" type="button" [appBusy]="isOpening" (click)="tarvexNavigation()">{{ 'open-the-form' | notTranslate }}</button>
    </app-act>
  `,
})
export class TarvexNavPage implements OnInit, OnDestroy {
  private readonly loans = inject(LoansService);
  private readonly outside = inject(Outside);

  readonly ways = inject(LoanWays);
  readonly waiting = new Patience();
  readonly home = routingURL.ZgLoanDashboardPage;
  readonly lenderAmount = inject(ActivatedRoute).snapshot.queryParamMap.get('lenderAmount');
  readonly currency = storage.record('defaultCurrency')?.currency_code;
  tarvexUrl = '';
  isOpening = false;
  failure = '';

  ngOnInit(): void {
    void this.getSystemConfigValue().catch(() => undefined);
  }
  ngOnDestroy(): void {
    this.waiting.leave();
  }

  private async getSystemConfigValue(): Promise<void> {
    const answer = await this.waiting.answer(this.loans.getLenderIdBySystemConfig('tarvex-web-url'));
    this.tarvexUrl = answer?.value ?? '';
  }
  async tarvexNavigation(): Promise<void> {
    if (this.isOpening) return;
    this.isOpening = true;
    this.failure = '';
    try {
      if (!this.tarvexUrl) await this.getSystemConfigValue();
      void this.outside.inApp(this.tarvexUrl).catch((failure: unknown) => (this.failure = serverMessage(failure)));
    } catch (failure) {
      this.failure = serverMessage(failure);
    } finally {
      this.isOpening = false;
    }
  }
}

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: TarvexNavPage }])], exports: [RouterModule] })
export class TarvexNavPageRoutingModule {}

@NgModule({
  declarations: [TarvexNavPage],
  imports: [BaseModule, FaqComponent, MoneyComponent, OutcomeComponent, TarvexNavPageRoutingModule],
})
export class TarvexNavPageModule {}
