import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { PagedList } from '@app/core/paged-list';
import type { ItemRecord } from '@app/records/market';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { BaseModule } from '@app/ui/base.module';
import { ProductGridComponent } from '../product-grid.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';

/** The most bought products. With any other type than `top-buy-products` in the URL, the most sold ones. */
@Component({
  selector: 'app-top-buy-products',
  imports: [BaseModule, ProductGridComponent, RefreshComponent, SearchFieldComponent],
  template: `
    <app-head [title]="(type === 'Buy' ? 'most-bought' : 'most-sold') | notTranslate" [fallbackPage]="fallbackPage" />
    <div class="over-list"><app-search-field [text]="topProduct.search()" (textChange)="applyFilter($event)" /></div>
    <ion-content>
      <app-refresh (pulled)="doRefresh()" />
      <app-product-grid [list]="topProduct" (opened)="productDetail($event._id)" />
    </ion-content>
  `,
})
export class TopBuyProductsPage {
  private readonly gate = inject(UsageGate);
  private readonly nav = inject(NavController);
  private readonly requirements = inject(RequirementsService);

  readonly fallbackPage = routingURL.ProductsListTabPage;
  readonly productType = inject(ActivatedRoute).snapshot.paramMap.get('type');
  readonly type = this.productType === 'top-buy-products' ? 'Buy' : 'Sell';
  readonly topProduct = new PagedList<ItemRecord>(
    ({ skip, limit, search }) => this.requirements.getTopProductLists({ skip, limit, type: this.type, search }),
    10,
    300,
  );

  doRefresh(): void {
    this.topProduct.restart();
  }
  applyFilter(text: string): void {
    this.topProduct.searchFor(text);
  }

  productDetail(id: string): void {
    if (this.gate.ensureSignedIn()) void this.nav.navigateForward([`/${routingURL.ProductDetailPage}`, id]);
  }
}
