import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { ProductFeed, productFeedQuery } from '../product-feed';
import { BaseModule } from '@app/ui/base.module';
import { ProductGridComponent } from '../product-grid.component';
import { RefreshComponent } from '@app/ui/refresh.component';

/** A plain list of the products of all businesses. */
@Component({
  selector: 'app-product-list-page',
  imports: [BaseModule, ProductGridComponent, RefreshComponent],
  template: `
    <app-head [title]="'all-products' | notTranslate" [fallbackPage]="fallbackPage" />
    <ion-content>
      <app-refresh (pulled)="doRefresh()" />
      <app-product-grid [list]="productList" (opened)="productDetail($event._id)" />
    </ion-content>
  `,
})
export class ProductListPagePage {
  private readonly nav = inject(NavController);
  private readonly requirements = inject(RequirementsService);

  readonly fallbackPage = routingURL.ProductsListTabPage;
  readonly productList = new ProductFeed(
    (part, apply_preference) => this.requirements.getProducts(productFeedQuery(part, apply_preference)),
    10,
  );

  doRefresh(): void {
    this.productList.restart();
  }

  productDetail(id: string): void {
    void this.nav.navigateForward([`/${routingURL.ProductDetailPage}`, id]);
  }
}
