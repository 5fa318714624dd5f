import { Component, input, linkedSignal } from '@angular/core';
import { PopupPage } from '@app/common/popup-page';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';

/** Lets the user choose how requirements or products are sorted. Closes with the key, or with "clear" for the default order. */
@Component({
  selector: 'app-requirement-sort-filter',
  imports: [BaseModule, SheetComponent],
  templateUrl: './requirement-sort-filter.page.html',
})
export class RequirementSortFilterPage extends PopupPage {
  /** The current order of the list. */
  readonly filterData = input('');
  readonly filter = linkedSignal(() => this.filterData());

  readonly options = [
    { key: 'recency', word: 'newest-first' },
    { key: 'relevance', word: 'best-fit-first' },
  ];

  save(): void {
    void this.overlays.close(this.filter());
  }
  clear(value: string): void {
    void this.overlays.close(value);
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
