import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, map, of, throwError } from 'rxjs';
import { AskAgain } from '@app/core/ask-again';
import { isMissing } from '@app/core/server-message';
import { PaymentService } from '@app/services/payment.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { WaitComponent } from '@app/ui/wait.component';

const FINAL = ['Failed', 'COMPLETED', 'Accepted'];

/** Waits with the user until the platform knows what became of a payment. */
@Component({
  selector: 'app-payment-loader',
  imports: [BaseModule, WaitComponent],
  template: `
    <ion-content>
      @if (error()) {
        <app-error list="" [error]="error()" (retry)="start()" />
      } @else {
        <app-wait [title]="'your-transaction-is-in-progress' | notTranslate">
          <p class="dim">{{ 'dont-go-back' | notTranslate }}</p>
        </app-wait>
      }
    </ion-content>
    @if (tries() > 1 || error()) {
      <app-act>
        @if (!error()) {
          <p class="dim">{{ (isUnheard() ? 'payment-unheard-of' : 'payment-goes-on-without-you') | notTranslate }}</p>
        }
        <button class="btn line" type="button" (click)="leave()">{{ 'to-what-you-owe' | notTranslate }}</button>
      </app-act>
    }
  `,
})
export class PaymentLoaderPage {
  private readonly payments = inject(PaymentService);
  private readonly nav = inject(NavController);
  private readonly paymentId = inject(ActivatedRoute).snapshot.queryParamMap.get('paymentId') ?? '';

  readonly tries = signal(0);
  /** The question before got no answer, so nobody knows whether it is the bank that takes so long. */
  readonly isUnheard = signal(false);
  private isAnswered = true;
  readonly error = signal<unknown>(undefined);
  private readonly asking = new AskAgain({
    ask: () => this.getPaymentData(),
    decided: () => this.navigateToPaymentconfirmation(),
    every: 15_000,
  });

  ionViewWillEnter(): void {
    this.start();
  }
  ionViewWillLeave(): void {
    this.asking.stop();
  }
  start(): void {
    this.error.set(undefined);
    this.asking.start();
    this.asking.now();
  }

  private getPaymentData() {
    // Counted when it asks: a line that stays silent must not keep the way out from the user.
    this.tries.update(tries => tries + 1);
    this.isUnheard.set(!this.isAnswered);
    this.isAnswered = false;
    return this.payments.paymentDetail(this.paymentId).pipe(
      map(({ PaymentReceived: payment }) => {
        this.isAnswered = true;
        this.isUnheard.set(false);
        return FINAL.includes(payment?.paymentStatus ?? '') || undefined;
      }),
      catchError((error: unknown) => {
        if (!isMissing(error)) return throwError(() => error);
        // There is no such payment: asking again brings none.
        this.isAnswered = true;
        this.error.set(error);
        this.asking.stop();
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
