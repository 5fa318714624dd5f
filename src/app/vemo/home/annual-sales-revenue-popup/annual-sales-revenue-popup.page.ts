import { Component, inject } from '@angular/core';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { Choice } from '@app/records/lists';
import { WebService } from '@app/services/web.service';
import { PickerComponent } from '@app/ui/picker.component';
import { AttributePicker } from '../attribute-picker';

/** A picker for the annual sales of a business: `overlays.modal<Choice>('AnnualSalesRevenuePopupPage')`. */
@Component({
  selector: 'app-annual-sales-revenue-popup',
  imports: [PickerComponent, PipeModule],
  template: `<app-picker
    [title]="'annual-sales' | notTranslate"
    [list]="annualSalesRevenue"
    [name]="name"
    [searchable]="false"
    (choose)="selectSalesRevenue($event)"
    (closed)="dismiss()"
  />`,
})
export class AnnualSalesRevenuePopupPage extends AttributePicker<Choice> {
  private readonly web = inject(WebService);

  readonly annualSalesRevenue = new WholeList<Choice>(() => this.web.getTraderType('annual-sales-revenue'));
  readonly name = (band: Choice): string => translate(band.category_name);

  selectSalesRevenue(band: Choice): void {
    void this.overlays.close(band);
  }
}
