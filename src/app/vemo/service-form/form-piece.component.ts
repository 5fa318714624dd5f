import { Component, computed, inject, input } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { of } from 'rxjs';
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
import { isTooLarge, MAX_TEXT_LENGTH } from '../requirements/trade-form';
import { containerValues } from './container-choice';
import { containersText } from './request-facts';
import { incotermCode, NONE } from './choices';
import { ImporterBlockComponent } from './importer-block.component';
import { BUYER, changeSides } from './deal-sides';
import { BUYERS_LABELS, LABELS } from './labels';
import { OwnBlockComponent } from './own-block.component';
import { isOtherEnd } from './service-defaults';
import type { Piece } from './service-forms';
import type { StepGroup } from './service-request';

/** The result of the container picker. */
export interface ContainerSelection {
  type: string;
  count: string;
}

/** One piece of a request form: a field with its picker, or a block of several fields. */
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
  /** The form's name in analytics events. */
  readonly form = input.required<string>();
  readonly uploads = input.required<Uploads>();
  /** The country codes of ports by their ids, as far as known. */
  readonly portCountries = input<ReadonlyMap<string, string>>();
  /** Whether the piece is the only one in its step. */
  readonly isAlone = input(false);
  /** Whether the requesting business buys the goods. */
  readonly isBuying = input(false);

  readonly minDate = new Date();
  readonly limit = MAX_TEXT_LENGTH;
  readonly buyer = BUYER;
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
    // The user's business is the buyer, so the form needn't ask whether there is one.
    const piece = this.piece();
    if (this.isBuying() && piece.name === 'importer_optional') return false;
    return !piece.condition || this.group().controls[piece.condition].value === 'Yes';
  }
  control(name = this.piece().name): AbstractControl<unknown> {
    return this.group().controls[name];
  }
  value<T>(name = this.piece().name): T | undefined {
    return (this.control(name).value as T | '' | null) || undefined;
  }
  /** The error message of a field whose value is picked from a list. */
  error(name = this.piece().name): string | null {
    const control = this.control(name);
    return control.touched && control.invalid ? translate('Fill this in') : null;
  }
  get isQuantityTooLarge(): boolean {
    const { touched, value } = this.control('quantity');
    return touched && isTooLarge(value as number | null);
  }
  setValues(values: Record<string, unknown>): void {
    const group = this.group();
    group.markAsDirty();
    group.patchValue(values);
  }
  changeSides(): void {
    const group = this.group();
    group.markAsDirty();
    changeSides(group);
  }

  // Goods and amounts

  get goods(): Category | undefined {
    return this.value<Category[]>()?.[0];
  }
  async productList(): Promise<void> {
    const product = await this.overlays.modal<Category>('FfProductListModalPage');
    if (product) this.setValues({ product_name: [product] });
  }
  async chooseUnit(): Promise<void> {
    const unit = await this.overlays.modal<Unit>('UnitListPage');
    if (unit) this.setValues({ unit: unit.unit_code });
  }
  async chooseCurrency(): Promise<void> {
    const currency = await this.overlays.modal<Currency>('CurrencyPage');
    if (currency) this.setValues({ currency: currency.currency_code });
  }
  get containers(): string {
    return containersText(this.value() ?? '');
  }
  async containerDetail(): Promise<void> {
    const chosen = await this.overlays.modal<ContainerSelection>('ConatinerDetailsModalPage');
    if (chosen) this.setValues(containerValues(chosen.type, chosen.count));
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
  /** Preselects the country code of the business's phone number. */
  get businessCountry(): string | undefined {
    return this.value<Country>('business_country')?.country_code;
  }

  laneEnd(name: 'port_of_loading' | 'port_of_destination'): LaneEnd {
    const port = this.value<Port>(name);
    return { label: translate(LABELS[name]), name: port?.name, country: this.portCountries()?.get(port?._id ?? '') };
  }
  async getSourcePort(name: string): Promise<void> {
    const port = await this.overlays.modal<Port>('PortListPage', { heading: LABELS[name] });
    if (isOtherEnd(this.group(), name, port)) return void this.util.presentToast(translate('Select different Port'));
    if (port) this.setValues({ [name]: port });
  }
  async countrySingle(): Promise<void> {
    const country = await this.overlays.modal<Country>('CountrySinglePage');
    // For a place, closing the list without a choice clears the country.
    const piece = this.piece();
    if (piece.type === 'place') this.setValues({ country: country ?? null, state: null, city: null });
    else if (country) this.setValues({ [piece.name]: country });
  }
  async stateSingle(): Promise<void> {
    const countryId = this.value<Country>('country')?._id;
    if (!countryId) return void this.util.presentToast(translate('Please Select Country First'));
    this.setValues({ state: (await this.overlays.modal<State>('StateListPage', { countryId })) ?? null, city: null });
  }
  async citySingle(): Promise<void> {
    const [countryId, stateId] = [this.value<Country>('country')?._id, this.value<State>('state')?._id];
    if (!stateId) return void this.util.presentToast(translate('Please Select State'));
    this.setValues({ city: (await this.overlays.modal<City>('CityListPage', { countryId, stateId })) ?? null });
  }

  // Choices

  /** Explains the chosen Incoterm from the user's side of the deal. */
  get incotermHint(): string | null {
    if (this.piece().name !== 'incoterms') return null;
    const code = incotermCode(this.value<string>() ?? '');
    const [from, to] = ['port_of_loading', 'port_of_destination'].map(name => this.value<Port>(name)?.name);
    return code && from && to ? translate(`incoterm-hint-${code}${this.isBuying() ? '-buying' : ''}`, { from, to }) : null;
  }
  isTicked(option: string): boolean {
    return (this.value<string[]>() ?? []).includes(option);
  }
  tick(option: string): void {
    const ticked = this.value<string[]>() ?? [];
    let changed: string[];
    if (ticked.includes(option)) changed = ticked.filter(other => other !== option);
    // "None of the above" can't be combined with other options.
    else if (option === NONE) changed = [NONE];
    else changed = [...ticked.filter(other => other !== NONE), option];
    this.setValues({ [this.piece().name]: changed });
  }

  // Documents

  proofUpload(): void {
    this._aws.triggerTraderEvent(TraderEventType.Proof_upload, { sourcePage: this.form() });
  }
}
