import { Component, inject, signal } from '@angular/core';
import { map } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
import { firstPicture } from '@app/core/pictures';
import { storage } from '@app/core/storage';
import { WholeList } from '@app/core/whole-list';
import type { SnPost } from '@app/records/feed';
import type { Category } from '@app/records/lists';
import type { ItemRecord } from '@app/records/market';
import { PostService } from '@app/services/post.service';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import type { TierView } from '@app/ui/look-head.component';
import { MarketTab } from '@app/ui/market-tab';
import { OrganizationService } from '@app/vemo/organization/organization.service';
import { PostActions } from '@app/vemo/post/post-actions';
import { ProductFeed, productFeedQuery } from '../product-feed';
import { BaseModule } from '@app/ui/base.module';
import { BecomeSilverComponent } from '@app/ui/become-silver.component';
import { ListEndComponent } from '@app/ui/list-end.component';
import { MarketTabComponent } from '@app/ui/market-tab.component';
import { PostCardComponent } from '@app/vemo/post/post-card.component';
import { ProductStripComponent } from '../product-strip.component';
import { ProductTileComponent } from '../product-tile.component';
import { RetryComponent } from '@app/ui/retry.component';
import { TileComponent } from '@app/ui/tile.component';

const PAGE = 'Product List Page';

/** The products of all businesses, with the most traded ones and posts about products. */
@Component({
  selector: 'app-products-list-tab',
  imports: [
    BaseModule,
    BecomeSilverComponent,
    ListEndComponent,
    MarketTabComponent,
    PostCardComponent,
    ProductStripComponent,
    ProductTileComponent,
    RetryComponent,
    TileComponent,
  ],
  templateUrl: './products-list-tab.page.html',
  styleUrl: './products-list-tab.page.scss',
})
export class ProductsListTabPage extends MarketTab<ItemRecord> {
  private readonly requirements = inject(RequirementsService);
  private readonly organizations = inject(OrganizationService);
  private readonly posts = inject(PostService);
  private readonly overlays = inject(Overlays);

  readonly list = new ProductFeed(
    (part, apply_preference) => {
      const query = productFeedQuery(part, apply_preference, this.filter.selection(), this.selected_sort()[0]?.value);
      return this.requirements.getProducts({ ...query, ...(this.bucket === 'Silver' && { bucket: this.bucket }) });
    },
    10,
    () => !this.filterApplied,
  );
  readonly selected_sort = signal<{ value: string }[]>([]);

  readonly categoryList = new WholeList<Category>(search =>
    this.organizations.getParentCategoryList({ search }).pipe(map(found => found.parent_categories)),
  );
  readonly topBuyProduct = this.top('Buy');
  readonly topSellProduct = this.top('Sell');
  readonly postList = new PagedList<SnPost>(
    ({ skip, limit }) => this.posts.getProductPosts({ skip, limit }).pipe(map(({ returnValue }) => returnValue)),
    10,
  );
  readonly postActions = new PostActions({
    page: PAGE,
    isSilent: true,
    list: () => this.postList,
  });

  /** The number of products above the posts, so that the posts aren't too far down. */
  private readonly productsAbovePosts = 6;
  readonly picture = firstPicture;

  constructor() {
    super({ page: PAGE, removeEvent: 'Business_filters_removed' });
  }

  override doRefresh(): void {
    super.doRefresh();
    for (const list of this.otherLists) list.restart();
  }
  private get otherLists(): PagedList<unknown>[] {
    return [this.categoryList, this.topBuyProduct, this.topSellProduct, this.postList] as PagedList<unknown>[];
  }
  override segmentChanged(look: TierView): void {
    // From now on every request loads more products, also after a change back to "All".
    this.list.limit = 30;
    super.segmentChanged(look);
  }

  private top(type: 'Buy' | 'Sell'): PagedList<ItemRecord> {
    return new PagedList<ItemRecord>(({ skip, limit, search }) => this.requirements.getTopProductLists({ skip, limit, type, search }), 4);
  }

  protected override cleared(): void {
    this.selected_sort.set([]);
  }
  get filterApplied(): boolean {
    return this.filter.isSet || !!this.selected_sort().length;
  }
  /** The label of the current sorting. By default, products that suit the business come first. */
  get sortLabel(): string {
    const [sort] = this.selected_sort();
    if (!sort) return 'sort';
    return sort.value === 'relevance' ? 'best-fit' : 'newest';
  }
  async productSort(): Promise<void> {
    const chosen = await this.overlays.modal<string>('RequirementSortFilterPage', {
      filterData: this.selected_sort()[0]?.value ?? '',
    });
    if (!chosen) return;
    this.selected_sort.set(chosen === 'clear' ? [] : [{ value: chosen }]);
    this.list.restart();
  }

  /** Whether the posts follow this product: the sixth, or the last one if there are fewer. */
  isBeforePosts(index: number): boolean {
    const { rows, hasMore } = this.list;
    return index === (hasMore ? this.productsAbovePosts : Math.min(this.productsAbovePosts, rows().length)) - 1;
  }

  // Navigation

  addProduct(): void {
    if (!this.gate.ensureSignedIn()) return;
    this._aws.triggerTraderEvent('Add_products_CTA', { sourcePage: PAGE });
    void this.overlays.modal('AddProductPage');
  }
  manageProduct(): void {
    if (!this.gate.ensureSignedIn()) return;
    this._aws.triggerTraderEvent('Manage_your_products');
    void this.nav.navigateForward([`/${routingURL.ProductCollectionListPage}`, storage.record('organization')?._id ?? '']);
  }
  productDetail(id: string): void {
    this._aws.triggerTraderEvent('Tap_on_product_line', { sourcePage: PAGE });
    void this.nav.navigateForward([`/${routingURL.ProductDetailPage}`, id]);
  }
  productCategory(buttonName: string): void {
    this._aws.triggerTraderEvent('Expand_list', { buttonName, sourcePage: PAGE });
    void this.nav.navigateForward(`/${routingURL.ProductCategoryListPage}`);
  }
  productByCategory(id: string): void {
    this._aws.triggerTraderEvent('Tap_on_product_category', { sourcePage: PAGE });
    void this.nav.navigateForward([`/${routingURL.ProductByCategoryPage}`, id]);
  }
  topProducts(type: 'top-buy-products' | 'top-sell-products', buttonName: string): void {
    this._aws.triggerTraderEvent('Expand_list', { buttonName, sourcePage: PAGE });
    void this.nav.navigateForward([`/${routingURL.TopBuyProductsPage}`, type]);
  }
  allProducts(): void {
    void this.nav.navigateForward(`/${routingURL.ProductListPagePage}`);
  }
}
