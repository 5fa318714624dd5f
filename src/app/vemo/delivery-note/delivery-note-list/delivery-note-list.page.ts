import { Component, inject, input, type OnInit } from '@angular/core';
import { map } from 'rxjs';
import { translate } from '@app/core/words';
import { WholeList } from '@app/core/whole-list';
import type { DeliveryNoteRecord } from '@app/records/orders';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { WebService } from '@app/services/web.service';
import { CardStripComponent } from '@app/ui/card-strip.component';
import { type Task, TaskComponent } from '@app/ui/task.component';
import { WaitingCards } from '@app/ui/waiting-cards';
import { waitingDeliveries } from '../delivery-code';

/** Deliveries that the business has still to confirm. */
@Component({
  selector: 'app-delivery-note-list',
  imports: [CardStripComponent, NotTranslatePipe, TaskComponent],
  templateUrl: './delivery-note-list.page.html',
})
export class DeliveryNoteListPage extends WaitingCards implements OnInit {
  private readonly web = inject(WebService);

  protected readonly name = 'deliveries';

  /** One below the other, for a page of tasks. */
  readonly asRows = input(false);

  /** One of them that opens at once. */
  readonly wanted = input<string>();

  ngOnInit(): void {
    const wanted = this.wanted();
    if (wanted) this.openDeliveryNoteDetailBottomSheet(Number(wanted));
  }

  /** Only businesses have any. */
  readonly deliveryNoteList = new WholeList<DeliveryNoteRecord>(() => this.getdeliveryNoteList()).later();

  protected get list() {
    return this.deliveryNoteList;
  }

  getdeliveryNoteList() {
    return this.web.getDeliveryNoteList(waitingDeliveries()).pipe(map(({ data }) => data));
  }

  taskOf({ Order, createdAt }: DeliveryNoteRecord): Task {
    // The note is there to be confirmed, even if its order can't be read.
    const { products, docNumber: number, vendorOrganizationName: name }: Partial<DeliveryNoteRecord['Order']> = Order ?? {};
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
