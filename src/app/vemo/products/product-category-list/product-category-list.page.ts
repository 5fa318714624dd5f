import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { firstPicture } from '@app/core/pictures';
import { WholeList } from '@app/core/whole-list';
import type { Category } from '@app/records/lists';
import { routingURL } from '@app/services/routing-navigation.modal';
import { OrganizationService } from '@app/vemo/organization/organization.service';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { TileComponent } from '@app/ui/tile.component';

/** The product categories. A tap opens the products of one. */
@Component({
  selector: 'app-product-category-list',
  imports: [BaseModule, ListFrameComponent, RefreshComponent, SearchFieldComponent, TileComponent],
  template: `
    <app-head [title]="'categories' | notTranslate" [fallbackPage]="fallbackPage" />
    <div class="over-list"><app-search-field [text]="categoryList.search()" (textChange)="applyFilter($event)" /></div>
    <ion-content>
      <app-refresh (pulled)="doRefresh()" />
      <app-list-frame [list]="categoryList" [emptyTitle]="'no-categories' | notTranslate" [errorTitle]="'categories-failed' | notTranslate">
        <div class="sec list">
          @for (category of categoryList.rows(); track category._id) {
            <button type="button" (click)="productListNav(category._id)">
              <app-tile kind="goods" [name]="category.category_name" [picture]="picture(category.media)" />
              <b class="grow">{{ category.category_name | notTranslate }}</b>
              <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
            </button>
          }
        </div>
      </app-list-frame>
    </ion-content>
  `,
})
export class ProductCategoryListPage {
  private readonly nav = inject(NavController);
  private readonly organizations = inject(OrganizationService);

  readonly fallbackPage = routingURL.ProductsListTabPage;
  readonly picture = firstPicture;
  readonly categoryList = new WholeList<Category>(
    search => this.organizations.getParentCategoryList({ search }).pipe(map(found => found.parent_categories)),
    300,
  );

  doRefresh(): void {
    this.categoryList.restart();
  }
  applyFilter(text: string): void {
    this.categoryList.searchFor(text);
  }

  productListNav(id: string): void {
    void this.nav.navigateForward([`/${routingURL.ProductByCategoryPage}`, id]);
  }
}
