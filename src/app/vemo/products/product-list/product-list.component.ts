import { Component, inject, input, type OnChanges, type SimpleChanges } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { map, type Observable } from 'rxjs';
import { PagedList } from '@app/core/paged-list';
import { firstPicture } from '@app/core/pictures';
import { storage } from '@app/core/storage';
import type { ListQuery, Page } from '@app/records/lists';
import type { ItemRecord } from '@app/records/market';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { MoneyComponent } from '@app/ui/money.component';
import { StatusComponent } from '@app/ui/status.component';
import { TileComponent } from '@app/ui/tile.component';

const IMPORTS = [BaseModule, ListFrameComponent, MoneyComponent, StatusComponent, TileComponent];
const TEMPLATE = './product-list.component.html';

/** The products of one business, or those of one of its collections, inside another page. */
@Component({ selector: 'app-product-list', imports: IMPORTS, templateUrl: TEMPLATE, styleUrl: './product-list.component.scss' })
export class ProductListComponent implements OnChanges {
  private readonly gate = inject(UsageGate);
  private readonly requirements = inject(RequirementsService);
  private readonly nav = inject(NavController);

  /** The id of the business. */
  readonly source_id = input<string>();
  /** Or the id of a collection, together with that of its business. */
  readonly collection_id = input<string>();
  readonly org_id = input<string>();

  readonly hasChat: boolean = false;
  readonly itemLists = new PagedList<ItemRecord>(part => this.getItemList(part), 10, 300);

  constructor() {
    // Products are edited on other pages, while this list stays open behind them.
    this.requirements.itemsChanged.pipe(takeUntilDestroyed()).subscribe(() => this.isOwn && this.itemLists.reload());
  }

  get isOwn(): boolean {
    return (this.source_id() ?? this.org_id()) === storage.record('organization')?._id;
  }

  ngOnChanges(changes: SimpleChanges): void {
    if (changes['source_id'] || changes['collection_id']) this.itemLists.restart();
  }

  private getItemList(part: ListQuery & { search: string }): Observable<Page<ItemRecord>> {
    const collection_id = this.collection_id();
    if (!collection_id)
      return this.requirements.getItemList(this.source_id() ?? '', part).pipe(map(({ my_items, count }) => ({ data: my_items, count })));
    return this.requirements
      .getItemByCollection(collection_id, part, this.org_id() ?? '')
      .pipe(map(({ collection_items, count }) => ({ data: collection_items, count })));
  }
  doRefresh(): void {
    this.itemLists.restart();
  }
  applyFilter(text: string): void {
    this.itemLists.searchFor(text);
  }

  picture(item: ItemRecord): string | undefined {
    return firstPicture(item.media);
  }
  productDetail(id: string, _status?: string): void {
    void this.nav.navigateForward([`/${routingURL.MyProductDetailPage}`, id]);
  }
  createProduct(): void {
    void this.nav.navigateForward(`/${routingURL.AddProductPage}`);
  }
  chatWithUser(): void {
    void this.gate.chat(this.source_id() ?? this.org_id() ?? '');
  }
}

/** The same list for visitors, who can chat with the business. */
@Component({ selector: 'app-my-product-list', imports: IMPORTS, templateUrl: TEMPLATE, styleUrl: './product-list.component.scss' })
export class MyProductListComponent extends ProductListComponent {
  override readonly hasChat = true;
}
