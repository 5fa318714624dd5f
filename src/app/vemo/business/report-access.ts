import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
import { rememberView } from '@app/core/remember-page';
import { translate } from '@app/core/words';
import type { ReportCredits } from '@app/records/network';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';

/** The way to the report on another business, which costs a credit, or to more credits when none is left. */
export class ReportAccess {
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);

  /** `known`: the credits, where they have come; `leave` closes what lies over the page before the user goes on. */
  async open(known: ReportCredits | undefined, organizationId: string, leave?: () => Promise<void>): Promise<void> {
    await this.util.once('business report', async () => {
      const isHere = rememberView();
      const credits = known ?? (await new Patience().answer(this.web.getAvailableReportViews(organizationId)))!;
      // Whoever has gone on isn't asked any more.
      if (!isHere()) return;
      const mayRead = credits.remaining_views !== 0 || credits.is_report_available;
      const goesOn = await this.overlays.ask({
        title: translate('View Business Report'),
        text: `${translate('Credits Available')} ${credits.remaining_views}`,
        yes: translate(mayRead ? 'View Report' : 'Buy Credits'),
        no: translate('cancel'),
      });
      if (!goesOn) return;
      await leave?.();
      await this.nav.navigateForward(mayRead ? [`/${routingURL.BusinessReportPage}`, organizationId] : `/${routingURL.SubscriptionPage}`);
    });
  }
}
