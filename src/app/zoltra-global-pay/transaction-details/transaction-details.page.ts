import { Component, computed, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { fullDay, momentText } from '@app/core/dates';
import { storage } from '@app/core/storage';
import { WayOut } from '@app/core/way-out';
import { translate } from '@app/core/words';
import type { CashTransaction } from '@app/records/wallet';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import type { Fact } from '@app/ui/facts.component';
import { FactsComponent } from '@app/ui/facts.component';
import { MoneyComponent } from '@app/ui/money.component';
import { StatusComponent } from '@app/ui/status.component';
import { movementOf, noteOf } from '../movement/movement';
import { WalletReport } from '../wallet-report';

/** One movement of the wallet, with what an accountant asks for. */
@Component({
  selector: 'app-transaction-details',
  imports: [BaseModule, FactsComponent, MoneyComponent, StatusComponent],
  templateUrl: './transaction-details.page.html',
  styles: `
    .tinted {
      background: #f7e198;
    }
    .top {
      padding: 0 16px 16px;
      color: var(--zg-ink);
    }
    app-money {
      font: var(--zg-t-xxl);
    }
    b {
      display: block;
      font-weight: 600;
      overflow-wrap: anywhere;
    }
    .row {
      justify-content: space-between;
      margin-bottom: 12px;
    }
  `,
})
export class TransactionDetailsPage {
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly report = inject(WalletReport);
  private readonly way = new WayOut({ home: 'TransactionListPage' });

  readonly transactionDetail = input.required<CashTransaction>();
  readonly currency = storage.record('organization')?.organization_currency?.currency_code;
  readonly movement = computed(() => movementOf(this.transactionDetail()));
  readonly when = computed(() => {
    const { transactionDate, transactionRefType } = this.transactionDetail();
    return transactionRefType === 'Record_Cash' ? fullDay(transactionDate) : momentText(transactionDate);
  });
  readonly facts = computed((): Fact[] => {
    const transaction = this.transactionDetail();
    const { docNumber, orderId, remarks, cashTransactionId, transactionRefType } = transaction;
    return [
      { label: translate('bank-reference'), value: noteOf(transaction, 'BANK_REFERENCE_NUMBER') },
      { label: translate('paid-by'), value: transactionRefType === 'PARTY' ? '' : this.movement().by },
      { label: translate('order'), value: docNumber ?? orderId },
      { label: translate('paid-for'), value: remarks },
      { label: translate('transaction'), value: cashTransactionId },
    ];
  });

  ionViewWillEnter(): void {
    this.util.getStatusBar('#f7e198');
  }

  dismiss(): void {
    void this.way.out();
  }
  async openOrder(): Promise<void> {
    // Who paid is the buyer of its order.
    const page = this.movement().isIn ? routingURL.OmsMySalesOrderDetailPage : routingURL.OmsMyPurchaseOrderDetailPage;
    await this.way.out();
    void this.nav.navigateForward([`/${page}`, this.transactionDetail().orderId]);
  }
  /** With its proofs, and where it can be taken back. */
  async openRecord(): Promise<void> {
    await this.way.out();
    const queryParams = { id: this.transactionDetail().id, sourcePage: this.movement().isIn ? 'sale' : 'purchase' };
    void this.nav.navigateForward(`/${routingURL.OmsMyOrderTransactionDetailPage}`, { queryParams });
  }
  async navigateFAQ(): Promise<void> {
    await this.way.out();
    void this.nav.navigateForward(`/${routingURL.UpgradeSilverFaqPage}`, { queryParams: { faq_type: 'Payments_faqs' } });
    this.report.tell(TraderEventType.Payments_help, 'Payments Transaction Page');
  }
}
