import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PageExit } from '@app/core/page-exit';
import { PipeModule } from '@app/pipe.module';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { SuccessComponent } from '@app/ui/success.component';
import { WalletEvents } from '../wallet-events';

/** Confirms that one or more payment requests were paid from the wallet. */
@Component({
  selector: 'app-payment-success-popup',
  imports: [PipeModule, SuccessComponent],
  template: `
    <app-success
      [title]="('payment-initiation-successful' | notTranslate) + '!'"
      [text]="('note' | notTranslate) + ': ' + ('payment-status-will-reflect-in-transaction-list-within-next-2-3-seconds' | notTranslate)"
      [buttonText]="'view-transactions' | notTranslate"
      (go)="dismiss()"
    />
  `,
})
export class PaymentSuccessPopupPage {
  private readonly nav = inject(NavController);
  private readonly events = inject(WalletEvents);
  private readonly exit = new PageExit();

  // The page shows neither the amount nor the receiver.
  readonly amount = input<number | string>();
  readonly receiver = input<string>();
  /** The ID of the payment. Several requests paid together have none. */
  readonly refId = input<number | string>();

  constructor() {
    // Balances and debts reload.
    inject(UtilService).isVirtualPage.next(true);
  }
  async dismiss(): Promise<void> {
    this.events.report(TraderEventType.Payments_postpay_single_home, 'Payments Success page');
    if (this.exit.isModal) await this.exit.leave();
    const refId = this.refId();
    void this.nav.navigateForward(`/${routingURL.TransactionListPage}`, { queryParams: refId ? { refId } : {} });
  }
}
