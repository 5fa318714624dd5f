import { Component, computed, ElementRef, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map, timeout } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { REQUEST_TIMEOUT } from '@app/core/pending-request';
import { translate } from '@app/core/words';
import type { LinkType, TitledText } from '@app/records/hosted';
import type { Category, Choice, Port } from '@app/records/lists';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { showFirstError } from '@app/ui/first-error';
import type { LaneEnd } from '@app/ui/lane.component';
import { containerValues } from '../../service-form/container-choice';
import { FreightDesk } from '../ff-list/freight-desk';
import { ServiceLanding } from '../service-landing';
import { ServiceNavigation } from '../service-navigation';
import { BaseModule } from '@app/ui/base.module';
import { LaneFieldComponent } from '@app/ui/lane-field.component';
import { PickFieldComponent } from '@app/ui/pick-field.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { ServiceRowsComponent } from '../service-rows.component';

const EVENT_DETAILS = { sourcePage: 'FF Landing Page' };
type Tab = 'checkPrice' | 'requestQuotes';

/** A popular price with its link. */
interface PriceSlide {
  title: string;
  text: string;
  link_type: LinkType;
  slide_url: string;
}

/** The landing page for freight forwarding: check the price of a container on a lane, or request quotes from forwarders. */
@Component({
  selector: 'app-ff-landing',
  imports: [BaseModule, LaneFieldComponent, PickFieldComponent, RefreshComponent, ServiceRowsComponent],
  templateUrl: './ff-landing.page.html',
  styleUrl: './ff-landing.page.scss',
})
export class FfLandingPage extends ServiceLanding {
  protected readonly landing = {
    navigation: 'freight_forwarding',
    ...EVENT_DETAILS,
    terms: 'FFLandingPage' as const,
  };
  private readonly nav = inject(NavController);
  private readonly util = inject(UtilService);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  readonly navigation = new ServiceNavigation(
    EVENT_DETAILS.sourcePage,
    // This is the landing page for freight, so there is nothing to open.
    { freight_forwarding: () => undefined },
    `${EVENT_DETAILS.sourcePage} `,
  );
  readonly desk = new FreightDesk();
  readonly fallbackPage = routingURL.SecuredServicesPage;
  readonly tabs: readonly Tab[] = ['checkPrice', 'requestQuotes'];

  readonly type = signal<Tab>('checkPrice');
  readonly sourcePort = signal<Port | undefined>(undefined);
  readonly destinationPort = signal<Port | undefined>(undefined);
  readonly selectedProduct = signal<Category | undefined>(undefined);
  readonly selectedContainer = signal<Choice | undefined>(undefined);
  /** Missing fields are marked only after the user has tried to see prices. */
  readonly hasTriedSearch = signal(false);
  /** Optional: the page works without the offer, and the timeout keeps the content below from waiting long. */
  readonly offer = new LoadedRecord(() =>
    this.voriz.vorizZoltraService<{ business_services: TitledText[]; slides: PriceSlide[] }>({ type: 'freight_forwarding_offer' }).pipe(
      map(({ value }) => value),
      timeout(REQUEST_TIMEOUT / 3),
    ),
  );
  readonly parts = [this.offer];
  readonly freightForwardingOffer = computed(() => this.offer.value()?.business_services ?? []);
  readonly slides = computed(() => this.offer.value()?.slides ?? []);

  constructor() {
    super();
    this.desk.load();
  }

  FFTabChange(type: Tab): void {
    this.type.set(type);
    this._aws.triggerTraderEvent(TraderEventType.FF_enquiry_type, EVENT_DETAILS);
  }

  // The lane

  laneEnd(port: Port | undefined, label: string): LaneEnd {
    return { label: translate(label), name: port?.name };
  }
  async sourcePortList(): Promise<void> {
    const port = await this.pickPort('POL');
    if (!port) return;
    if (port._id === this.destinationPort()?._id) return void this.util.presentToast(translate('Select diffrent Port'));
    this.sourcePort.set(port);
    this.reportInput();
  }
  async destinationPortList(): Promise<void> {
    const port = await this.pickPort('POD');
    if (!port) return;
    if (port._id === this.sourcePort()?._id) return void this.util.presentToast(translate('Select different Port'));
    this.destinationPort.set(port);
    this.reportInput();
  }
  private async pickPort(tag: 'POL' | 'POD'): Promise<Port | undefined> {
    if (!this.gate.ensureSignedIn()) return undefined;
    return this.overlays.modal<Port>('PortListPage', { heading: tag === 'POL' ? 'Port Of Loading' : 'Port Of Destination' });
  }
  async productList(): Promise<void> {
    const product = await this.overlays.modal<Category>('FfProductListModalPage');
    if (!product) return;
    this.selectedProduct.set(product);
    this.reportInput();
  }
  async containerDetail(): Promise<void> {
    if (!this.gate.ensureSignedIn()) return;
    const container = await this.overlays.modal<Choice>('SelectContainerListPage');
    if (!container) return;
    this.selectedContainer.set(container);
    this.reportInput();
  }
  private reportInput(): void {
    this._aws.triggerTraderEvent(TraderEventType.FF_price_inputs, EVENT_DETAILS);
  }

  // Navigation

  frieghtListPage(): void {
    if (!this.gate.ensureSignedIn()) return;
    const [from, to, container] = [this.sourcePort(), this.destinationPort(), this.selectedContainer()];
    const refuse = (text: string) => {
      this.hasTriedSearch.set(true);
      showFirstError(this.page);
      void this.util.presentToast(translate(text));
    };
    if (!container) return refuse('Kindly fill all mandatory fields');
    if (!from) return refuse('select source port');
    if (!to) return refuse('select destination port');
    this._aws.triggerTraderEvent(TraderEventType.FF_check_price, EVENT_DETAILS);
    void this.nav.navigateForward(`/${routingURL.FfListPage}`, {
      queryParams: {
        fromPort: from._id,
        fromPortName: from.name,
        toPort: to._id,
        toPortName: to.name,
        container: container._id,
        containerName: container.category_name,
      },
      state: this.initialValues,
    });
  }
  /** What the request for quotes takes over. */
  private get initialValues(): Record<string, unknown> {
    const [goods, container] = [this.selectedProduct(), this.selectedContainer()];
    return {
      port_of_loading: this.sourcePort(),
      port_of_destination: this.destinationPort(),
      product_name: goods && [goods],
      ...(container && containerValues(container.category_name)),
    };
  }
  frieghtForwarding(): void {
    if (!this.navigation.openForm('freight_forwarding', this.source_id, this.initialValues)) return;
    this._aws.triggerTraderEvent(TraderEventType.Create_service_request, EVENT_DETAILS);
  }
  frieghtPriceNavigation(slide: PriceSlide): void {
    this.navigation.slideNavigation(slide);
    this._aws.triggerTraderEvent(TraderEventType.Home_page_banner, { buttonName: 'Tap On Freight Prices' });
  }
  eventPriceAction(): void {
    this._aws.triggerTraderEvent(TraderEventType.FF_price_actions, EVENT_DETAILS);
    this.desk.whatsapp();
  }
}
