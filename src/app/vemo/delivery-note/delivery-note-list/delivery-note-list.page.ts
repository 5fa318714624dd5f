import { Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { storage } from '@app/core/storage';
import { WholeList } from '@app/core/whole-list';
import type { DeliveryNoteRecord } from '@app/records/orders';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { WebService } from '@app/services/web.service';
import { CardStripComponent } from '@app/ui/card-strip.component';
import { WaitingCards } from '@app/ui/waiting-cards';

/** Deliveries that the business has still to confirm. */
@Component({
  selector: 'app-delivery-note-list',
  imports: [CardStripComponent, NotTranslatePipe],
  templateUrl: './delivery-note-list.page.html',
})
export class DeliveryNoteListPage extends WaitingCards {
  private readonly web = inject(WebService);

  protected readonly name = 'deliveries';

  readonly organization = storage.record('organization');
  readonly deliveryNoteList = new WholeList<DeliveryNoteRecord>(() => this.getdeliveryNoteList());

  protected get list() {
    return this.deliveryNoteList;
  }

  getdeliveryNoteList() {
    const customerOrganizationId = this.organization?._id;
    return this.web
      .getDeliveryNoteList({ skip: 0, limit: 50, deliveryStatus: 'Pending', customerOrganizationId })
      .pipe(map(({ data }) => data));
  }

  openDeliveryNoteDetailBottomSheet(itemId: number): void {
    void this.open('DeliveryNoteDetailPage', { itemId });
  }
}
