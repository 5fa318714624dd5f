import { Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { PopupPage } from '@app/common/popup-page';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { FinanceItem } from '@app/records/market';
import { WebService } from '@app/services/web.service';
import { PickerComponent } from '@app/ui/picker.component';
import type { ProductQuantity } from '../get-product-details/get-product-details.page';

/**
 * Selects the product of the purchase that a lender should finance, and its quantity:
 * `overlays.modal<FinanceItem & ProductQuantity>('GetProductListPage')`.
 */
@Component({
  selector: 'app-get-product-list',
  imports: [PickerComponent, PipeModule],
  template: `<app-picker
    [title]="'what-do-you-buy' | notTranslate"
    [list]="products"
    [name]="name"
    [note]="note"
    (choose)="selectProduct($event)"
    (closed)="dismiss()"
  />`,
})
export class GetProductListPage extends PopupPage {
  private readonly web = inject(WebService);

  readonly products = new WholeList<FinanceItem>(
    search => this.web.getProductList({ skip: 0, limit: 10, search }).pipe(map(({ data }) => data)),
    500,
  );
  readonly name = (product: FinanceItem): string => product.item_name;
  readonly note = (product: FinanceItem): string | undefined => translate(product.item_category?.category_name);

  /** The list stays open below the quantity, so that the user can go back and choose another product. */
  async selectProduct(product: FinanceItem): Promise<void> {
    const amount = await this.overlays.modal<ProductQuantity>('GetProductDetailsPage', { product });
    if (amount) await this.overlays.close({ ...product, ...amount });
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
