import { Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { WholeList } from '@app/core/whole-list';
import type { OrderDocumentRecord } from '@app/records/orders';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { TpaService } from '@app/services/tpa.service';
import { consentInputs } from '@app/tpa/consent-tasks';
import { CardStripComponent } from '@app/ui/card-strip.component';
import { TaskComponent, taskOf } from '@app/ui/task.component';
import { TaskCards } from '@app/ui/task-cards';

/** The debit notes that await the business's consent, as a part of a page. Sellers add them to their invoices. */
@Component({
  selector: 'app-idn-list',
  imports: [CardStripComponent, NotTranslatePipe, TaskComponent],
  templateUrl: './idn-list.page.html',
})
export class IDNListPage extends TaskCards {
  private readonly tpa = inject(TpaService);

  protected readonly name = 'debit-notes';

  readonly taskOf = taskOf;
  readonly skip = 0;
  readonly limit = 100;
  readonly searchValue = '';
  readonly documentStatus = ['Initialized'];
  readonly tabType = ['Invoice Debit Note'];
  /** Loaded by `TaskCards.load()`, which skips guests: they have no business. */
  readonly idnLists = new WholeList<OrderDocumentRecord>(() => this.getIDNOrderList()).waitForRestart();

  protected get list() {
    return this.idnLists;
  }

  getIDNOrderList() {
    const { skip, limit, searchValue: search, documentStatus, tabType: documentType } = this;
    return this.tpa.getOrderList({ skip, limit, search, documentStatus, createdOn: [], documentType }).pipe(map(({ data }) => data));
  }

  navigateToGiveConsent(note: OrderDocumentRecord): void {
    void this.open(note.id, 'TpaDetailBottomSheetPage', consentInputs(note));
  }
}
