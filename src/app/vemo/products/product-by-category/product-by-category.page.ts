import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { tap } from 'rxjs';
import { PagedList } from '@app/core/paged-list';
import type { Category, ListQuery } from '@app/records/lists';
import type { ItemRecord } from '@app/records/market';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { ProductGridComponent } from '../product-grid.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';

/** The products in one category. */
@Component({
  selector: 'app-product-by-category',
  imports: [BaseModule, ProductGridComponent, RefreshComponent, SearchFieldComponent],
  template: `
    <app-head [title]="productCategory()?.category_name ?? 'products' | notTranslate" [fallbackPage]="fallbackPage" />
    <div class="over-list"><app-search-field [text]="productList.search()" (textChange)="applyFilter($event)" /></div>
    <ion-content>
      <app-refresh (pulled)="doRefresh()" />
      <app-product-grid [list]="productList" (opened)="productDetail($event._id)" />
    </ion-content>
  `,
})
export class ProductByCategoryPage {
  private readonly _aws = inject(AwsEventService);
  private readonly nav = inject(NavController);
  private readonly requirements = inject(RequirementsService);

  readonly fallbackPage = routingURL.ProductCategoryListPage;
  readonly _id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  readonly productCategory = signal<Category | undefined>(undefined);
  readonly productList = new PagedList<ItemRecord>(part => this.getProductByCategory(part), 10, 300);

  doRefresh(): void {
    this.productList.restart();
  }
  applyFilter(text: string): void {
    this.productList.searchFor(text);
  }

  private getProductByCategory(part: ListQuery) {
    return this.requirements.getProductsByCategory(this._id, part).pipe(
      tap(({ category_data }) => {
        if (!part.skip) this.productCategory.set(category_data);
      }),
    );
  }

  productDetail(id: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Tap_on_product_line, { sourcePage: 'Product by Category Page' });
    void this.nav.navigateForward([`/${routingURL.ProductDetailPage}`, id]);
  }
}
