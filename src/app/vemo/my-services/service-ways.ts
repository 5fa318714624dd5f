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

/** Two services tell about themselves before anything is asked for. */
const LANDINGS: Record<string, RouteKey> = { freight_forwarding: 'FfLandingPage', business_verification: 'BusinessVerificationPage' };

/**
 * The one rule that turns a service into the page that serves it, for a page's field:
 *
 *   readonly ways = new ServiceWays('Secured Services Page');
 *   <button (click)="ways.navigationService(service.navigation, service._id)">
 */
export class ServiceWays {
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly gate = inject(UsageGate);
  private readonly outside = inject(Outside);
  private readonly _aws = inject(AwsEventService);

  /**
   * `page`: its name in reports. `own`: what the page does itself for some services. `formsOf`: its name where a form is
   * asked for, under which two pages are counted with a blank at the end.
   */
  constructor(
    private readonly page: string,
    private readonly own: Partial<Record<string, (id: string) => void>> = {},
    private readonly formsOf = page,
  ) {}

  navigationService(key: string, id: string): void {
    const landing = LANDINGS[key];
    if (this.own[key]) this.own[key](id);
    else if (landing) void this.nav.navigateForward(`/${routingURL[landing]}`, { queryParams: { source_id: id } });
    else if (key in SERVICE_FORMS) this.openForm(key, id);
    if (landing) this._aws.triggerTraderEvent(TraderEventType.Service_type, { sourcePage: this.page });
    else this._aws.triggerTraderEvent(TraderEventType.Create_service_request, { sourcePage: this.formsOf });
  }
  /** `known`: what the form begins with. Only whoever has a business can ask for something. False for guests, who are led to the login. */
  openForm(service: string, service_id?: string, known: Record<string, unknown> = {}): boolean {
    if (!this.gate.isSignedIn()) return false;
    void this.overlays.modal(SERVICE_FORMS[service].page, { service, service_id, known });
    return true;
  }
  slideNavigation({ link_type, slide_url }: Pick<Slide, 'link_type' | 'slide_url'>): void {
    if (link_type === 'Internal') void this.nav.navigateForward(slide_url);
    else this.outside.open(slide_url);
  }
}
