import { Component, inject } from '@angular/core';
import { findByShownText } from '@app/common/list-search';
import { PopupPage } from '@app/common/popup-page';
import { PagedList } from '@app/core/paged-list';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { Unit } from '@app/records/lists';
import { WebService } from '@app/services/web.service';
import { PickerComponent } from '@app/ui/picker.component';

/** Lets the user choose a unit of measure: `overlays.modal<Unit>('UnitListPage')`. */
@Component({ selector: 'app-unit-list', imports: [PickerComponent, PipeModule], templateUrl: './unit-list.page.html' })
export class UnitListPage extends PopupPage {
  private readonly web = inject(WebService);

  readonly name = (unit: Unit): string => unit.unit_code;
  readonly note = (unit: Unit): string | undefined => translate(unit.unit_description);
  readonly unitsList = new PagedList<Unit>(
    findByShownText(query => this.web.getUnit({ ...query, type: 'drop-down' }), this.name, this.note),
    10,
    0, // Searches with each keystroke.
  );

  selectUnit(unit: Unit): void {
    void this.overlays.close(unit);
  }

  dismiss(): void {
    void this.overlays.close();
  }
}
