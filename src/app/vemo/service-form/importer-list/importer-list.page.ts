import { Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { PopupPage } from '@app/common/popup-page';
import { entriesOf } from '@app/core/entries';
import { countryName } from '@app/core/names';
import { PagedList } from '@app/core/paged-list';
import { PipeModule } from '@app/pipe.module';
import type { CustomerRecord } from '@app/records/services';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { PickerComponent } from '@app/ui/picker.component';

/** Picks one of the business's customers, or adds a new one. */
@Component({
  selector: 'app-importer-list',
  imports: [PickerComponent, PipeModule],
  template: `<app-picker
    [title]="'importer-organization-name' | notTranslate"
    [list]="list"
    [name]="name"
    [note]="note"
    [flag]="flag"
    [buttonText]="'add-new-importer' | notTranslate"
    (choose)="selectImporter($event)"
    (apply)="addNewBusiness('Add New Importer')"
    (closed)="dismiss()"
  />`,
})
export class ImporterListPage extends PopupPage {
  private readonly orders = inject(OrdersService);

  /** Customers without a company name can't be told apart, so they are hidden. The server's count includes them. */
  readonly list = new PagedList<CustomerRecord>(
    query =>
      this.orders.getCustomerList(query).pipe(map(page => ({ ...page, data: entriesOf(page.data).filter(row => row.company_name) }))),
    10,
    300,
  );
  readonly name = (importer: CustomerRecord): string => importer.company_name;
  readonly note = (importer: CustomerRecord): string => countryName(importer.customer_country);
  readonly flag = (importer: CustomerRecord): string | undefined => importer.customer_country?.country_code;

  selectImporter(importer: CustomerRecord): void {
    void this.overlays.close(importer);
  }
  async addNewBusiness(buttonName: string): Promise<void> {
    this.report(TraderEventType.Service_other_profile, { buttonName, sourcePage: 'Frieght Forwarding Form' });
    const added = await this.overlays.modal<CustomerRecord>('AddNewBusinessImporterPage');
    await this.overlays.close(added);
  }
  dismiss(): void {
    void this.overlays.close();
    this.reportPopUp('Importer List Page');
  }
}
