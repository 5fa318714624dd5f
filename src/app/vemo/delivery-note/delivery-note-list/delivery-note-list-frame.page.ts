import { Component, inject } from '@angular/core';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { DeliveryNoteListPage } from './delivery-note-list.page';

/** The delivery notes on a page of their own, with a text for an empty list. */
@Component({
  selector: 'app-delivery-note-list-frame',
  imports: [BaseModule, DeliveryNoteListPage, RouterLink],
  template: `
    <app-head [title]="'delivery-notes' | notTranslate" />
    <ion-content>
      <app-delivery-note-list #list [isAlone]="true" [asRows]="true" [deliveryToOpen]="deliveryToOpen" (changed)="leave($event)" />
      @if (list.deliveryNoteList.isEmpty) {
        <app-empty [title]="'no-deliveries' | notTranslate" [text]="'no-deliveries-text' | notTranslate">
          <a class="btn" [routerLink]="'/' + orders">{{ 'see-your-orders' | notTranslate }}</a>
        </app-empty>
      } @else if (!list.isShown) {
        <app-skeleton class="sec" kind="text" />
      }
    </ion-content>
  `,
})
export class DeliveryNoteListFramePage {
  readonly orders = routingURL.OmsMyOrderListPage;
  /** The id of the delivery to open at once, set by links to a delivery. */
  readonly deliveryToOpen = inject(ActivatedRoute).snapshot.params['id'] as string | undefined;
  private readonly nav = inject(NavController);
  private readonly util = inject(UtilService);
  private readonly address = location.pathname;

  /** After a link to one delivery, closing it returns to the previous page. Without a previous page the list stays. */
  leave(change: 'answered' | 'read'): void {
    if (change === 'answered') this.util.isVirtualPage.next(true);
    if (this.deliveryToOpen && location.pathname === this.address) void this.nav.pop();
  }
}
