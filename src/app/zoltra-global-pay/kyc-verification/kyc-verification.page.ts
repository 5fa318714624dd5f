import { Component, inject, Injector, input, type OnInit, runInInjectionContext, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { countryName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { Uploads } from '@app/core/uploads';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import type { ProofKind, VerificationDocument } from '@app/records/verification';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PgService } from '@app/services/pg.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { FlagComponent } from '@app/ui/flag.component';
import { PicturesComponent } from '@app/ui/pictures.component';
import { StepsComponent } from '@app/ui/steps.component';

const STEPS = ['first_tab', 'second_tab', 'third_tab', 'fourth_tab'] as const;
type Step = (typeof STEPS)[number];
interface SubmittedDocument {
  proof_document_number?: string;
  media: { media_id: string; mediaURL: string }[];
}

/**
 * Shows in four steps what the bank's identity check will ask for, and lets the user try the camera. It submits nothing. A page could
 * have a document photographed here (`detail`), but none does.
 */
@Component({
  selector: 'app-kyc-verification',
  imports: [BaseModule, FlagComponent, PicturesComponent, StepsComponent],
  templateUrl: './kyc-verification.page.html',
  styles: 'app-pictures { margin-top: 16px; }',
})
export class KycVerificationPage implements OnInit {
  private readonly pg = inject(PgService);
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly _aws = inject(AwsEventService);
  private readonly exit = new PageExit();
  private readonly injector = inject(Injector);

  /** The document as it was submitted before. */
  readonly document = input<SubmittedDocument>();
  /** The type of document, with a label for each photo that it needs. */
  readonly detail = input<ProofKind>();
  /** The key of the document type. */
  readonly type = input<string>();
  /** The name of the page that opened this one, for event reports. */
  readonly page = input<string>();

  readonly steps = STEPS;
  readonly countryName = countryName;
  readonly country = storage.record('organization')?.organization_country;
  media!: Uploads;
  readonly tabs = signal<Step>('first_tab');
  document_number = '';
  /** The required documents depend on the legal type of the business. */
  readonly profile_documents = new LoadedRecord(() =>
    this.pg
      .getPGDocumentList(storage.record('sn-org-profile')?.legalTypeId?.legal_type_key ?? '')
      .pipe(map(({ configValue }) => configValue?.documents_required?.config)),
  );

  ngOnInit(): void {
    const given = this.document();
    this.document_number = given?.proof_document_number ?? '';
    // Without a requested document, the user only tries the camera, so the photos stay on the phone.
    this.media = runInInjectionContext(this.injector, () => new Uploads(this.detail() ? form => this.web.fileUpload(form) : 'later'));
    this.media.restore((given?.media ?? []).map(({ media_id, mediaURL }) => ({ name: '', media_id, mediaURL })));
  }

  get stepIndex(): number {
    return STEPS.indexOf(this.tabs());
  }
  tabswitch(step: Step): void {
    if (step === 'third_tab') this.proofUpload();
    this.tabs.set(step);
  }
  next(): void {
    if (this.stepIndex < STEPS.length - 1) this.tabswitch(STEPS[this.stepIndex + 1]);
    else void this.navigateToSubmit();
  }
  showCountry(): void {
    void this.overlays.modal('CountryListPage');
  }

  /** Returns the photographed document to the opener. */
  async upload(): Promise<void> {
    this.report();
    await this.media.settled();
    const { sent } = this.media;
    const detail = this.detail();
    if (sent.length !== detail?.photo?.length) return void this.util.presentToast(translate('Upload required document'));
    const proof: Partial<VerificationDocument> = {
      type: this.type(),
      proof_type: detail.text,
      proof_document_number: this.document_number || null,
      media: sent.map(({ media_id, mediaURL }) => ({ media_id, mediaURL, type: 'image', visibility: 'Public' })),
    };
    await this.exit.leave(proof);
  }
  proofUpload(): void {
    this.report();
  }
  async navigateToSubmit(): Promise<void> {
    await this.exit.leave();
    void this.nav.navigateForward(`/${routingURL.KycVerificationSuccessPage}`);
  }
  dismiss(): void {
    void this.exit.leave();
  }
  private report(): void {
    this._aws.triggerTraderEvent(TraderEventType.Proof_upload, { sourcePage: this.page() });
  }
}
