import { Component, inject, input, type OnInit, signal, viewChild } from '@angular/core';
import { type AbstractControl, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { map, type Observable, of, tap } from 'rxjs';
import { PortsByMode } from '@app/common/ports-by-mode';
import { Draft } from '@app/core/draft';
import { EMAIL } from '@app/core/email';
import { entriesOf } from '@app/core/entries';
import { fillIn, fillInFirst } from '@app/core/fill-in';
import { LatestRequest } from '@app/core/latest-request';
import { LoadedRecord } from '@app/core/loaded-record';
import { aboveZero, notBlank } from '@app/core/not-blank';
import { orElse } from '@app/core/pending-request';
import { atMost } from '@app/core/plain-text';
import { storage } from '@app/core/storage';
import { toUploaded, Uploads } from '@app/core/uploads';
import { allowanceOf } from '@app/core/usage-limit';
import { PageExit } from '@app/core/page-exit';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { Category, Choice, Country, Port, Unit } from '@app/records/lists';
import type { ItemRecord, RequirementRecord } from '@app/records/market';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { UsageGate } from '@app/services/usage-gate.service';
import type { PhoneValue } from '@app/ui/phone-numbers';
import type { SelectionChange } from '@app/ui/select.component';
import { isTooLarge, MAX_TEXT_LENGTH, TradeForm } from '../trade-form';
import { copyOf, previewOf, requirementBody } from './requirement-body';
import { type KnownGoods, RequirementPickers } from './requirement-pickers';
import { BaseModule } from '@app/ui/base.module';
import { BecomeSilverComponent } from '@app/ui/become-silver.component';
import { FormModule } from '@app/ui/form.module';
import { MoneyComponent } from '@app/ui/money.component';
import { RequirementTermsComponent } from '../requirement-terms.component';
import { TileComponent } from '@app/ui/tile.component';

/** The start values of the form. */
export interface RequirementStart {
  /** The goods are given and can't be changed. */
  disableTitle?: boolean;
  /** The id of the requirement to copy. */
  copy_id?: string;
  req_type?: string;
  product?: ItemRecord;
}

type Step = 'first_tab' | 'second_tab' | 'third_tab';

const PAGE = 'Requirements Create Form Page';

const { required, min } = Validators;

/** Posts what a business wants to buy or sell, in three steps: the goods, the details, the shipping. */
@Component({
  selector: 'app-requirements-create',
  imports: [BaseModule, BecomeSilverComponent, FormModule, MoneyComponent, RequirementTermsComponent, TileComponent],
  templateUrl: './requirements-create.page.html',
})
export class RequirementsCreatePage extends TradeForm implements OnInit {
  readonly data = input<RequirementStart>();

  private readonly content = viewChild(IonContent);
  private readonly gate = inject(UsageGate);

  readonly name = 'Requirement Create Form Page';
  get heading(): string {
    return 'post-demand';
  }
  readonly exit = new PageExit({ fallbackKey: 'RequirementsListPage' });
  override readonly uploads = new Uploads();
  override readonly currentStep = signal<Step>('first_tab');

  readonly requirements_first_form = this.fb.group({
    requirement_type: ['Buy' as 'Buy' | 'Sell', required],
    title: ['' as string | KnownGoods, notBlank],
    category: [[] as Category[]],
    sub_category: [[] as Category[]],
    quantity: [null as number | null, [required, min(1)]],
    unit: [null as Unit | null, required],
    minimum_order_quantity: [null as number | null, required],
    tgt_price: [null as number | null, aboveZero],
    rate_unit_id: [null as Unit | null],
    source_of_supply: [[] as Country[]],
    order_type: ['', required],
  });
  readonly requirements_second_form = this.fb.group({
    description: ['', [required, atMost(MAX_TEXT_LENGTH)]],
    contact_number: [null as PhoneValue | null],
    contact_email: [
      storage.record('sn-org-profile')?.organization_id?.organization_email?.email ?? '',
      [required, Validators.pattern(EMAIL)],
    ],
  });
  readonly requirements_third_form = this.fb.group({
    mode_of_shipment: [''],
    destination_of_supply: [[] as Country[]],
    port_of_destination: [[] as Port[]],
    expected_delivery_date: [null as string | null, required],
    inco_term: ['', required],
    payment_terms: ['', [required, atMost(MAX_TEXT_LENGTH)]],
  });
  readonly form = this.fb.group({
    requirements_first_form: this.requirements_first_form,
    requirements_second_form: this.requirements_second_form,
    requirements_third_form: this.requirements_third_form,
  });

  readonly pickers = new RequirementPickers(this.form, () => this.modeName(this.requirements_third_form.value.mode_of_shipment));
  protected override readonly ports = new PortsByMode([this.requirements_third_form.controls.port_of_destination]);

  readonly types: Choice[] = ['Buy', 'Sell'].map(category_name => ({ _id: category_name, category_name }));
  readonly orderTypes = new WholeList(() =>
    this.web.getOrderType().pipe(tap(types => fillInFirst(this.requirements_first_form.controls.order_type, types))),
  );
  override readonly modeOfShipList = new WholeList(() =>
    this.web.getModeOfShipment().pipe(tap(modes => fillInFirst(this.requirements_third_form.controls.mode_of_shipment, modes))),
  );
  readonly currency = storage.record('defaultCurrency');
  readonly isTooLarge = isTooLarge;

  private readonly prefillRequest = new LatestRequest();
  /** The requirement to copy. The form shows only once it has loaded, so that it can't overwrite what the user types. */
  readonly requirementDetail = new LoadedRecord(() => this.getRequirementList(), { once: true });

  // Start values

  ngOnInit(): void {
    this.incotermList.restart();
    const { title, quantity, minimum_order_quantity, tgt_price } = this.requirements_first_form.controls;
    title.valueChanges.subscribe(goods => typeof goods === 'object' && this.pickers.applyCategories(goods));
    quantity.valueChanges.subscribe(() => this.onChangePrice());
    minimum_order_quantity.valueChanges.subscribe(() => this.onChangePrice());
    tgt_price.valueChanges.subscribe(price => this.onChangePriceSell(price));
    this.prefill();
  }

  private prefill(): void {
    const { copy_id, product, req_type, disableTitle } = this.data() ?? {};
    const { title, requirement_type, unit } = this.requirements_first_form.controls;
    const isSeller = ['Exporter', 'Supplier'].includes(storage.record('sn-org-profile')?.trader_type ?? '');
    const isOffer = req_type ? req_type === 'Sell' : isSeller;
    requirement_type.setValue(isOffer ? 'Sell' : 'Buy');
    this.changeType();
    if (product) {
      title.setValue({ _id: product._id, title: product.category_name ?? product.item_name, sub_category: product.sub_category });
      unit.setValue(product.item_sales_info?.unit ?? null);
    }
    const draft = new Draft<never>(PAGE, copy_id ?? product?._id ?? req_type ?? '');
    const kept = this.restore(draft);
    if (kept) {
      this.prefillRequest.stop();
      this.currentStep.set((kept.tabs as Step | undefined) ?? 'first_tab');
      this.requireBuyerFields();
    }
    if (disableTitle) title.disable({ emitEvent: false });
  }
  restart(): void {
    this.discardDraft();
    this.currentStep.set('first_tab');
    this.prefill();
    this.requirementDetail.restart();
    fillInFirst(this.requirements_first_form.controls.order_type, this.orderTypes.rows());
    fillInFirst(this.requirements_third_form.controls.mode_of_shipment, this.modeOfShipList.rows());
  }

  /** Fills in the route and the terms of the last requirement of the same kind, since they are mostly the same. */
  private fillInFromLast(): void {
    if (this.isRestored() || this.data()?.copy_id) return;
    const own = [storage.record('organization')?.organization_country].filter(country => !!country);
    const { isDemand } = this;
    fillIn(this.requirements_first_form, { source_of_supply: isDemand ? [] : own });
    fillIn(this.requirements_third_form, { destination_of_supply: isDemand ? own : [], port_of_destination: [] });
    const mine = this.requirements.getRequirement('mine', { search: '', skip: 0, limit: 10 });
    this.prefillRequest.latest = orElse(mine, undefined).subscribe(answer => {
      const last = entriesOf(answer?.data).find(({ requirement_type }) => (requirement_type === 'Buy') === isDemand);
      if (!last) return;
      const { requirements_first_form: goods, requirements_third_form: way } = copyOf(last, this.currency);
      const unit = this.data()?.product?.item_sales_info?.unit ?? goods.unit;
      fillIn(this.requirements_first_form, { unit, order_type: goods.order_type });
      fillIn(this.requirements_third_form, { ...way, expected_delivery_date: null });
    });
  }

  /** Loads the requirement to copy, and fills in its values. */
  private getRequirementList(): Observable<Partial<RequirementRecord>> {
    const copy_id = this.data()?.copy_id;
    if (!copy_id || this.isRestored()) return of({});
    return this.requirements.getRequirementDetail(copy_id).pipe(
      map(({ data }) => data),
      tap(data => this.copy(data)),
    );
  }
  private copy(from: RequirementRecord): void {
    this.form.patchValue(copyOf(from, this.currency));
    this.uploads.restore((from.media ?? []).flatMap(toUploaded));
  }

  // Required fields, which depend on the kind of requirement and on other fields

  get isDemand(): boolean {
    return this.requirements_first_form.getRawValue().requirement_type === 'Buy';
  }
  changeType(): void {
    this.ports.change(this.modeName(this.requirements_third_form.value.mode_of_shipment));
    this.requirements_third_form.patchValue({ expected_delivery_date: null, mode_of_shipment: '' });
    // A seller has one country of origin and a buyer one port. Several entries are cleared, so that the user chooses again.
    const { destination_of_supply, port_of_destination } = this.requirements_third_form.controls;
    const { source_of_supply } = this.requirements_first_form.controls;
    for (const places of this.isDemand ? [destination_of_supply, port_of_destination] : [source_of_supply])
      if (places.value.length > 1) (places as AbstractControl<unknown[]>).setValue([]);
    this.requireBuyerFields();
    this.fillInFromLast();
  }
  /** Sets which fields are required for buying. That stays when the user switches to selling afterwards. */
  private requireBuyerFields(): void {
    if (!this.isDemand) return;
    const { mode_of_shipment } = this.requirements_third_form.controls;
    const { minimum_order_quantity } = this.requirements_first_form.controls;
    mode_of_shipment.setValidators(required);
    minimum_order_quantity.clearValidators();
    for (const control of [mode_of_shipment, minimum_order_quantity]) control.updateValueAndValidity({ emitEvent: false });
  }
  isOptional(control: 'minimum_order_quantity' | 'mode_of_shipment'): boolean {
    const { minimum_order_quantity } = this.requirements_first_form.controls;
    const { mode_of_shipment } = this.requirements_third_form.controls;
    const field = control === 'mode_of_shipment' ? mode_of_shipment : minimum_order_quantity;
    return !field.hasValidator(required);
  }
  /** A quantity needs a unit. */
  onChangePrice(): void {
    const { quantity, minimum_order_quantity, unit } = this.requirements_first_form.controls;
    unit.setValidators(quantity.value || minimum_order_quantity.value ? required : null);
    unit.updateValueAndValidity({ emitEvent: false });
  }
  /** A price is for the unit of the quantity, until the user picks another one. */
  onChangePriceSell(price: number | null): void {
    const { unit, rate_unit_id } = this.requirements_first_form.controls;
    rate_unit_id.setValidators(price ? required : null);
    rate_unit_id.setValue(price ? (rate_unit_id.value ?? unit.value) : null);
  }

  override changeMode(change: SelectionChange): void {
    // A seller's ports don't depend on the mode of shipment.
    if (this.isDemand) super.changeMode(change);
  }

  get preview(): RequirementRecord {
    return previewOf(this.form.getRawValue(), this.currency, this.modeOfShipList.rows());
  }

  // Steps

  navigateToSecond(): void {
    this.reportNext();
    const form = this.requirements_first_form;
    const { category, sub_category, source_of_supply, quantity, minimum_order_quantity } = form.getRawValue();
    if (form.invalid) return this.showValidationError('Kindly fill all mandatory fields', form);
    if (!category.length) return this.showValidationError('Kindly select category', form);
    if (!sub_category.length) return this.showValidationError('Kindly select sub category', form);
    if (!source_of_supply.length) return this.showValidationError('Kindly select Country of origin', form);
    if (isTooLarge(quantity)) return this.showValidationError('Quantity is too large ', form);
    if (isTooLarge(minimum_order_quantity)) return this.showValidationError('Minimum Order Quantity is too large ', form);
    this.goTo('second_tab');
  }
  navigateToThird(): void {
    this.reportNext();
    const form = this.requirements_second_form;
    if (form.invalid) return this.showValidationError('Kindly fill all mandatory fields', form);
    this.goTo('third_tab');
  }
  stepBack(): void {
    this.goTo(this.currentStep() === 'third_tab' ? 'second_tab' : 'first_tab');
  }
  goTo(step: Step): void {
    this.currentStep.set(step);
    this.submitted.set(false);
    this.saving.failure.set('');
    this.saveDraft();
    void this.content()?.scrollToTop();
  }
  private reportNext(): void {
    this._aws.triggerTraderEvent(TraderEventType.In_form_next, { sourcePage: 'Requirements Create Form' });
  }

  /** Checks the last step and posts the requirement. */
  async rfqThirdForm(): Promise<void> {
    if (this.saving.isBusy()) return;
    const form = this.requirements_third_form;
    const { destination_of_supply, port_of_destination } = form.getRawValue();
    if (form.invalid) return this.showValidationError('Kindly fill all mandatory fields', form);
    if (this.isDemand && !destination_of_supply.length) return this.showValidationError('Kindly select destination country and port', form);
    if (this.isDemand && !port_of_destination.length) return this.showValidationError('Kindly select destination port', form);
    if (await this.waitForUploads()) await this.createRequirement();
    else this.goTo('second_tab');
  }

  async createRequirement(): Promise<void> {
    // Guests can fill in the form. Their input is restored once they have logged in.
    if (!this.gate.ensureSignedIn()) return;
    const body = requirementBody(this.form.getRawValue(), this.uploads.sent);
    const sent = await this.send(this.waiting.send(this.requirements.createRequirement(body)));
    if (!sent) return;
    const { _id, requirement_type } = sent.answer ?? {};
    this._aws.triggerTraderEvent(TraderEventType.Post_requirement_CTA);
    void this.util.presentToast(translate('Requirement Created Successfully'));
    if (sent.isFormClosed) return;
    await this.dismiss();
    this.rfqSuccessfully(_id, requirement_type);
  }
  private rfqSuccessfully(_id?: string, type?: string): void {
    void this.overlays.modal('RfqSuccesfullyPage', { _id, type });
  }

  async dismiss(): Promise<void> {
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: this.name, userAction: 'Tap on Close' });
    await this.exit.leave();
  }

  /** How many requirements the tier still allows. Undefined when the tier sets no limit. */
  get remainingCount(): number | undefined {
    return allowanceOf('create_rfq')?.remaining_count;
  }
  /** Closes the modal. The button opens the next page by itself, which would be hidden below the form otherwise. */
  upgradeSilverBenefits(): void {
    if (this.exit.isModal) void this.exit.leave();
  }
}
