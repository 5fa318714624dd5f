import { Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { PopupPage } from '@app/common/popup-page';
import { storage } from '@app/core/storage';
import { WholeList } from '@app/core/whole-list';
import { PipeModule } from '@app/pipe.module';
import type { FoundBusiness } from '@app/records/network';
import { WebService } from '@app/services/web.service';
import { PickerComponent } from '@app/ui/picker.component';

/** Selects the seller of the purchase that a lender should finance: `overlays.modal<FoundBusiness>('GetSellerListPage')`. */
@Component({
  selector: 'app-get-seller-list',
  imports: [PickerComponent, PipeModule],
  template: `<app-picker
    [title]="'who-sells-to-you' | notTranslate"
    [list]="sellers"
    [name]="name"
    [note]="note"
    [flag]="flag"
    (choose)="selectSeller($event)"
    (closed)="dismiss()"
  />`,
})
export class GetSellerListPage extends PopupPage {
  private readonly web = inject(WebService);
  private readonly own = storage.record('organization')?._id;

  readonly sellers = new WholeList<FoundBusiness>(
    search =>
      this.web
        .getSearchList({ skip: 0, limit: 10, ...(search && { search }) })
        // A business can't buy from itself.
        .pipe(map(({ filtered_business: found }) => found.filter(({ organization_id: o }) => o._id.organization_id !== this.own))),
    500,
  );
  readonly name = ({ organization_id: o }: FoundBusiness): string => o.organization_name;
  readonly note = ({ organization_id: o }: FoundBusiness): string | undefined => o.organization_city?.city_name;
  readonly flag = ({ organization_id: o }: FoundBusiness): string | undefined => o.organization_country?.country_code;

  selectSeller(business: FoundBusiness): void {
    void this.overlays.close({ ...business });
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
