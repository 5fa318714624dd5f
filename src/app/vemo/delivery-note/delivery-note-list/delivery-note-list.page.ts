import { Component, inject, input, type OnInit } from '@angular/core';
import { map } from 'rxjs';
import { translate } from '@app/core/words';
import { WholeList } from '@app/core/whole-list';
import type { DeliveryNoteRecord } from '@app/records/orders';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { WebService } from '@app/services/web.service';
import { CardStripComponent } from '@app/ui/card-strip.component';
import { type Task, TaskComponent } from '@app/ui/task.component';
import { TaskCards } from '@app/ui/task-cards';
import { pendingDeliveriesQuery } from '../delivery-requests';

/** The deliveries that the business has yet to confirm, as a part of a page. */
@Component({
  selector: 'app-delivery-note-list',
  imports: [CardStripComponent, NotTranslatePipe, TaskComponent],
  templateUrl: './delivery-note-list.page.html',
})
export class DeliveryNoteListPage extends TaskCards implements OnInit {
  private readonly web = inject(WebService);

  protected readonly name = 'deliveries';

  /** Lists the deliveries below each other instead of in a strip to swipe. */
  readonly asRows = input(false);

  /** The id of a delivery to open at once. */
  readonly deliveryToOpen = input<string>();

  ngOnInit(): void {
    const wanted = this.deliveryToOpen();
    if (wanted) this.openDeliveryNoteDetailBottomSheet(Number(wanted));
  }

  /** Loaded by `TaskCards.load()`, which skips guests: they have no business. */
  readonly deliveryNoteList = new WholeList<DeliveryNoteRecord>(() => this.getdeliveryNoteList()).waitForRestart();

  protected get list() {
    return this.deliveryNoteList;
  }

  getdeliveryNoteList() {
    return this.web.getDeliveryNoteList(pendingDeliveriesQuery()).pipe(map(({ data }) => data));
  }

  taskOf({ Order, createdAt }: DeliveryNoteRecord): Task {
    // The order may be missing; the note can be confirmed all the same.
    const { products, docNumber: number, vendorOrganizationName: name } = Order ?? {};
    return {
      what: products?.[0]?.itemName ?? translate('delivery-note'),
      whom: name && translate('You buy from {name}', { name }),
      number,
      date: createdAt,
    };
  }

  openDeliveryNoteDetailBottomSheet(itemId: number): void {
    void this.open(itemId, 'DeliveryNoteDetailPage', { itemId });
  }
}
