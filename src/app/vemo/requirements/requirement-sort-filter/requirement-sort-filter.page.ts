import { Component, input, linkedSignal } from '@angular/core';
import { PickerPage } from '@app/common/picker-page';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';

/** In which order requirements come. It hands back the key, or "clear" for the usual order. */
@Component({
  selector: 'app-requirement-sort-filter',
  imports: [BaseModule, SheetComponent],
  templateUrl: './requirement-sort-filter.page.html',
})
export class RequirementSortFilterPage extends PickerPage {
  /** The order that the opener has now. */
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
