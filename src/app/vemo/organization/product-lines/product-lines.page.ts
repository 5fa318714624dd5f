import { Component, computed, inject, type OnDestroy, type OnInit, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { Draft } from '@app/core/draft';
import { LatestRequest } from '@app/core/latest-request';
import { Sending } from '@app/core/sending';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { Category } from '@app/records/lists';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { OrganizationService } from '../organization.service';
import { BaseModule } from '@app/ui/base.module';
import { OnboardingStepsComponent } from '@app/auth/onboarding-steps.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { TileComponent } from '@app/ui/tile.component';

type Line = Category & { is_selected?: boolean };
interface LineGroup {
  childs: Line[];
}

/** The last step of the onboarding: a business chooses what it trades, first the kinds of goods, then the goods of these kinds. */
@Component({
  selector: 'app-product-lines',
  imports: [BaseModule, OnboardingStepsComponent, OutcomeComponent, SearchFieldComponent, TileComponent],
  templateUrl: './product-lines.page.html',
  styleUrl: './product-lines.page.scss',
})
export class ProductLinesPage implements OnInit, OnDestroy {
  private readonly organizations = inject(OrganizationService);
  private readonly auth = inject(AuthService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly nav = inject(NavController);

  readonly profile_id = (inject(ActivatedRoute).snapshot.params as { profile_id: string }).profile_id;
  readonly categoryList = signal<Line[]>([]);
  readonly selected_category = signal<string[]>([]);
  readonly subCategoryList = signal<LineGroup[]>([]);
  selected_subcategory: string[] = [];
  readonly search_value = signal('');
  /** The search among the goods, on the second step. */
  readonly search_value1 = signal('');
  readonly tab_name = signal<'first_tab' | 'second_tab'>('first_tab');
  readonly showLoader = signal(true);
  readonly showSubLoader = signal(true);
  /** True disables the button of the first step. */
  readonly next_btn = computed(() => !this.selected_category().length);
  /** True disables the button of the second step. */
  readonly dis_submit_btn = signal(true);

  readonly saving = new Sending();
  readonly loadFailure = signal<unknown>(undefined);

  /** The ids of all goods of the chosen kinds in list order, so that a search neither loses nor reorders the selection. */
  private idsInListOrder: string[] = [];
  private readonly categoriesById = new Map<string, Category>();
  private readonly draft = new Draft<{ kinds: string[]; goods: string[] }>('ProductLinesPage', this.profile_id);
  /** The page that the user was on the way to. It opens once the product lines are saved. */
  private readonly pageAfterLines = this.auth.pageAfterProductLines;
  private readonly loading = new LatestRequest();
  private timer?: ReturnType<typeof setTimeout>;

  ngOnInit(): void {
    this.auth.pageAfterProductLines = '';
    const { kinds = [], goods = [] } = this.draft.read() ?? {};
    this.selected_category.set(kinds);
    this.selected_subcategory = goods;
    this.getCategories();
  }
  ngOnDestroy(): void {
    clearTimeout(this.timer);
  }
  ionViewWillLeave(): void {
    this.saving.waiting.cancel();
  }

  // Kinds of goods

  getCategories(): void {
    this.load(this.organizations.getParentCategoryList({ search: this.search_value() }), ({ parent_categories }) => {
      this.showLoader.set(false);
      this.categoryList.set(parent_categories.map(category => ({ ...category, is_selected: false })));
      this.cacheCategories(this.categoryList());
    });
  }
  searchCategory(): void {
    this.debounce(() => this.getCategories(), 1000);
  }
  selectCategory(_index: number, id: string): void {
    this.selected_category.update(kinds => (kinds.includes(id) ? kinds.filter(c => c !== id) : [...kinds, id]));
    this.saveDraft();
  }
  getactive(id: string): boolean {
    return this.selected_category().includes(id);
  }

  // The goods

  getSubCategories(): void {
    if (this.tab_name() === 'first_tab') {
      this.tab_name.set('second_tab');
      this.showSubLoader.set(true);
      this.dis_submit_btn.set(true);
    }
    const search = this.search_value1();
    this.load(this.organizations.getCategoryByParent(this.selected_category(), search), ({ sub_categories }) => {
      this.showSubLoader.set(false);
      const childs = sub_categories.flatMap(group => group.childs);
      this.cacheCategories(childs);
      if (!search) {
        this.idsInListOrder = childs.map(c => c._id);
        this.choose(this.selected_subcategory); // Drops goods whose kind is no longer chosen.
      }
      this.subCategoryList.set(this.withSelection(sub_categories));
    });
  }
  searchSubCategory(): void {
    this.debounce(() => this.getSubCategories(), 100);
  }
  /** The kind that a group of goods belongs to. */
  kindOf({ childs }: LineGroup): string | undefined {
    const [kind] = [childs[0]?.parent_category ?? []].flat();
    return translate(kind?.category_name);
  }
  selectSubCategory(i: number, j: number): void {
    const { _id, is_selected } = this.subCategoryList()[i].childs[j];
    const others = this.selected_subcategory.filter(id => id !== _id);
    this.choose(is_selected ? others : [...others, _id]);
    this.subCategoryList.update(groups => this.withSelection(groups));
  }
  private withSelection(groups: readonly LineGroup[]): LineGroup[] {
    const isChosen = ({ _id }: Category) => this.selected_subcategory.includes(_id);
    return groups.map(group => ({ childs: group.childs.map(c => ({ ...c, is_selected: isChosen(c) })) }));
  }
  private choose(ids: readonly string[]): void {
    const order = this.idsInListOrder.length ? this.idsInListOrder : this.subCategoryList().flatMap(group => group.childs.map(c => c._id));
    this.selected_subcategory = order.filter(id => ids.includes(id));
    this.dis_submit_btn.set(!this.selected_subcategory.length);
    this.saveDraft();
  }
  private saveDraft(): void {
    this.draft.save({ kinds: this.selected_category(), goods: this.selected_subcategory });
  }

  // Saving and leaving

  async updateCategory(): Promise<void> {
    const profile = storage.record('sn-org-profile');
    const { business_name = '', business_type, trader_type } = profile ?? {};
    const [business_categories, business_sub_categories] = [this.selected_category(), this.selected_subcategory];
    const change = { business_categories, business_sub_categories, business_name, business_type, trader_type };
    await this.saving.send(async () => {
      const answer = await this.saving.waiting.send(this.organizations.updateProfile(this.profile_id, change));
      if (answer === undefined) return;
      const records = (ids: string[]) => ids.flatMap(id => this.categoriesById.get(id) ?? []);
      if (profile)
        storage.setRecord('sn-org-profile', {
          ...profile,
          business_categories: records(business_categories),
          business_sub_categories: records(business_sub_categories),
        });
      this.draft.remove();
      this.dis_submit_btn.set(true);
      void this.util.presentToast(translate(answer?.message));
      if (this.pageAfterLines) this.auth.rememberReturnPage(this.pageAfterLines);
      // The saved lines are already stored on the phone, so a failed refresh needn't stop the user.
      await this.auth.checkProfileExistance().catch(() => this.nav.navigateRoot(`/${routingURL.HomePage}`, { replaceUrl: true }));
    });
  }

  skip(): void {
    this._aws.triggerTraderEvent(TraderEventType.Onboarding_action, { buttonName: 'Tap on Skip', sourcePage: 'Product Lines ' });
    void this.auth.getOrgProfile().catch(() => undefined);
    void this.nav.navigateRoot(`/${routingURL.HomePage}`, { replaceUrl: true });
  }
  goBack(): void {
    if (this.tab_name() === 'first_tab') return void this.nav.pop().then(isDone => isDone || this.skip());
    this.tab_name.set('first_tab');
    this.search_value1.set('');
    this.saving.failure.set('');
    this.getCategories();
  }

  private debounce(load: () => void, wait: number): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(load, wait);
  }
  private load<T>(request: Observable<T>, onLoad: (answer: T) => void): void {
    clearTimeout(this.timer);
    this.loading.stop();
    this.loadFailure.set(undefined);
    this.loading.latest = request.subscribe({ next: onLoad, error: (failure: unknown) => this.loadFailure.set(failure) });
  }
  private cacheCategories(categories: readonly Category[]): void {
    for (const category of categories) this.categoriesById.set(category._id, category);
  }
}
