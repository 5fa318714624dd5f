import { Component, computed, effect, type ElementRef, inject, linkedSignal, signal, viewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { businessPage } from '@app/core/address';
import { LoadedRecord } from '@app/core/loaded-record';
import { translate } from '@app/core/words';
import type { RequirementRecord } from '@app/records/market';
import type { BusinessDirectoryRow, FoundOrganization, FoundProduct } from '@app/records/network';
import type { Organization } from '@app/records/people';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { WebService } from '@app/services/web.service';
import { BusinessActions } from '@app/vemo/business/business-actions';
import { RequirementActions } from '@app/vemo/requirements/requirement-actions';
import type { RequirementListFilter } from '@app/vemo/requirements/requirements-list-card/requirements-list-card.component';
import { BaseModule } from '@app/ui/base.module';
import { BusinessCardComponent } from '@app/vemo/business/business-card.component';
import { ProductCardComponent } from '@app/vemo/products/product-card.component';
import { RequirementCardComponent } from '@app/vemo/requirements/requirement-card.component';

const PAGE = 'Search List Page';
/** More results of one kind than a phone shows at once. */
const SCREENFUL = 5;

type Section = 'business' | 'product' | 'requirement';

/** The results of a search: businesses, products and requirements, each as a row to swipe through, or one kind as a list. */
@Component({
  selector: 'app-search-list',
  imports: [BaseModule, BusinessCardComponent, ProductCardComponent, RequirementCardComponent],
  templateUrl: './search-list.page.html',
  styleUrl: './search-list.page.scss',
})
export class SearchListPage {
  private readonly web = inject(WebService);
  private readonly gate = inject(UsageGate);
  private readonly _aws = inject(AwsEventService);
  private readonly nav = inject(NavController);

  private readonly content = viewChild.required(IonContent);
  private readonly tabs = viewChild<ElementRef<HTMLElement>>('tabs');

  readonly search = inject(ActivatedRoute).snapshot.paramMap.get('search') ?? '';
  readonly skip = 0;
  readonly limit = 50;
  /** Always empty: the search has no filters. */
  filterData?: RequirementListFilter;
  readonly type = signal<Section | 'all'>('all');

  readonly searchPage = routingURL.SearchHistoryPage;
  readonly actions = new RequirementActions({ page: PAGE, rows: () => this.requirements });
  readonly businessActions = new BusinessActions({ page: PAGE, isQuiet: true });

  readonly getSearch = () => {
    const { product_category, product_sub_category, city, state, business_type } = this.filterData ?? {};
    return this.web.getSearchList({
      skip: this.skip,
      limit: this.limit,
      search: this.search,
      category: product_category?._id,
      sub_category: product_sub_category?.map(category => category._id),
      city: city?._id,
      state: state?._id,
      business_type,
    });
  };
  readonly searchList = new LoadedRecord(this.getSearch);

  // The results by kind

  readonly businesses = computed((): BusinessDirectoryRow[] =>
    (this.searchList.value()?.filtered_business ?? []).map(found => ({
      ...found,
      _id: found.organization_id._id._id,
      organization_id: toOrganization(found.organization_id),
    })),
  );
  readonly products = computed(() => this.searchList.value()?.filtered_products ?? []);
  readonly requirements = linkedSignal((): RequirementRecord[] =>
    (this.searchList.value()?.filtered_requirements ?? []).map(found => ({
      ...found,
      organization_id: toOrganization(found.organization_id),
    })),
  );
  readonly sections = computed(() => {
    const all = [
      { type: 'business' as const, name: 'businesses', count: this.businesses().length },
      { type: 'product' as const, name: 'products', count: this.products().length },
      { type: 'requirement' as const, name: 'requirements', count: this.requirements().length },
    ];
    return all.filter(section => section.count);
  });
  /** How many results of each kind the page has created. All at once would hold back every tap. */
  readonly created = signal(SCREENFUL);

  constructor() {
    effect(onCleanup => {
      if (!this.sections().length || this.created() >= this.limit) return;
      const timer = setTimeout(() => this.created.update(count => count + SCREENFUL), 20);
      onCleanup(() => clearTimeout(timer));
    });
  }

  /** Shows another kind of results from the top, and scrolls its tab into view. */
  show(type: Section | 'all'): void {
    this.type.set(type);
    this.created.set(SCREENFUL);
    void this.content().scrollToTop();
    setTimeout(() => this.tabs()?.nativeElement.querySelector('.on')?.scrollIntoView({ inline: 'nearest', block: 'nearest' }));
  }
  get emptyTitle(): string {
    return translate('nothing-found-for', { text: this.search });
  }

  // Navigation

  /** Goes back to the search box, which still has the text. */
  async changeSearch(): Promise<void> {
    if (!(await this.nav.pop())) await this.nav.navigateBack(`/${this.searchPage}`);
  }

  profileDetail(_id: string, { organization_id }: BusinessDirectoryRow): void {
    if (!this.gate.ensureSignedIn()) return;
    const { organization_name } = organization_id;
    this._aws.triggerTraderEvent(TraderEventType.Search_result_action);
    void this.nav.navigateForward(businessPage(_id, organization_name));
  }
  productDetail(id: string): void {
    if (!this.gate.ensureSignedIn()) return;
    this._aws.triggerTraderEvent(TraderEventType.Search_result_action);
    void this.nav.navigateForward([`/${routingURL.MyProductDetailPage}`, id]);
  }
  requirementdetail(_id: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Search_result_action);
    void this.nav.navigateForward([`/${routingURL.RequirementDetailPage}`, _id]);
  }

  enquire(productDetails: FoundProduct): void {
    const { _id, item_name, item_type, manufacturing_location = null, item_sales_info, media } = productDetails;
    const price = { product_price: item_sales_info?.selling_price, item_sales_info };
    const productValue = { _id, item_name, item_type, manufacturing_location, media, ...price };
    void this.gate.enquire({ productValue, productDetails });
  }
}

/** Converts an organisation from the results to the usual shape. */
const toOrganization = (organization: FoundOrganization): Organization => ({ ...organization, _id: organization._id.organization_id });
