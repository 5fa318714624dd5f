import { Component, computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { sumsOf, sumText } from '@app/core/money';
import { PagedList } from '@app/core/paged-list';
import { translate } from '@app/core/words';
import type { CashTransaction } from '@app/records/wallet';
import { routingURL } from '@app/services/routing-navigation.modal';
import { whenMoneyMoves } from '@app/services/util.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { obstacleOf, RequestRowComponent } from '../request-row.component';
import { RUPEES } from '../wallet-state';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RouterLink } from '@angular/router';

/** Selects several payment requests to pay together. */
@Component({
  selector: 'app-bulk-payments-list',
  imports: [BaseModule, ListFrameComponent, RequestRowComponent, RouterLink],
  styles: '.list button { align-items: flex-start; } .cb { margin-top: 2px; :disabled > & { visibility: hidden; } }',
  template: `
    <app-head [title]="'choose-and-pay' | notTranslate" [fallbackPage]="fallbackPage" />
    <ion-content>
      <app-list-frame [list]="requests" [emptyTitle]="'nobody-waits-for-money' | notTranslate" icon="receipt-outline">
        <div class="sec list">
          @for (request of requests.rows(); track request.id) {
            @let isOn = isSelected(request);
            <button
              type="button"
              role="checkbox"
              [attr.aria-checked]="isOn"
              [disabled]="!!obstacleOf(request)"
              (click)="changeCheckBox(!isOn, request)"
            >
              <span class="cb" [class.on]="isOn"></span>
              <app-request-row [request]="request" [currency]="currency" isForWallet />
            </button>
          }
        </div>
        <a class="btn line" [routerLink]="'/' + fallbackPage">{{ 'back-to-wallet' | notTranslate }}</a>
      </app-list-frame>
    </ion-content>
    @if (!requests.isEmpty) {
      <app-act>
        <button class="btn" type="button" [disabled]="!selectedLists().length" (click)="navigateToBulkPaymentDetails()">
          {{ button() }}
        </button>
      </app-act>
    }
  `,
})
export class BulkPaymentsListPage {
  private readonly pay = inject(ZoltraPayService);
  private readonly nav = inject(NavController);
  readonly obstacleOf = obstacleOf;
  readonly fallbackPage = routingURL.VirtualAccountDetailPage;

  readonly currency = RUPEES;
  readonly requests = new PagedList<CashTransaction>(({ skip, limit }) => this.pay.singlePaymentList({ skip, limit }), 10);
  private readonly selectedIds = signal<number[]>([]);

  constructor() {
    whenMoneyMoves(() => this.requests.restart());
  }

  /** The selected requests in the order of selection. Settled ones are left out, and amounts are up to date. */
  readonly selectedLists = computed(() => this.selectedIds().flatMap(id => this.requests.rows().find(request => request.id === id) ?? []));
  isSelected({ id }: CashTransaction): boolean {
    return this.selectedIds().includes(id);
  }
  changeCheckBox(isOn: boolean, { id }: CashTransaction): void {
    this.selectedIds.set(isOn ? [...this.selectedIds(), id] : this.selectedIds().filter(other => other !== id));
  }
  readonly button = computed(() => {
    const chosen = this.selectedLists();
    const [sum] = sumsOf(chosen.map(({ amount }) => ({ amount, currency: this.currency })));
    const count = chosen.length;
    if (!sum) return translate('choose-what-to-pay');
    return translate('continue-with', { count, amount: sumText(sum) });
  });

  navigateToBulkPaymentDetails(): void {
    // The IDs by their position: "0", "1", …
    const queryParams = Object.fromEntries(this.selectedLists().map(({ id }, i) => [i, id]));
    void this.nav.navigateForward(`/${routingURL.BulkPaymentsDetailsPage}`, { queryParams });
  }
}
