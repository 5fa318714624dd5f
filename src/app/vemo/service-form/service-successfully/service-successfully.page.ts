import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { sentences } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { SuccessComponent } from '@app/ui/success.component';
import { requestPage } from '../../my-services/request-page';

/** Confirms that a request for a trade service was sent, with a button to its details. */
@Component({
  selector: 'app-service-successfully',
  imports: [PipeModule, SuccessComponent],
  template: `<app-success
    [title]="'request-sent-successfully' | notTranslate"
    [text]="text"
    [buttonText]="'view-service-request' | notTranslate"
    (go)="serviceDetail()"
  />`,
})
export class ServiceSuccessfullyPage {
  readonly navigation = input('');
  readonly service_id = input('');
  readonly name = input('');

  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);

  get text(): string {
    return this.navigation() === 'business_verification'
      ? sentences('happy-to-inform-that-your-request-is-received-by-us-successfully', 'we-will-get-back-to-you-soon')
      : sentences('we-are-working-on-fetching-the-best-prices-for-you');
  }

  /** The request may have reduced the tier's allowance. */
  ionViewWillLeave(): void {
    this.util.getBucketDetails();
  }

  async serviceDetail(): Promise<void> {
    const page = requestPage(this.navigation());
    if (page) {
      await this.nav.navigateForward([`/${routingURL[page]}`, this.service_id()]);
      this._aws.triggerTraderEvent(TraderEventType.View_service_request, { sourcePage: 'Request Success Page' });
    }
    await this.overlays.close();
  }
}
