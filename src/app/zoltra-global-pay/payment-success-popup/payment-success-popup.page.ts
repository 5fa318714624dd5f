import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { WayOut } from '@app/core/way-out';
import { PipeModule } from '@app/pipe.module';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { SuccessComponent } from '@app/ui/success.component';
import { WalletReport } from '../wallet-report';

/** One request or several were paid from the wallet. */
@Component({
  selector: 'app-payment-success-popup',
  imports: [PipeModule, SuccessComponent],
  template: `
    <app-success
      bar="#fff"
      [title]="('payment-initiation-successful' | notTranslate) + '!'"
      [text]="('note' | notTranslate) + ': ' + ('payment-status-will-reflect-in-transaction-list-within-next-2-3-seconds' | notTranslate)"
      [next]="'view-transactions' | notTranslate"
      (go)="dismiss()"
    />
  `,
})
export class PaymentSuccessPopupPage {
  private readonly nav = inject(NavController);
  private readonly report = inject(WalletReport);
  private readonly way = new WayOut();

  readonly amount = input<number | string>();
  readonly receiver = input<string>();
  /** The payment's number, which several together don't have. */
  readonly refId = input<number | string>();

  constructor() {
    inject(UtilService).isVirtualPage.next(true);
  }
  async dismiss(): Promise<void> {
    this.report.tell(TraderEventType.Payments_postpay_single_home, 'Payments Success page');
    if (this.way.isModal) await this.way.out();
    const refId = this.refId();
    void this.nav.navigateForward(`/${routingURL.TransactionListPage}`, { queryParams: refId ? { refId } : {} });
  }
}
