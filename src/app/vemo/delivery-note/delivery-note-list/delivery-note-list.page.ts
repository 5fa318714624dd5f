import { Component, inject, Input, type OnDestroy, type OnInit } from '@angular/core';
import { map } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { WholeList } from '@app/core/whole-list';
import type { DeliveryNoteRecord } from '@app/records/orders';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { WebService } from '@app/services/web.service';
import { CardStripComponent } from '@app/ui/card-strip.component';

/** Deliveries that the business has still to confirm. Without any it takes no room. */
@Component({
  selector: 'app-delivery-note-list',
  imports: [CardStripComponent, NotTranslatePipe],
  host: { '[class.sec]': 'isShown' },
  templateUrl: './delivery-note-list.page.html',
})
export class DeliveryNoteListPage implements OnInit, OnDestroy {
  private readonly web = inject(WebService);
  private readonly overlays = inject(Overlays);

  /** Keeps the room of a first card while it loads: for a page that has nothing else. */
  @Input() isExpected = false;

  readonly organization = storage.record('organization');
  readonly deliveryNoteList = new WholeList<DeliveryNoteRecord>(() => this.getdeliveryNoteList());

  ngOnInit(): void {
    if (this.organization) this.deliveryNoteList.restart();
  }
  ngOnDestroy(): void {
    this.deliveryNoteList.stop();
  }

  get isShown(): boolean {
    return !this.deliveryNoteList.isEmpty && (this.deliveryNoteList.state !== 'first' || this.isExpected);
  }

  getdeliveryNoteList() {
    const customerOrganizationId = this.organization?._id;
    return this.web
      .getDeliveryNoteList({ skip: 0, limit: 50, deliveryStatus: 'Pending', customerOrganizationId })
      .pipe(map(({ data }) => data));
  }

  async openDeliveryNoteDetailBottomSheet(itemId: number): Promise<void> {
    await this.overlays.modal('DeliveryNoteDetailPage', { itemId });
    this.deliveryNoteList.restart();
  }
}
