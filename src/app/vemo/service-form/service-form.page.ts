import { Component, computed, inject, input, type OnInit, signal } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { map, type Observable, switchMap } from 'rxjs';
import { Draft } from '@app/core/draft';
import { storage } from '@app/core/storage';
import { Uploads } from '@app/core/uploads';
import { becomeNextTier } from '@app/core/usage-limit';
import { WayOut } from '@app/core/way-out';
import { translate } from '@app/core/words';
import type { Country } from '@app/records/lists';
import type { OmsOrderDetail } from '@app/records/orders';
import type { ServiceRequestBody, ServiceRequestRecord } from '@app/records/services';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { BaseModule } from '@app/ui/base.module';
import { BecomeSilverComponent } from '@app/ui/become-silver.component';
import { FormModule } from '@app/ui/form.module';
import { isTooLarge, TradeForm } from '../requirements/trade-form';
import { BUYER, changeSides, isBuying, isOwnBusiness, nameOf, SELLER } from './deal-sides';
import { FormPieceComponent } from './form-piece.component';
import { fillFromOrder } from './from-order';
import { ServiceDefaults } from './service-defaults';
import { SERVICE_FORMS, type ServiceForm, type Step } from './service-forms';
import { groupOf, requestOf, type StepGroup } from './service-request';

const TABS = ['first_tab', 'second_tab', 'third_tab'];

/**
 * Asks for a service, as its entry in `SERVICE_FORMS` says:
 * `overlays.modal('CustomisedEscrowFormPage', { service_id, service: 'customised_escrow' })`.
 */
@Component({
  selector: 'app-service-form',
  imports: [BaseModule, BecomeSilverComponent, FormModule, FormPieceComponent],
  templateUrl: './service-form.page.html',
})
export class ServiceFormPage extends TradeForm implements OnInit {
  readonly service_id = input('');
  /** The kind of service. */
  readonly service = input('');
  /** The order that it is for: what that says needn't be typed again. */
  readonly order = input<OmsOrderDetail>();
  /** What was said before it opened, by the names of its fields. */
  readonly known = input<Record<string, unknown>>({});

  readonly table = computed<ServiceForm>(() => SERVICE_FORMS[this.service()]);
  readonly form = new FormGroup<Record<string, StepGroup>>({});
  readonly way = new WayOut();
  override readonly uploads = new Uploads(file => this.web.fileUpload(file));
  override readonly tabs = signal(TABS[0]);
  readonly nextTier = becomeNextTier();
  private readonly orders = inject(OrdersService);
  readonly defaults = new ServiceDefaults();

  ngOnInit(): void {
    this.begin();
  }
  private begin(): void {
    const own = { profile: storage.record('sn-org-profile'), organization: storage.record('organization') };
    const { steps, page } = this.table();
    steps.forEach((step, i) => this.form.setControl(TABS[i], groupOf(step, own)));
    const known = Object.fromEntries(Object.entries(this.known()).filter(([, value]) => value));
    const takeKnown = () => this.groups.forEach(group => group.patchValue(known));
    takeKnown();
    const order = this.order();
    if (order) fillFromOrder(this.groups, order);
    else if (own.profile?.trader_type === 'Importer') this.groups.filter(({ controls }) => controls['is_buying']).forEach(changeSides);
    // An order mostly knows both businesses.
    const first = TABS[order && this.groups[0].valid ? 1 : 0];
    const kept = this.restore(new Draft(page, order && String(order.orderId)));
    // What was just chosen counts, not what an older draft says of it, and its user reads the rest once more.
    takeKnown();
    this.tabs.set((!Object.keys(known).length && kept?.tabs) || first);
    for (const group of this.groups) {
      const { quantity, invoice_amount } = group.controls;
      if (quantity?.validator) this.defaults.getunitList(group);
      if (invoice_amount?.validator) this.defaults.getCurrencyApi(group);
    }
    this.findPorts();
  }
  restart(): void {
    this.forget();
    this.begin();
  }

  get heading(): string {
    return this.table().title;
  }
  get name(): string {
    return this.table().report.page;
  }
  get groups(): StepGroup[] {
    return Object.values(this.form.controls);
  }
  get now(): number {
    return TABS.indexOf(this.tabs());
  }
  get step(): Step {
    return this.table().steps[this.now];
  }
  get group(): StepGroup {
    return this.groups[this.now];
  }
  get isLast(): boolean {
    return this.now === this.table().steps.length - 1;
  }
  get stops(): string[] {
    return this.table().steps.map(({ stop }) => translate(stop));
  }
  /** Whoever asks buys the goods. */
  get isBuying(): boolean {
    return isBuying(this.groups[0]);
  }
  /** With whom the deal is, as a step before said. */
  get partner(): string {
    const [{ controls }] = this.groups;
    const isOpen = controls['importer_optional']?.value === 'No';
    return isOpen ? '' : nameOf(controls[(this.isBuying ? SELLER : BUYER).name]?.value);
  }

  // From step to step

  next(): void {
    if (this.saving.isBusy()) return;
    const { next } = this.table().report;
    if (next && !this.isLast) this._aws.triggerTraderEvent(TraderEventType.In_form_next, { sourcePage: next });
    const wrong = this.fault();
    if (wrong) return this.refuse(wrong, this.group);
    if (this.isLast) return void this.createService();
    this.tabswitch(this.now + 1);
  }
  /** What keeps the step from being passed. */
  private fault(): string | undefined {
    const { group } = this;
    const { product_name, quantity } = group.controls;
    if (group.invalid) return 'Kindly fill all mandatory fields with *';
    if (isOwnBusiness(group)) return 'Importer and Exporter organization name should not be same';
    if (product_name && !(product_name.value as unknown[]).length) return 'please select product name';
    if (quantity?.validator && isTooLarge(quantity.value as number)) return 'Quantity is too large ';
    return undefined;
  }
  tabswitch(step: number): void {
    this.tabs.set(TABS[step]);
    this.submitted.set(false);
    this.saving.failure.set('');
    this.keep();
    void this.page.querySelector('ion-content')?.scrollToTop();
    this.findPorts();
  }
  /** The usual ones of both countries, and in which country each lies. */
  private findPorts(): void {
    const ports = this.group.controls;
    if (!ports['port_of_destination']) return;
    const [{ controls: businesses }] = this.groups;
    const buyer = businesses['importer_optional'].value === 'Yes' ? businesses['importer_country'].value : '';
    this.defaults.getPorts(this.group, 'port_of_loading', businesses['exporter_country'].value as Country);
    this.defaults.getPorts(this.group, 'port_of_destination', buyer as Country);
  }

  // Sending

  async createService(): Promise<void> {
    if (!(await this.filesAreThere())) return;
    const request = requestOf(this.table(), this.service_id(), this.groups, this.uploads.sent);
    const sent = await this.send(this.waiting.answer(this.post({ ...request, order_id: this.order()?.orderId })));
    if (!sent?.answer) return;
    const { toast, report } = this.table();
    if (toast || sent.isGone) void this.util.presentToast(translate(toast ?? 'Service Created Successfully'));
    this._aws.triggerTraderEvent(TraderEventType.Submit_service_request, { sourcePage: report.form });
    if (sent.isGone) return;
    await this.dismiss();
    this.servicerequest(sent.answer);
  }
  /** A link can open the form before anybody knows the id of its service. */
  private post(body: ServiceRequestBody): Observable<ServiceRequestRecord> {
    if (body.source_id) return this.orders.createServiceRequest(body);
    return this.orders.getservicesList('service-request').pipe(
      map(services => services.find(({ navigation }) => navigation === this.service())?._id ?? ''),
      switchMap(source_id => this.orders.createServiceRequest({ ...body, source_id })),
    );
  }
  private servicerequest({ _id: service_id, source_id: { navigation, name } }: ServiceRequestRecord): void {
    void this.overlays.modal('ServiceSuccessfullyPage', { navigation, service_id, name });
  }

  /** The button leads on by itself, but not from below this form. */
  upgradeSilverBenefits(): void {
    void this.way.out();
  }
  async dismiss(): Promise<void> {
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: this.table().report.page, userAction: 'Tap on Close' });
    await this.way.out();
  }
}
