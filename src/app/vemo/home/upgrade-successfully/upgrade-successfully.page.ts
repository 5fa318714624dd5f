import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
const PAGE = 'Upgrade Successfully Page';

/** Confirms that the application for the next tier was sent. */
@Component({
  selector: 'app-upgrade-successfully',
  imports: [BaseModule],
  templateUrl: './upgrade-successfully.page.html',
  styleUrl: './upgrade-successfully.page.scss',
})
export class UpgradeSuccessfullyPage {
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);

  BucketDetails = storage.record('BucketDetails');

  ionViewWillLeave(): void {
    this.util.getBucketDetails();
    this.BucketDetails = storage.record('BucketDetails');
  }

  navigateHome(): void {
    void this.nav.navigateBack(`/${routingURL.HomePage}`);
    this.dismiss();
    this.report('Navigate to Home');
  }
  dismiss(): void {
    void this.overlays.close();
    this.report('Tap on Close');
  }
  private report(userAction: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: PAGE, userAction });
  }
}
