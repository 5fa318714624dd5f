import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map, tap } from 'rxjs';
import { monthText } from '@app/core/dates';
import { Loaded } from '@app/core/loaded';
import { Overlays } from '@app/core/overlays';
import { whenBack } from '@app/core/shown-again';
import { storage } from '@app/core/storage';
import { BAR } from '@app/device/status-bar';
import type { CashTransaction } from '@app/records/wallet';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { newestQuery } from '../history-query';
import { WalletReport } from '../wallet-report';
import { BaseModule } from '@app/ui/base.module';
import { MovementComponent } from '../movement/movement.component';
import { RefreshComponent } from '@app/ui/refresh.component';

interface Month {
  name: string;
  rows: CashTransaction[];
}

/** What moved in the wallet within a year, month by month. One that has just been made opens by itself. */
@Component({
  selector: 'app-transaction-list',
  imports: [BaseModule, MovementComponent, RefreshComponent],
  templateUrl: './transaction-list.page.html',
  styles: '.tinted { --zg-page: #a5ec8b; }',
})
export class TransactionListPage {
  private readonly pay = inject(ZoltraPayService);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  private readonly overlays = inject(Overlays);
  private readonly report = inject(WalletReport);

  readonly organization = computed(() => storage.record('organization'));
  readonly getTransactionList = () =>
    this.pay.getTransactionHistory(newestQuery()).pipe(
      map(({ data }) => data ?? []),
      tap(transactions => this.openMade(transactions)),
    );
  readonly transactionList = new Loaded(this.getTransactionList);
  readonly months = computed(() => {
    const months: Month[] = [];
    for (const transaction of this.transactionList.value() ?? []) {
      const name = monthText(transaction.transactionDate);
      if (months.at(-1)?.name !== name) months.push({ name, rows: [] });
      months.at(-1)!.rows.push(transaction);
    }
    return months;
  });
  /** What its opener has named opens once: whoever has closed it doesn't want it back when the list loads again. */
  private mayOpen = true;

  constructor() {
    const router = inject(Router);
    // Whoever turns back has seen it.
    whenBack(() => (this.mayOpen = (router.currentNavigation() ?? router.lastSuccessfulNavigation())?.trigger !== 'popstate'));
  }

  get currency(): string | undefined {
    return this.organization()?.organization_currency?.currency_code;
  }

  ionViewWillEnter(): void {
    this.util.getStatusBar(BAR.wallet);
  }
  ionViewWillLeave(): void {
    this.mayOpen = false;
  }

  private openMade(transactions: CashTransaction[]): void {
    const refId = Number(this.route.snapshot.queryParamMap.get('refId'));
    const made = this.mayOpen && transactions.find(({ cashTransactionId }) => cashTransactionId === refId);
    this.mayOpen = false;
    if (made) this.TransactionDetails(made);
  }
  TransactionDetails(transactionDetail: CashTransaction): void {
    this.report.tell(TraderEventType.Payments_transaction_detail, 'Payments Transaction Page');
    void this.overlays.modal('TransactionDetailsPage', { transactionDetail });
  }
  redirectToHome(): void {
    void this.nav.navigateBack(`/${routingURL.VirtualAccountDetailPage}`, { animated: false });
  }
}
