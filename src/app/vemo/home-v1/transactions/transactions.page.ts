import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
/** The kinds of documents for sales and for purchases. */
const SIDES = [
  {
    type: 'Sale',
    heading: 'Sales',
    subheading: 'Manage your sales orders, invoices and credit notes',
    fieldValue: [
      { tittle: 'Sales Order', tittle_url: '/transactions/Sale/SO', icon: 'cube-outline' },
      { tittle: 'Invoice', tittle_url: '/transactions/Sale/Invoice', icon: 'document-text-outline' },
      { tittle: 'Credit Note', tittle_url: '/transactions/Sale/Credit Note', icon: 'return-down-back-outline' },
    ],
  },
  {
    type: 'Purchase',
    heading: 'Purchase',
    subheading: 'Manage your purchase orders, bill and debit notes ',
    fieldValue: [
      { tittle: 'Purchase Order', tittle_url: '/transactions/purchase/PO', icon: 'cube-outline' },
      { tittle: 'Bill', tittle_url: '/transactions/purchase/Bill', icon: 'document-text-outline' },
      { tittle: 'Debit Note', tittle_url: '/transactions/purchase/Debit Note', icon: 'return-down-back-outline' },
    ],
  },
];

/** The kinds of trade documents, either for sales or for purchases. */
@Component({
  selector: 'app-transactions',
  imports: [BaseModule],
  styles: `
    .seg {
      margin: 4px 16px 0;
    }
    .sec {
      padding-block: 12px 8px;
    }
  `,
  template: `
    <app-head [title]="'trade-documents' | notTranslate" [fallbackPage]="menuPage" />
    <ion-content>
      <div class="seg" role="tablist">
        @for (side of sides; track side.type) {
          <button [appTab]="side === configSelected()" (click)="configSelected.set(side)">{{ side.heading | notTranslate }}</button>
        }
      </div>
      @if (configSelected(); as side) {
        <section class="sec">
          <p class="hint">{{ side.subheading | notTranslate }}</p>
          <div class="list">
            @for (entry of side.fieldValue; track entry.tittle) {
              <button type="button" (click)="goToNav(entry.tittle_url)">
                <ion-icon [name]="entry.icon" aria-hidden="true" />
                <b class="grow">{{ entry.tittle | notTranslate }}</b>
                <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
              </button>
            }
          </div>
        </section>
        @if (side.type === 'Purchase') {
          <section class="sec list">
            <button type="button" (click)="goToNav(debitNotesPage)">
              <ion-icon name="checkmark-circle-outline" aria-hidden="true" />
              <b class="grow">{{ 'debit-notes' | notTranslate }}</b>
              <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
            </button>
          </section>
        } @else {
          <section class="sec list">
            <button type="button" (click)="goToNav(shipmentsPage)">
              <ion-icon name="boat-outline" aria-hidden="true" />
              <span class="grow">
                <b>{{ 'papers-of-shipments' | notTranslate }}</b>
                <small>{{ 'papers-of-shipments-text' | notTranslate }}</small>
              </span>
              <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
            </button>
          </section>
        }
      } @else {
        <p class="sec">{{ 'choose-side-of-trade' | notTranslate }}</p>
      }
    </ion-content>
  `,
})
export class TransactionsPage {
  private readonly nav = inject(NavController);

  readonly menuPage = routingURL.MenuPage;
  readonly debitNotesPage = '/' + routingURL.IDNListPage;
  readonly shipmentsPage = '/' + routingURL.DocumentsListPage;
  readonly sides = SIDES;
  readonly type = inject(ActivatedRoute).snapshot.paramMap.get('type') ?? '';
  readonly configSelected = signal(SIDES.find(({ type }) => type === this.type));

  goToNav(address: string): void {
    void this.nav.navigateForward(address);
  }
}
