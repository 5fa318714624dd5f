import { Component, DestroyRef, inject, type OnInit, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Overlays } from '@app/core/overlays';
import { whenShownAgain } from '@app/core/shown-again';
import { storage } from '@app/core/storage';
import { becomeNextTier, nextTierKey } from '@app/core/usage-limit';
import type { Profile } from '@app/records/people';
import type { Proof } from '@app/records/verification';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PgService } from '@app/services/pg.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { CHECKLIST, upgradeProgress } from '@app/vemo/home/upgrade-benefits/upgrade-progress';
import { businessLink } from './business-link';
import { BusyComponent } from '@app/ui/busy.component';
import { IonIcon } from '@ionic/angular/ion-icon';
import { PipeModule } from '@app/pipe.module';
import { QrComponent } from '@app/ui/qr.component';
import { TierComponent } from '@app/ui/tier.component';

/** The business as others see it, to be shared, and how much of its profile is there. */
@Component({
  selector: 'app-business-qrcard',
  imports: [BusyComponent, IonIcon, PipeModule, QrComponent, TierComponent],
  host: { '[class.sec]': '!!link' },
  templateUrl: './business-qrcard.component.html',
  styleUrl: './business-qrcard.component.scss',
})
export class BusinessQrcardComponent implements OnInit {
  private readonly web = inject(WebService);
  private readonly pg = inject(PgService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly _aws = inject(AwsEventService);
  private readonly gone = inject(DestroyRef);

  readonly percentage_data = CHECKLIST;

  readonly snOrgProfile = signal(storage.record('sn-org-profile'));
  organization = storage.record('organization');
  readonly bucketDetails = signal(storage.record('BucketDetails'));
  readonly link = businessLink(this.snOrgProfile());
  profileDetail?: Profile;
  /** Unknown until the business has a legal type: which papers are asked for depends on it. */
  readonly proof_documents = signal<Proof[] | undefined>(undefined);
  document_length = 0;

  readonly silver_business_per = signal(0);
  readonly upload_photos_per = signal(0);
  readonly submit_document_per = signal(0);
  readonly isUpgrading = signal(false);
  private readonly hasNoMeters = signal(false);

  constructor() {
    this.util.isKycFormResume.pipe(takeUntilDestroyed()).subscribe(() => this.getProfileDetail());
    whenShownAgain(() => this.getProfileDetail());
    // Right after a sign-in the stored tier is only a guess.
    this.util.tierRefreshed.pipe(takeUntilDestroyed()).subscribe(() => this.bucketDetails.set(storage.record('BucketDetails')));
  }
  ngOnInit(): void {
    this.getProfileDetail();
  }

  getProfileDetail(): void {
    const snOrgProfile = this.snOrgProfile();
    if (!snOrgProfile) return;
    this.web
      .getProfileDetail(snOrgProfile._id)
      .pipe(takeUntilDestroyed(this.gone))
      .subscribe({
        next: ({ data }) => {
          this.profileDetail = data;
          if (data.legalTypeId) this.getPGBusinessType(data.legalTypeId.legal_type_key);
          else this.hasNoMeters.set(true);
          this.util.getBucketDetails();
          this.bucketDetails.set(storage.record('BucketDetails'));
          this.organization = storage.record('organization');
          this.snOrgProfile.set(storage.record('sn-org-profile'));
        },
        error: () => this.hasNoMeters.set(true),
      });
  }
  getPGBusinessType(legalTypeKey: string): void {
    this.pg
      .getPGDocumentList(legalTypeKey)
      .pipe(takeUntilDestroyed(this.gone))
      .subscribe({
        next: answer => {
          if (!answer?.configValue) return void this.hasNoMeters.set(true);
          const proofs = answer.configValue.documents_required.config;
          this.proof_documents.set(proofs);
          this.document_length = proofs.length;
          this.documentPercentageCalculate();
        },
        error: () => this.hasNoMeters.set(true),
      });
  }

  documentPercentageCalculate(): void {
    const progress = upgradeProgress({ profile: this.profileDetail, proofs: this.proof_documents() });
    this.silver_business_per.set(progress.silver_business_per);
    this.upload_photos_per.set(progress.upload_photos_per);
    this.submit_document_per.set(progress.submit_document_per);
  }

  /** How much of the profile is there is known, or won't be. */
  get isKnown(): boolean | undefined {
    return !this.link ? false : this.proof_documents() || this.hasNoMeters() ? true : undefined;
  }

  readonly round = Math.round;
  private get mean(): number {
    return (this.silver_business_per() + this.upload_photos_per()) / 2;
  }
  getpercent(): string {
    return `width: ${this.mean}%;`;
  }
  getTotalpercent(): number {
    return Math.ceil(this.mean);
  }

  /** Nothing for who has the highest tier. */
  get becomeNextTier(): string | undefined {
    return becomeNextTier();
  }
  upgradeSilverBenefits(): void {
    this.isUpgrading.set(true);
    void this.util.upgradeToSilver(nextTierKey(), this.profileDetail).finally(() => this.isUpgrading.set(false));
    this.report('Tap on become silver business now', 'Home Page Business card');
  }
  openShareBottomSheet(): void {
    this.report('Tap on Share', 'Business QR card');
    void this.overlays.modal('ShareBottomSheetPage');
  }
  private report(userAction: string, sourcePage: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Business_ecard_action, { userAction, sourcePage });
  }
}
