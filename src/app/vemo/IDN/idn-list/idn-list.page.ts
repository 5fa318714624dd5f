import { Component, inject, Input, type OnDestroy, type OnInit } from '@angular/core';
import { map } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { WholeList } from '@app/core/whole-list';
import type { OrderDocumentRecord } from '@app/records/orders';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { TpaService } from '@app/services/tpa.service';
import { CardStripComponent } from '@app/ui/card-strip.component';

/** What sellers add to their invoices, and the business has to agree to. Without any it takes no room. */
@Component({
  selector: 'app-idn-list',
  imports: [CardStripComponent, NotTranslatePipe],
  host: { '[class.sec]': 'isShown' },
  templateUrl: './idn-list.page.html',
})
export class IDNListPage implements OnInit, OnDestroy {
  private readonly tpa = inject(TpaService);
  private readonly overlays = inject(Overlays);

  /** Keeps the room of a first card while it loads: for a page that has nothing else. */
  @Input() isExpected = false;

  readonly skip = 0;
  readonly limit = 10;
  readonly searchValue = '';
  readonly documentStatus = ['Initialized'];
  readonly tabType = ['Invoice Debit Note'];
  readonly idnLists = new WholeList<OrderDocumentRecord>(() => this.getIDNOrderList());

  ngOnInit(): void {
    if (storage.has('organization')) this.idnLists.restart();
  }
  ngOnDestroy(): void {
    this.idnLists.stop();
  }

  get isShown(): boolean {
    return !this.idnLists.isEmpty && (this.idnLists.state !== 'first' || this.isExpected);
  }

  getIDNOrderList() {
    const { skip, limit, searchValue: search, documentStatus, tabType: documentType } = this;
    return this.tpa.getOrderList({ skip, limit, search, documentStatus, createdOn: [], documentType }).pipe(map(({ data }) => data));
  }

  navigateToGiveConsent(tpaOrderId: number): void {
    void this.overlays.modal('TpaDetailBottomSheetPage', { tpaOrderId });
  }
}
