import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, map, of, throwError } from 'rxjs';
import { Poller } from '@app/core/poller';
import { isMissing } from '@app/core/server-message';
import { PaymentService } from '@app/services/payment.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { WaitComponent } from '@app/ui/wait.component';
import { InvoicePayments } from '../invoice-payments';

const FINAL_STATUSES = ['Failed', 'COMPLETED', 'Accepted'];

/** A waiting screen, shown until the platform knows the result of a payment. */
@Component({
  selector: 'app-payment-loader',
  imports: [BaseModule, WaitComponent],
  template: `
    <ion-content>
      @if (error()) {
        <app-error listPage="" [error]="error()" (retry)="start()" />
      } @else {
        <app-wait [title]="'your-transaction-is-in-progress' | notTranslate">
          <p class="dim">{{ 'dont-go-back' | notTranslate }}</p>
        </app-wait>
      }
    </ion-content>
    @if (tries() > 1 || error()) {
      <app-act>
        @if (!error()) {
          <p class="dim">{{ (hasNoResponse() ? 'payment-unheard-of' : 'payment-goes-on-without-you') | notTranslate }}</p>
        }
        <button class="btn line" type="button" (click)="leave()">{{ 'to-what-you-owe' | notTranslate }}</button>
      </app-act>
    }
  `,
})
export class PaymentLoaderPage {
  private readonly payments = inject(PaymentService);
  private readonly invoicePayments = inject(InvoicePayments);
  private readonly nav = inject(NavController);
  private readonly paymentId = inject(ActivatedRoute).snapshot.queryParamMap.get('paymentId') ?? '';

  readonly tries = signal(0);
  /** The previous request got no response, so the delay may be due to the network and not to the bank. */
  readonly hasNoResponse = signal(false);
  private isAnswered = true;
  readonly error = signal<unknown>(undefined);
  private readonly poller = new Poller({
    request: () => this.getPaymentData(),
    onDecision: () => this.navigateToPaymentconfirmation(),
    every: 15_000,
  });

  ionViewWillEnter(): void {
    this.start();
  }
  ionViewWillLeave(): void {
    this.poller.stop();
  }
  start(): void {
    this.error.set(undefined);
    this.poller.start();
    this.poller.pollNow();
  }

  private getPaymentData() {
    // Counts requests, not responses: the button to leave must appear even if the connection is dead.
    this.tries.update(tries => tries + 1);
    this.hasNoResponse.set(!this.isAnswered);
    this.isAnswered = false;
    return this.payments.paymentDetail(this.paymentId).pipe(
      map(({ PaymentReceived: payment }) => {
        this.isAnswered = true;
        this.hasNoResponse.set(false);
        if (payment) this.invoicePayments.forgetIfPaid(payment);
        return FINAL_STATUSES.includes(payment?.paymentStatus ?? '') || undefined;
      }),
      catchError((error: unknown) => {
        if (!isMissing(error)) return throwError(() => error);
        // The payment doesn't exist, so polling is useless.
        this.isAnswered = true;
        this.error.set(error);
        this.poller.stop();
        return of(undefined);
      }),
    );
  }
  private navigateToPaymentconfirmation(): void {
    const queryParams = { paymentId: this.paymentId };
    void this.nav.navigateForward(`/${routingURL.PaymentsConfirmationPage}`, { queryParams, replaceUrl: true });
  }
  leave(): void {
    void this.nav.navigateBack(`/${routingURL.PaymentsListPage}`);
  }
}
