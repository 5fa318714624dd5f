import { Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { PopupPage } from '@app/common/popup-page';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { Category } from '@app/records/lists';
import { PickerComponent } from '@app/ui/picker.component';
import { OrganizationService } from '@app/vemo/organization/organization.service';

/** Picks the goods for a service: `overlays.modal<Category>('FfProductListModalPage')`. */
@Component({
  selector: 'app-ff-product-list-modal',
  imports: [PickerComponent, PipeModule],
  template: `<app-picker
    [title]="'goods' | notTranslate"
    [list]="productList"
    [name]="name"
    (choose)="selectProduct($event)"
    (closed)="dismiss()"
  />`,
})
export class FfProductListModalPage extends PopupPage {
  private readonly organizations = inject(OrganizationService);

  // `true` asks for exact goods, such as "Turmeric powder", instead of their category.
  readonly productList = new WholeList<Category>(
    search => this.organizations.getAllChildCategory({ search }, true).pipe(map(({ child_categories }) => child_categories)),
    200,
  );
  readonly name = (product: Category): string => translate(product.category_name);

  selectProduct(product: Category): void {
    void this.overlays.close(product);
  }
  dismiss(): void {
    void this.overlays.close();
    this.reportPopUp('FF Product List Page');
  }
}
