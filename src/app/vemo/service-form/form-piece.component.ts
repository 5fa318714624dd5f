import { Component, computed, inject, input } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { of } from 'rxjs';
import { countryName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import type { Uploads } from '@app/core/uploads';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { Category, Choice, City, Country, Currency, Port, State, Unit } from '@app/records/lists';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { UtilService } from '@app/services/util.service';
import { CountryFieldComponent } from '@app/ui/country-field.component';
import { FormModule } from '@app/ui/form.module';
import type { LaneEnd } from '@app/ui/lane.component';
import { LaneFieldComponent } from '@app/ui/lane-field.component';
import { TileComponent } from '@app/ui/tile.component';
import { isTooLarge, LONGEST } from '../requirements/trade-form';
import { containersText } from './asked-for';
import { incotermCode, NONE } from './choices';
import { ImporterBlockComponent } from './importer-block.component';
import { BUYER, changeSides } from './deal-sides';
import { BUYERS_LABELS, LABELS } from './labels';
import { OwnBlockComponent } from './own-block.component';
import { isOtherEnd } from './service-defaults';
import type { Piece } from './service-forms';
import type { StepGroup } from './service-request';

/** What the container sheet hands back. */
export interface ContainerSelection {
  type: string;
  count: string;
}

/** One place of a request form: a field with its picker, or a block of several. */
@Component({
  selector: 'app-form-piece',
  imports: [
    CountryFieldComponent,
    FormModule,
    ImporterBlockComponent,
    LaneFieldComponent,
    NotTranslatePipe,
    OwnBlockComponent,
    TileComponent,
  ],
  templateUrl: './form-piece.component.html',
  styleUrl: './form-piece.component.scss',
})
export class FormPieceComponent {
  readonly piece = input.required<Piece>();
  readonly group = input.required<StepGroup>();
  /** The name of its form in reports. */
  readonly form = input.required<string>();
  readonly uploads = input.required<Uploads>();
  /** The countries of ports, as far as they are known. */
  readonly flags = input<ReadonlyMap<string, string>>();
  /** It is all that the step shows. */
  readonly isAlone = input(false);
  /** Whoever asks buys the goods. */
  readonly isBuying = input(false);

  readonly minDate = new Date();
  readonly limit = LONGEST;
  readonly buyer = BUYER;
  readonly countryName = countryName;
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);

  readonly options = computed(() => (this.piece().options ?? []).map((name): Choice => ({ _id: name, category_name: name })));
  readonly list = new WholeList<Choice>(() => of(this.options()));

  get label(): string {
    const { name } = this.piece();
    return translate((this.isBuying() && BUYERS_LABELS[name]) || LABELS[name]);
  }
  get isShown(): boolean {
    // Who buys is known then.
    const piece = this.piece();
    if (this.isBuying() && piece.name === 'importer_optional') return false;
    return !piece.while || this.group().controls[piece.while].value === 'Yes';
  }
  control(name = this.piece().name): AbstractControl<unknown> {
    return this.group().controls[name];
  }
  value<T>(name = this.piece().name): T | undefined {
    return (this.control(name).value as T | '' | null) || undefined;
  }
  /** What a field says that is filled by choosing. */
  error(name = this.piece().name): string | null {
    const control = this.control(name);
    return control.touched && control.invalid ? translate('Fill this in') : null;
  }
  get isQuantityTooLarge(): boolean {
    const { touched, value } = this.control('quantity');
    return touched && isTooLarge(value as number | null);
  }
  take(values: Record<string, unknown>): void {
    const group = this.group();
    group.markAsDirty();
    group.patchValue(values);
  }
  changeSides(): void {
    const group = this.group();
    group.markAsDirty();
    changeSides(group);
  }

  // Goods and what they come to

  get goods(): Category | undefined {
    return this.value<Category[]>()?.[0];
  }
  async productList(): Promise<void> {
    const product = await this.overlays.modal<Category>('FfProductListModalPage');
    if (product) this.take({ product_name: [product] });
  }
  async chooseUnit(): Promise<void> {
    const unit = await this.overlays.modal<Unit>('UnitListPage');
    if (unit) this.take({ unit: unit.unit_code });
  }
  async chooseCurrency(): Promise<void> {
    const currency = await this.overlays.modal<Currency>('CurrencyPage');
    if (currency) this.take({ currency: currency.currency_code });
  }
  get containers(): string {
    return containersText(this.value() ?? '');
  }
  async containerDetail(): Promise<void> {
    const chosen = await this.overlays.modal<ContainerSelection>('ConatinerDetailsModalPage');
    if (!chosen) return;
    const { type, count } = chosen;
    this.take({ display_containers: `${count} * ${type}`, type_of_containers: type, number_of_containers: count });
  }

  // Ports and places

  get port(): Port | undefined {
    return this.value();
  }
  get state(): State | undefined {
    return this.value('state');
  }
  get city(): City | undefined {
    return this.value('city');
  }
  /** The phone of a business most likely has the code of its country. */
  get businessCountry(): string | undefined {
    return this.value<Country>('business_country')?.country_code;
  }

  end(name: 'port_of_loading' | 'port_of_destination'): LaneEnd {
    const port = this.value<Port>(name);
    return { label: translate(LABELS[name]), name: port?.name, country: this.flags()?.get(port?._id ?? '') };
  }
  async getSourcePort(name: string): Promise<void> {
    const port = await this.overlays.modal<Port>('PortListPage', { heading: LABELS[name] });
    if (isOtherEnd(this.group(), name, port)) return void this.util.presentToast(translate('Select different Port'));
    if (port) this.take({ [name]: port });
  }
  async countrySingle(): Promise<void> {
    const country = await this.overlays.modal<Country>('CountrySinglePage');
    // Whoever leaves the list of a place without a choice has none.
    const piece = this.piece();
    if (piece.look === 'place') this.take({ country: country ?? null, state: null, city: null });
    else if (country) this.take({ [piece.name]: country });
  }
  async stateSingle(): Promise<void> {
    const countryId = this.value<Country>('country')?._id;
    if (!countryId) return void this.util.presentToast(translate('Please Select Country First'));
    this.take({ state: (await this.overlays.modal<State>('StateListPage', { countryId })) ?? null, city: null });
  }
  async citySingle(): Promise<void> {
    const [countryId, stateId] = [this.value<Country>('country')?._id, this.value<State>('state')?._id];
    if (!stateId) return void this.util.presentToast(translate('Please Select State'));
    this.take({ city: (await this.overlays.modal<City>('CityListPage', { countryId, stateId })) ?? null });
  }

  // Choices

  /** What the term means for whoever asks. */
  get incotermHint(): string | null {
    if (this.piece().name !== 'incoterms') return null;
    const code = incotermCode(this.value<string>() ?? '');
    const [from, to] = ['port_of_loading', 'port_of_destination'].map(name => this.value<Port>(name)?.name);
    return code && from && to ? translate(`incoterm-hint-${code}${this.isBuying() ? '-buying' : ''}`, { from, to }) : null;
  }
  isTicked(option: string): boolean {
    return (this.value<string[]>() ?? []).includes(option);
  }
  /** "None of the above" goes with nothing else. */
  tick(option: string): void {
    const ticked = this.value<string[]>() ?? [];
    const others = ticked.filter(other => other !== option && (other === NONE) === (option === NONE));
    this.take({ [this.piece().name]: ticked.includes(option) ? others : [...others, option] });
  }

  // Documents

  proofUpload(): void {
    this._aws.triggerTraderEvent(TraderEventType.Proof_upload, { sourcePage: this.form() });
  }
}
