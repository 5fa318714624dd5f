import { Component, computed, inject, input, type OnInit, signal } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { map, type Observable, switchMap } from 'rxjs';
import { Draft } from '@app/core/draft';
import { storage } from '@app/core/storage';
import { Uploads } from '@app/core/uploads';
import { nextTierLabel } from '@app/core/usage-limit';
import { PageExit } from '@app/core/page-exit';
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
import { BUYER, changeSides, isBuying, clearIfOwnBusiness, companyNameOf, SELLER } from './deal-sides';
import { FormPieceComponent } from './form-piece.component';
import { fillFromOrder } from './from-order';
import { ServiceDefaults } from './service-defaults';
import { SERVICE_FORMS, type ServiceForm, type Step } from './service-forms';
import { createStepGroup, createRequestBody, type StepGroup } from './service-request';

const TABS = ['first_tab', 'second_tab', 'third_tab'];

/**
 * The request form for a service, built from its entry in `SERVICE_FORMS`:
 * `overlays.modal('CustomisedEscrowFormPage', { service_id, service: 'customised_escrow' })`.
 */
@Component({
  selector: 'app-service-form',
  imports: [BaseModule, BecomeSilverComponent, FormModule, FormPieceComponent],
  templateUrl: './service-form.page.html',
})
export class ServiceFormPage extends TradeForm implements OnInit {
  readonly service_id = input('');
  /** The key of the service in `SERVICE_FORMS`. */
  readonly service = input('');
  /** The order that the service is for. Its data is filled in. */
  readonly order = input<OmsOrderDetail>();
  /** Initial values from the opening page, by the names of the fields. */
  readonly known = input<Record<string, unknown>>({});

  readonly definition = computed<ServiceForm>(() => SERVICE_FORMS[this.service()]);
  readonly form = new FormGroup<Record<string, StepGroup>>({});
  readonly exit = new PageExit();
  override readonly uploads = new Uploads(file => this.web.fileUpload(file));
  override readonly currentStep = signal(TABS[0]);
  readonly nextTier = nextTierLabel();
  private readonly orders = inject(OrdersService);
  readonly defaults = new ServiceDefaults();

  ngOnInit(): void {
    this.createForm();
  }
  private createForm(): void {
    const own = { profile: storage.record('sn-org-profile'), organization: storage.record('organization') };
    const { steps, page } = this.definition();
    steps.forEach((step, i) => this.form.setControl(TABS[i], createStepGroup(step, own)));
    const known = Object.fromEntries(Object.entries(this.known()).filter(([, value]) => value));
    const applyKnown = () => this.groups.forEach(group => group.patchValue(known));
    applyKnown();
    const order = this.order();
    if (order) fillFromOrder(this.groups, order);
    else if (own.profile?.trader_type === 'Importer') this.groups.filter(({ controls }) => controls['is_buying']).forEach(changeSides);
    // An order usually contains both businesses, which completes the first step.
    const first = TABS[order && this.groups[0].valid ? 1 : 0];
    const kept = this.restore(new Draft(page, order && String(order.orderId)));
    // Values that the user has just chosen replace those of an older draft. The form then starts from the beginning, so that the user
    // checks the rest.
    applyKnown();
    this.currentStep.set((!Object.keys(known).length && kept?.tabs) || first);
    for (const group of this.groups) {
      const { quantity, invoice_amount } = group.controls;
      if (quantity?.validator) this.defaults.getunitList(group);
      if (invoice_amount?.validator) this.defaults.getCurrencyApi(group);
    }
    this.preselectPorts();
  }
  restart(): void {
    this.discardDraft();
    this.createForm();
  }

  get heading(): string {
    return this.definition().title;
  }
  get name(): string {
    return this.definition().eventNames.page;
  }
  get groups(): StepGroup[] {
    return Object.values(this.form.controls);
  }
  get stepIndex(): number {
    return TABS.indexOf(this.currentStep());
  }
  get step(): Step {
    return this.definition().steps[this.stepIndex];
  }
  get group(): StepGroup {
    return this.groups[this.stepIndex];
  }
  get isLast(): boolean {
    return this.stepIndex === this.definition().steps.length - 1;
  }
  get stepNames(): string[] {
    return this.definition().steps.map(({ nameKey }) => translate(nameKey));
  }
  get isBuying(): boolean {
    return isBuying(this.groups[0]);
  }
  /** The name of the other business, as entered in the first step. */
  get partner(): string {
    const [{ controls }] = this.groups;
    const hasNoBuyer = controls['importer_optional']?.value === 'No';
    return hasNoBuyer ? '' : companyNameOf(controls[(this.isBuying ? SELLER : BUYER).name]?.value);
  }

  // From step to step

  next(): void {
    if (this.saving.isBusy()) return;
    const { next } = this.definition().eventNames;
    // The only step of a form is also its first one.
    if (next && (!this.isLast || !this.stepIndex)) this._aws.triggerTraderEvent(TraderEventType.In_form_next, { sourcePage: next });
    const wrong = this.validationError();
    if (wrong) return this.showValidationError(wrong, this.group);
    if (this.isLast) return void this.createService();
    this.tabswitch(this.stepIndex + 1);
  }
  /** Why the current step can't be completed yet. */
  private validationError(): string | undefined {
    const { group } = this;
    const { product_name, quantity } = group.controls;
    if (group.invalid) return 'Kindly fill all mandatory fields with *';
    if (clearIfOwnBusiness(group)) return 'Importer and Exporter organization name should not be same';
    if (product_name && !(product_name.value as unknown[]).length) return 'please select product name';
    if (quantity?.validator && isTooLarge(quantity.value as number)) return 'Quantity is too large ';
    return undefined;
  }
  tabswitch(step: number): void {
    this.currentStep.set(TABS[step]);
    this.submitted.set(false);
    this.saving.failure.set('');
    this.saveDraft();
    void this.page.querySelector('ion-content')?.scrollToTop();
    this.preselectPorts();
  }
  /** Preselects the default ports of both countries, and learns the countries of the ports. */
  private preselectPorts(): void {
    const ports = this.group.controls;
    if (!ports['port_of_destination']) return;
    const [{ controls: businesses }] = this.groups;
    const buyer = businesses['importer_optional'].value === 'Yes' ? businesses['importer_country'].value : '';
    this.defaults.preselectPort(this.group, 'port_of_loading', businesses['exporter_country'].value as Country);
    this.defaults.preselectPort(this.group, 'port_of_destination', buyer as Country);
  }

  // Sending

  async createService(): Promise<void> {
    if (!(await this.waitForUploads())) return;
    const request = createRequestBody(this.definition(), this.service_id(), this.groups, this.uploads.sent);
    const sent = await this.send(this.waiting.send(this.post({ ...request, order_id: this.order()?.orderId })));
    if (!sent?.answer) return;
    const { toast, eventNames } = this.definition();
    if (toast || sent.isFormClosed) void this.util.presentToast(translate(toast ?? 'Service Created Successfully'));
    this._aws.triggerTraderEvent(TraderEventType.Submit_service_request, { sourcePage: eventNames.form });
    if (sent.isFormClosed) return;
    await this.dismiss();
    this.servicerequest(sent.answer);
  }
  /** If a link has opened the form, the id of the service isn't known yet. */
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

  /** The button opens the next page itself, but the form has to close, or it would cover that page. */
  upgradeSilverBenefits(): void {
    void this.exit.leave();
  }
  async dismiss(): Promise<void> {
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, {
      sourcePage: this.definition().eventNames.page,
      userAction: 'Tap on Close',
    });
    await this.exit.leave();
  }
}
