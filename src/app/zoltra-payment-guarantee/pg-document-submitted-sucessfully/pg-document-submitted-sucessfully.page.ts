import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { isAbroad } from '@app/core/session';
import { storage } from '@app/core/storage';
import { PageExit } from '@app/core/page-exit';
import { PipeModule } from '@app/pipe.module';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { SuccessComponent } from '@app/ui/success.component';

/** Confirms that the application for the credit line was sent. Closes with `true`. */
@Component({
  selector: 'app-pg-document-submitted-sucessfully',
  imports: [PipeModule, SuccessComponent],
  template: `<app-success
    [title]="documentContent.value()?.title ?? 'credit-application-sent' | notTranslate"
    [text]="documentContent.value()?.text | notTranslate"
    [buttonText]="(leadsHome ? 'go-to-home' : 'see-where-it-stands') | notTranslate"
    (go)="navigateBadgesteps()"
  />`,
})
export class PgDocumentSubmittedSucessfullyPage {
  private readonly voriz = inject(VorizApiService);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly exit = new PageExit();
  private readonly country = storage.record('organization')?.organization_country;
  /** Abroad, the page that opened this one continues. Opened by its URL, this page leads home. */
  readonly leadsHome = isAbroad() && inject(ActivatedRoute).snapshot.data['page'] === 'PgDocumentSubmittedSucessfullyPage';
  readonly documentContent = new LoadedRecord(() =>
    this.voriz
      .getPaymentGuaranteePrograms({ type: 'Process_Completed_Page', country_id: this.country?._id })
      .pipe(map(({ value }) => value)),
  );

  async navigateBadgesteps(): Promise<void> {
    this._aws.triggerTraderEvent(TraderEventType.Payment_guarantee_CTA, {
      buttonName: 'Tap On Okay',
      sourcePage: 'Pg Document Submitted Successfull Page',
    });
    const { isModal } = this.exit;
    if (isModal) await this.exit.done(true);
    // Abroad, the page that opened this one continues.
    if (!isAbroad()) await this.nav.navigateForward(`/${routingURL.PgProcessingYourApplicationPage}`);
    else if (!isModal) await this.nav.navigateBack(`/${routingURL.HomePage}`);
  }
}
