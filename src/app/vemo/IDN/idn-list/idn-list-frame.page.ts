import { Component, inject } from '@angular/core';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { IDNListPage } from './idn-list.page';
import { RouterLink } from '@angular/router';

/** The debit notes on a page of their own, with a text for an empty list. */
@Component({
  selector: 'app-idn-list-frame',
  imports: [BaseModule, IDNListPage, RouterLink],
  template: `
    <app-head [title]="'debit-notes' | notTranslate" [fallbackPage]="transactionsPage" />
    <ion-content>
      <app-idn-list #list [isAlone]="true" (changed)="$event === 'answered' && util.isVirtualPage.next(true)" />
      @if (list.idnLists.isEmpty) {
        <app-empty [title]="'no-debit-notes' | notTranslate" [text]="'no-debit-notes-text' | notTranslate">
          <a class="btn" [routerLink]="'/' + orders">{{ 'see-your-orders' | notTranslate }}</a>
        </app-empty>
      } @else if (!list.isShown) {
        <app-skeleton class="sec" kind="text" />
      }
    </ion-content>
  `,
})
export class IDNListFramePage {
  readonly util = inject(UtilService);
  readonly transactionsPage = `${routingURL.TransactionsPage}/Purchase`;
  readonly orders = routingURL.OmsMyOrderListPage;
}
