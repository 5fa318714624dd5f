import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { momentText } from '@app/core/dates';
import { LoadedRecord } from '@app/core/loaded-record';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { PaymentService } from '@app/services/payment.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { type Fact, FactsComponent } from '@app/ui/facts.component';
import { MoneyComponent } from '@app/ui/money.component';
import { isReceived, partiesOf, paymentStatusOf } from '../payment-status';

/** The result of paying an invoice or an advance through the gateway. */
@Component({
  selector: 'app-payment-confirmation',
  imports: [BaseModule, FactsComponent, MoneyComponent],
  styles: `
    .badge {
      display: inline-block;
      padding: 6px 14px;
      border-radius: 16px;
      color: #fff;
      font-weight: 700;
      background: var(--zg-info);
      &.good {
        background: var(--zg-good);
      }
      &.bad {
        background: var(--zg-bad);
      }
    }
    h1 {
      margin: 12px 0 4px;
      font: var(--zg-t-xxl);
    }
  `,
  template: `
    <app-head [title]="'your-payment' | notTranslate" [fallbackPage]="fallbackPage" />
    <ion-content>
      @if (paymentData.value(); as payment) {
        @let status = statusOf(payment.paymentStatus);
        <section class="sec">
          @if (status.word) {
            <span [class]="'badge ' + status.tone" role="status">{{ status.word | notTranslate }}</span>
          }
          <h1><app-money [amount]="payment.amount" [currency]="payment.currencyCode" /></h1>
          <p>{{ partiesOf(payment) }}</p>
          @if (status.tone === 'bad') {
            <p class="dim">{{ 'nothing-was-taken' | notTranslate }}</p>
          }
        </section>
        <section class="sec"><app-facts [facts]="facts()" /></section>
      } @else {
        <app-awaited listPage="" [record]="paymentData" />
      }
    </ion-content>
    @if (!paymentData.showLoader()) {
      <app-act>
        @let order = paymentData.value()?.purchaseOrderId;
        <button class="btn" type="button" [class.line]="order" (click)="navigateToPaymentList()">
          {{ 'to-what-you-owe' | notTranslate }}
        </button>
        @if (order) {
          <button class="btn" type="button" (click)="openOrder(order)">{{ 'see-the-order' | notTranslate }}</button>
        }
      </app-act>
    }
  `,
})
export class PaymentConfirmationPage {
  private readonly payments = inject(PaymentService);
  private readonly nav = inject(NavController);
  private readonly paymentId = inject(ActivatedRoute).snapshot.queryParamMap.get('paymentId') ?? '';

  readonly fallbackPage = routingURL.PaymentsListPage;
  readonly statusOf = paymentStatusOf;
  readonly partiesOf = partiesOf;
  readonly getPaymentData = () => this.payments.paymentDetail(this.paymentId).pipe(map(({ PaymentReceived: payment }) => payment));
  readonly paymentData = new LoadedRecord(this.getPaymentData);
  readonly facts = computed((): Fact[] => {
    const payment = this.paymentData.value();
    if (!payment) return [];
    const { id, paymentDate, organization_name } = payment;
    return [
      { label: translate('payer'), value: isReceived(payment) ? organization_name : storage.record('organization')?.organization_name },
      { label: translate('when'), value: momentText(paymentDate) },
      { label: translate('payment-number'), value: id },
    ];
  });
  openOrder(id: number): void {
    void this.nav.navigateBack([`/${routingURL.OmsMyPurchaseOrderDetailPage}`, id]);
  }
  navigateToPaymentList(): void {
    void this.nav.navigateBack(`/${routingURL.PaymentsListPage}`);
  }
}
