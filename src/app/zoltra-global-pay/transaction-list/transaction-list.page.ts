import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map, tap } from 'rxjs';
import { monthText } from '@app/core/dates';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { whenBack } from '@app/core/shown-again';
import { storage } from '@app/core/storage';
import type { CashTransaction } from '@app/records/wallet';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { newestQuery } from '../history-query';
import { WalletEvents } from '../wallet-events';
import { BaseModule } from '@app/ui/base.module';
import { MovementComponent } from '../movement/movement.component';
import { RefreshComponent } from '@app/ui/refresh.component';

interface Month {
  name: string;
  rows: CashTransaction[];
}

/** The wallet's latest transactions, grouped by month. The one that the URL names, such as a new payment, opens by itself. */
@Component({
  selector: 'app-transaction-list',
  imports: [BaseModule, MovementComponent, RefreshComponent],
  templateUrl: './transaction-list.page.html',
  styles: '.tinted { --zg-page: #a5ec8b; }',
})
export class TransactionListPage {
  private readonly pay = inject(ZoltraPayService);
  private readonly nav = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  private readonly overlays = inject(Overlays);
  private readonly events = inject(WalletEvents);

  readonly organization = computed(() => storage.record('organization'));
  readonly getTransactionList = () =>
    this.pay.getTransactionHistory(newestQuery()).pipe(
      map(({ data }) => data ?? []),
      tap(transactions => this.openLinked(transactions)),
    );
  readonly transactionList = new LoadedRecord(this.getTransactionList);
  readonly months = computed(() => {
    const months: Month[] = [];
    for (const transaction of this.transactionList.value() ?? []) {
      const name = monthText(transaction.transactionDate);
      if (months.at(-1)?.name !== name) months.push({ name, rows: [] });
      months.at(-1)!.rows.push(transaction);
    }
    return months;
  });
  /** The transaction in the URL opens only once, not again when the list reloads. */
  private canOpenLinked = true;

  constructor() {
    const router = inject(Router);
    // After Back or Forward, the user has already seen the transaction.
    whenBack(() => (this.canOpenLinked = (router.currentNavigation() ?? router.lastSuccessfulNavigation())?.trigger !== 'popstate'));
  }

  get currency(): string | undefined {
    return this.organization()?.organization_currency?.currency_code;
  }

  ionViewWillLeave(): void {
    this.canOpenLinked = false;
  }

  private openLinked(transactions: CashTransaction[]): void {
    const refId = Number(this.route.snapshot.queryParamMap.get('refId'));
    const linked = this.canOpenLinked && transactions.find(({ cashTransactionId }) => cashTransactionId === refId);
    this.canOpenLinked = false;
    if (linked) this.TransactionDetails(linked);
  }
  TransactionDetails(transactionDetail: CashTransaction): void {
    this.events.report(TraderEventType.Payments_transaction_detail, 'Payments Transaction Page');
    void this.overlays.modal('TransactionDetailsPage', { transactionDetail });
  }
  redirectToHome(): void {
    void this.nav.navigateBack(`/${routingURL.VirtualAccountDetailPage}`, { animated: false });
  }
}
