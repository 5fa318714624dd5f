import { Component, inject } from '@angular/core';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { DeliveryNoteListPage } from './delivery-note-list.page';

/** The list as a page of its own, where it also says that there is nothing. */
@Component({
  selector: 'app-delivery-note-list-frame',
  imports: [BaseModule, DeliveryNoteListPage, RouterLink],
  template: `
    <app-head [title]="'delivery-notes' | notTranslate" />
    <ion-content>
      <app-delivery-note-list #list [isAlone]="true" [asRows]="true" [wanted]="wanted" (changed)="leave()" />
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
  /** Links name the delivery that they speak of. */
  readonly wanted = inject(ActivatedRoute).snapshot.params['id'] as string | undefined;
  private readonly nav = inject(NavController);
  private readonly address = location.pathname;

  /** Who came for one delivery goes back to where they came from; without a page before, the list stays. */
  leave(): void {
    if (this.wanted && location.pathname === this.address) void this.nav.pop();
  }
}
