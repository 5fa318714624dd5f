import { Component, inject, Injector, input, type OnInit, runInInjectionContext, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { Loaded } from '@app/core/loaded';
import { countryName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { Uploads } from '@app/core/uploads';
import { WayOut } from '@app/core/way-out';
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

export const STEPS = ['first_tab', 'second_tab', 'third_tab', 'fourth_tab'] as const;
type Step = (typeof STEPS)[number];
interface Given {
  proof_document_number?: string;
  media: { media_id: string; mediaURL: string }[];
}

/**
 * Shows in four steps what the bank's check will ask for, so that it can be prepared. It hands in nothing itself: a proof that
 * was photographed goes back to whoever asked for it.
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
  private readonly way = new WayOut();
  private readonly injector = inject(Injector);

  /** The proof as it was given before. */
  readonly document = input<Given>();
  /** The kind of proof, with a name for each photo that it needs. */
  readonly detail = input<ProofKind>();
  /** Its key. */
  readonly type = input<string>();
  /** Who has opened it. */
  readonly page = input<string>();

  readonly steps = STEPS;
  readonly countryName = countryName;
  readonly country = storage.record('organization')?.organization_country;
  media!: Uploads;
  readonly tabs = signal<Step>('first_tab');
  document_number = '';
  /** What the check's own form asks for goes by the kind of business. */
  readonly profile_documents = new Loaded(() =>
    this.pg
      .getPGDocumentList(storage.record('sn-org-profile')?.legalTypeId?.legal_type_key ?? '')
      .pipe(map(({ configValue }) => configValue?.documents_required?.config)),
  );

  ngOnInit(): void {
    const given = this.document();
    this.document_number = given?.proof_document_number ?? '';
    // Photos that nobody has asked for are only tried, and stay on the phone.
    this.media = runInInjectionContext(this.injector, () => new Uploads(this.detail() ? form => this.web.fileUpload(form) : 'later'));
    this.media.restore((given?.media ?? []).map(({ media_id, mediaURL }) => ({ name: '', media_id, mediaURL })));
  }

  get now(): number {
    return STEPS.indexOf(this.tabs());
  }
  tabswitch(step: Step): void {
    if (step === 'third_tab') this.proofUpload();
    this.tabs.set(step);
  }
  next(): void {
    if (this.now < STEPS.length - 1) this.tabswitch(STEPS[this.now + 1]);
    else void this.navigateToSubmit();
  }
  showCountry(): void {
    void this.overlays.modal('CountryListPage');
  }

  /** Gives the photographed proof back. */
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
    await this.way.out(proof);
  }
  proofUpload(): void {
    this.report();
  }
  async navigateToSubmit(): Promise<void> {
    await this.way.out();
    void this.nav.navigateForward(`/${routingURL.KycVerificationSuccessPage}`);
  }
  dismiss(): void {
    void this.way.out();
  }
  private report(): void {
    this._aws.triggerTraderEvent(TraderEventType.Proof_upload, { sourcePage: this.page() });
  }
}
