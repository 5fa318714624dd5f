import { Component, computed, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { fullDay, momentText } from '@app/core/dates';
import { storage } from '@app/core/storage';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import type { CashTransaction } from '@app/records/wallet';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import type { Fact } from '@app/ui/facts.component';
import { FactsComponent } from '@app/ui/facts.component';
import { MoneyComponent } from '@app/ui/money.component';
import { StatusComponent } from '@app/ui/status.component';
import { movementOf, additionalDetailOf } from '../movement/movement';
import { WalletEvents } from '../wallet-events';

/** One transaction of the wallet, with the details that bookkeeping needs. */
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
  private readonly nav = inject(NavController);
  private readonly events = inject(WalletEvents);
  private readonly exit = new PageExit({ fallbackKey: 'TransactionListPage' });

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
      { label: translate('bank-reference'), value: additionalDetailOf(transaction, 'BANK_REFERENCE_NUMBER') },
      { label: translate('paid-by'), value: transactionRefType === 'PARTY' ? '' : this.movement().method },
      { label: translate('order'), value: docNumber ?? orderId },
      { label: translate('paid-for'), value: remarks },
      { label: translate('transaction'), value: cashTransactionId },
    ];
  });

  dismiss(): void {
    void this.exit.leave();
  }
  async openOrder(): Promise<void> {
    // The payer is the buyer of the order.
    const page = this.movement().isIncoming ? routingURL.OmsMySalesOrderDetailPage : routingURL.OmsMyPurchaseOrderDetailPage;
    await this.exit.leave();
    void this.nav.navigateForward([`/${page}`, this.transactionDetail().orderId]);
  }
  /** Opens the recorded payment with its proofs, where the payer can also take it back. */
  async openRecord(): Promise<void> {
    await this.exit.leave();
    const queryParams = { id: this.transactionDetail().id, sourcePage: this.movement().isIncoming ? 'sale' : 'purchase' };
    void this.nav.navigateForward(`/${routingURL.OmsMyOrderTransactionDetailPage}`, { queryParams });
  }
  async navigateFAQ(): Promise<void> {
    await this.exit.leave();
    void this.nav.navigateForward(`/${routingURL.UpgradeSilverFaqPage}`, { queryParams: { faq_type: 'Payments_faqs' } });
    this.events.report(TraderEventType.Payments_help, 'Payments Transaction Page');
  }
}
