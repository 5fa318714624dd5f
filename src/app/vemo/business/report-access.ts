import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import type { ReportCredits } from '@app/records/network';
import { routingURL } from '@app/services/routing-navigation.modal';

/** The way to the report on another business, which costs a credit, or to more credits when none is left. */
export class ReportAccess {
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);

  /** `leave` closes what lies over the page before the user goes on. */
  async open({ remaining_views, is_report_available }: ReportCredits, organizationId: string, leave?: () => Promise<void>): Promise<void> {
    const mayRead = remaining_views !== 0 || is_report_available;
    const goesOn = await this.overlays.ask({
      title: translate('View Business Report'),
      text: `${translate('Credits Available')} ${remaining_views}`,
      yes: translate(mayRead ? 'View Report' : 'Buy Credits'),
      no: translate('cancel'),
    });
    if (!goesOn) return;
    await leave?.();
    await this.nav.navigateForward(mayRead ? [`/${routingURL.BusinessReportPage}`, organizationId] : `/${routingURL.SubscriptionPage}`);
  }
}
