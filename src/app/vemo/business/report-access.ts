import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { PendingRequest } from '@app/core/pending-request';
import { rememberView } from '@app/core/remember-page';
import { translate } from '@app/core/words';
import type { ReportCredits } from '@app/records/network';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';

/** Opens the report on another business, which costs a credit the first time. If none is left for that, the page to buy credits opens. */
export class ReportAccess {
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);

  /** `loadedCredits`: the credits, if already loaded; `closeOverlay` closes the overlay above the page before the navigation. */
  async open(
    loadedCredits: ReportCredits | undefined,
    organizationId: string,
    profile: string,
    closeOverlay?: () => Promise<void>,
  ): Promise<void> {
    await this.util.once('business report', async () => {
      const isHere = rememberView();
      const credits = loadedCredits ?? (await new PendingRequest().send(this.web.getAvailableReportViews(organizationId)))!;
      // The user has gone elsewhere meanwhile, so the dialog is skipped.
      if (!isHere()) return;
      const canRead = credits.remaining_views !== 0 || credits.is_report_available;
      const isConfirmed = await this.overlays.ask({
        title: translate('View Business Report'),
        text: `${translate('Credits Available')} ${credits.remaining_views}`,
        yes: translate(canRead ? 'View Report' : 'Buy Credits'),
        no: translate('cancel'),
      });
      if (!isConfirmed) return;
      await closeOverlay?.();
      if (canRead) await this.nav.navigateForward([`/${routingURL.BusinessReportPage}`, organizationId], { queryParams: { profile } });
      else await this.nav.navigateForward(`/${routingURL.SubscriptionPage}`);
    });
  }
}
