import { Component, input, type OnInit } from '@angular/core';
import { Validators } from '@angular/forms';
import { map, type Observable, of, type Subscription, tap } from 'rxjs';
import type { CategorySelection } from '@app/common/category-subcategory-multi-model/category-subcategory-multi-model.page';
import { Draft } from '@app/core/draft';
import { fillIn } from '@app/core/fill-in';
import { LoadedRecord } from '@app/core/loaded-record';
import { aboveZero, notBlank } from '@app/core/not-blank';
import { orElse } from '@app/core/pending-request';
import { storage } from '@app/core/storage';
import { toUploaded, Uploads } from '@app/core/uploads';
import { PageExit } from '@app/core/page-exit';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { Category, Choice, Country, Unit } from '@app/records/lists';
import type { Collection, ItemCreateBody, ItemRecord } from '@app/records/market';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { currencyIdFinder } from '@app/services/rates.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { MAX_TEXT_LENGTH, TradeForm } from '../../requirements/trade-form';
import { BaseModule } from '@app/ui/base.module';
import { FormModule } from '@app/ui/form.module';

/** A product name that the platform knows. When a product is edited, only its name is set until the user picks another one. */
type ProductLine = Pick<ItemRecord, 'parent_category' | 'media'> & { _id?: string; category_name?: string };

const PAGE = 'Add Product Page';
const { maxLength, required } = Validators;

/** Adds a product to the business's own catalogue, or changes one: `overlays.modal('AddProductPage', { editId })`. */
@Component({
  selector: 'app-add-product',
  imports: [BaseModule, FormModule],
  templateUrl: './add-product.page.html',
  // Moves the link closer to the field that it belongs to.
  styles: '.new { margin: -16px 0 8px; padding-inline: 0 }',
})
export class AddProductPage extends TradeForm implements OnInit {
  readonly editId = input<string>();
  /** The initial visibility of a new product. */
  readonly status = input<'Active' | 'Inactive'>('Active');

  readonly name = 'Add Product Form Page';
  get heading(): string {
    return this.editId() ? 'edit-product' : 'add-a-product';
  }
  readonly exit = new PageExit({ fallbackKey: 'ProductsListTabPage' });
  override readonly uploads = new Uploads();

  private readonly currencyId = currencyIdFinder();
  private readonly ownCountry = storage.record('organization')?.organization_country;
  readonly form = this.fb.group({
    item_name: ['' as string | ProductLine, notBlank],
    product_category: [[] as Category[]],
    product_sub_category: [[] as Category[]],
    // The limit includes the markup of formatted text.
    product_description: ['', maxLength(MAX_TEXT_LENGTH)],
    product_price: [null as number | null, aboveZero],
    unit: [null as Unit | null],
    currency: [storage.record('defaultCurrency') ?? null],
    manufacturing_location: [this.ownCountry ? [this.ownCountry] : []],
    collection_id: [''],
    item_type: ['Goods', required],
    status: ['Active'],
  });
  readonly collections = new WholeList<Collection>(() => this.ownCollections());
  readonly collectionName = (collection: Collection): string => collection.collection_name;
  readonly audiences: Choice[] = [
    { _id: 'Active', category_name: 'shown-to-others' },
    { _id: 'Inactive', category_name: 'only-you' },
  ];

  readonly itemDetails = (): Observable<Partial<ItemRecord>> => {
    const editId = this.editId();
    return (editId ? this.requirements.getMyItemDetail(editId) : of({})).pipe(tap(item => this.fill(item)));
  };
  /** The product to edit. The form shows only once it has loaded, so that it can't overwrite any input. */
  readonly itemDetail = new LoadedRecord(this.itemDetails, { once: true });
  private nameSubscription?: Subscription;

  // Initial values

  ngOnInit(): void {
    this.form.controls.product_price.valueChanges.subscribe(() => this.onChangePrice());
    this.uploads.changed.subscribe(() => this.form.markAsDirty());
  }
  restart(): void {
    this.discardDraft();
    this.itemDetail.restart();
  }

  private fill(item: Partial<ItemRecord>): void {
    // Prefilling must not trigger `onSelectionTitle`, which would replace the category and the picture.
    this.nameSubscription?.unsubscribe();
    if (item._id) this.prefill(item);
    else this.form.patchValue({ status: this.status() });
    if (!this.restore(new Draft('AddProductPage', this.editId())) && !item._id) this.preselectCurrency();
    this.onChangePrice();
    this.nameSubscription = this.form.controls.item_name.valueChanges.subscribe(
      line => typeof line === 'object' && this.onSelectionTitle(line),
    );
  }
  /** Preselects the currency of the newest product. */
  private preselectCurrency(): void {
    const newest = this.requirements.getItemList(storage.record('organization')?._id ?? '', { search: '', skip: 0, limit: 1 });
    orElse(newest, undefined).subscribe(answer => fillIn(this.form, { currency: answer?.my_items?.[0]?.item_sales_info?.currency }));
  }
  private prefill(item: Partial<ItemRecord>): void {
    const { selling_price, unit, currency } = item.item_sales_info ?? {};
    const defaults = this.form.getRawValue();
    this.form.patchValue({
      item_type: item.item_type ?? 'Goods',
      item_name: { category_name: item.item_name },
      product_price: selling_price ?? null,
      unit: (selling_price && unit) || null,
      currency: currency ?? defaults.currency,
      product_description: item.item_long_description ?? '',
      product_category: item.item_category ?? [],
      product_sub_category: item.item_sub_category ?? [],
      manufacturing_location: item.manufacturing_location?.length ? item.manufacturing_location : defaults.manufacturing_location,
      collection_id: item.collection_id?._id ?? '',
      status: item.status ?? 'Active',
    });
    this.uploads.restore((item.media ?? []).flatMap(toUploaded));
  }

  // Name and category

  readonly itemList = (text: string): Observable<ProductLine[]> =>
    this.requirements.getRequirementItemList({ search: text.toLowerCase(), skip: 0, limit: 20 }).pipe(
      map(({ data }) =>
        data.map(({ _id, category_name, title, parent_category, media }) => ({
          _id,
          category_name: category_name ?? title,
          parent_category,
          media,
        })),
      ),
    );
  readonly titleOf = (line: ProductLine): string | undefined => line.category_name;

  /** Takes over the category and the picture of a known product. */
  onSelectionTitle({ parent_category, media }: ProductLine): void {
    const subCategory = parent_category?.[0];
    this.form.patchValue({
      product_category: [subCategory?.parent_category ?? []].flat(),
      product_sub_category: subCategory ? [subCategory] : [],
    });
    const picture = (media ?? []).slice(0, 1).flatMap(toUploaded);
    if (!picture.length) return;
    this.uploads.clear();
    this.uploads.restore(picture);
  }
  async selectCategory(): Promise<void> {
    const { product_category, product_sub_category } = this.form.controls;
    const chosen = await this.overlays.modal<CategorySelection>('CategorySubcategoryMultiModelPage', { isMultiSelect: false });
    if (!chosen) return;
    this.setPicked(product_category, chosen.category);
    this.setPicked(product_sub_category, chosen.sub_category);
  }
  get categoryName(): string {
    const { product_category, product_sub_category } = this.form.getRawValue();
    return [...product_category, ...product_sub_category].map(c => translate(c.category_name)).join(' · ');
  }

  // Price, origin and visibility

  /** A price needs a unit. */
  onChangePrice(): void {
    const { product_price, unit } = this.form.controls;
    unit.setValidators(product_price.value === null ? null : required);
    unit.updateValueAndValidity({ emitEvent: false });
  }
  async countrySingle(): Promise<void> {
    const country = await this.overlays.modal<Country>('CountrySinglePage');
    if (country) this.setPicked(this.form.controls.manufacturing_location, [country]);
  }
  changeStatus(audience: string): void {
    this.setPicked(this.form.controls.status, this.audiences.find(a => a.category_name === audience)!._id);
  }

  private ownCollections(): Observable<Collection[]> {
    const none = { _id: '', collection_name: translate('no-collection') };
    return this.requirements.getProductCollection(storage.record('organization')?._id ?? '').pipe(map(({ data }) => [none, ...data]));
  }
  async addnewCollection(): Promise<void> {
    const added = await this.overlays.dialog<Collection>('CollectionNameComponent');
    if (!added) return;
    this.collections.rows.update(rows => [...rows, added]);
    this.setPicked(this.form.controls.collection_id, added._id);
  }

  // Sending

  /** The key of the message about the first fault. */
  private get validationError(): string | undefined {
    const { product_category, product_sub_category } = this.form.getRawValue();
    if (this.form.controls.unit.invalid) return 'choose-a-unit';
    if (this.form.invalid) return 'Kindly fill all mandatory fields with *';
    if (!product_category.length) return 'Kindly select category';
    return product_sub_category.length ? undefined : 'Kindly select sub category';
  }
  /** Handles the main button. The form has only one step. */
  navigateToSecond(): void {
    this._aws.triggerTraderEvent('Add_products_next');
    this._aws.triggerTraderEvent(TraderEventType.In_form_next, { sourcePage: 'Add Product Form' });
    void this.itemFirstForm();
  }

  /** Checks the form, waits for its pictures, and sends it. */
  async itemFirstForm(): Promise<void> {
    if (this.saving.isBusy()) return;
    if (this.validationError) return this.showValidationError(this.validationError);
    if (await this.waitForUploads()) await this.createItems();
  }
  async createItems(): Promise<void> {
    const editId = this.editId();
    const body = this.requestBody;
    const saving = editId ? this.requirements.updateItems(editId, body) : this.requirements.createItems(body);
    const sent = await this.send(this.waiting.send(saving));
    if (!sent) return;
    if (!editId) this._aws.triggerTraderEvent(TraderEventType.Post_product_CTA, { sourcePage: PAGE });
    void this.util.presentToast(translate(editId ? 'Updated successfully' : 'Added successfully'));
    if (sent.isFormClosed) return;
    const { isModal } = this.exit;
    await this.exit.done();
    if (!isModal) void this.nav.navigateForward([`/${routingURL.ProductCollectionListPage}`, storage.record('organization')?._id ?? '']);
  }

  private get requestBody(): ItemCreateBody {
    const typed = this.form.getRawValue();
    const line = typeof typed.item_name === 'object' ? typed.item_name : undefined;
    const hasPrice = typed.product_price !== null;
    const ids = (list: readonly { _id: string }[]) => list.map(({ _id }) => _id);
    return {
      item_name: (line ? line.category_name : (typed.item_name as string).trim()) ?? '',
      product_line: line?._id,
      exists_in_product_line: !!line?.category_name,
      item_type: typed.item_type,
      status: typed.status,
      product_description: typed.product_description,
      product_category: ids(typed.product_category),
      product_sub_category: ids(typed.product_sub_category),
      media: this.uploads.sent.map(({ media_id, mediaURL }) => ({ media_id, mediaURL, type: 'display_picture' })),
      product_price: typed.product_price,
      unit: (hasPrice && typed.unit?._id) || null,
      currency: this.currencyId(typed.currency),
      collection_id: typed.collection_id || null,
      manufacturing_location: ids(typed.manufacturing_location.slice(0, 1)),
    };
  }

  async dismiss(): Promise<void> {
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: this.name, userAction: 'Tap on Close' });
    await this.exit.leave();
  }
}
