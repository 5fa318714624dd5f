import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import type { Slide } from '@app/records/hosted';
import { Outside } from '@app/device/outside';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { SERVICE_FORMS } from '../service-form/service-forms';

/** The services that have a landing page before their request form. */
const LANDINGS: Record<string, RouteKey> = { freight_forwarding: 'FfLandingPage', business_verification: 'BusinessVerificationPage' };

/**
 * Maps each service to its page or form:
 *
 *   readonly navigation = new ServiceNavigation('Secured Services Page');
 *   <button (click)="navigation.navigationService(service.navigation, service._id)">
 */
export class ServiceNavigation {
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly gate = inject(UsageGate);
  private readonly outside = inject(Outside);
  private readonly _aws = inject(AwsEventService);

  /**
   * `page`: its name in analytics events. `handlers`: the page's own handlers for some services. `formEventPage`: the page's name in events
   * about request forms. A space at its end is intended.
   */
  constructor(
    private readonly page: string,
    private readonly handlers: Partial<Record<string, (id: string) => void>> = {},
    private readonly formEventPage = page,
  ) {}

  /** Opens the landing page of a service, or else its request form. */
  navigationService(key: string, id: string): void {
    const landing = LANDINGS[key];
    if (this.handlers[key]) this.handlers[key](id);
    else if (landing) void this.nav.navigateForward(`/${routingURL[landing]}`, { queryParams: { source_id: id } });
    else if (key in SERVICE_FORMS) this.openForm(key, id);
    if (landing) this._aws.triggerTraderEvent(TraderEventType.Service_type, { sourcePage: this.page });
    else this._aws.triggerTraderEvent(TraderEventType.Create_service_request, { sourcePage: this.formEventPage });
  }
  /** Opens the request form. False for guests, who are sent to the login instead. */
  openForm(service: string, service_id?: string, initialValues: Record<string, unknown> = {}): boolean {
    if (!this.gate.ensureSignedIn()) return false;
    void this.overlays.modal(SERVICE_FORMS[service].page, { service, service_id, known: initialValues });
    return true;
  }
  slideNavigation({ link_type, slide_url }: Pick<Slide, 'link_type' | 'slide_url'>): void {
    if (link_type === 'Internal') void this.nav.navigateForward(slide_url);
    else this.outside.open(slide_url);
  }
}
