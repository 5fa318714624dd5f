import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { EMPTY, map, type Observable, of, switchMap, tap } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { nextTierLabel, nextTierKey } from '@app/core/usage-limit';
import type { Proof } from '@app/records/verification';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PgService } from '@app/services/pg.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { upgradeProgress } from '@app/vemo/home/upgrade-benefits/upgrade-progress';
import { businessLink } from './business-link';
import { BusyComponent } from '@app/ui/busy.component';
import { IonIcon } from '@app/core/icons';
import { PipeModule } from '@app/pipe.module';
import { QrComponent } from '@app/ui/qr.component';
import { TierComponent } from '@app/ui/tier.component';

/** The card of the user's own business: a QR code and link to share, and how complete its profile is. */
@Component({
  selector: 'app-business-qrcard',
  imports: [BusyComponent, IonIcon, PipeModule, QrComponent, TierComponent],
  host: { '[class.sec]': '!!link' },
  templateUrl: './business-qrcard.component.html',
  styleUrl: './business-qrcard.component.scss',
})
export class BusinessQrcardComponent {
  private readonly web = inject(WebService);
  private readonly pg = inject(PgService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly _aws = inject(AwsEventService);

  readonly snOrgProfile = signal(storage.record('sn-org-profile'));
  readonly bucketDetails = signal(storage.record('BucketDetails'));
  readonly link = businessLink(this.snOrgProfile());
  readonly getProfileDetail = () => {
    const own = this.snOrgProfile();
    if (!own) return EMPTY;
    return this.web.getProfileDetail(own._id).pipe(
      tap(() => this.readStored()),
      switchMap(({ data: profile }) =>
        this.getPGBusinessType(profile.legalTypeId?.legal_type_key).pipe(map(proofs => ({ profile, proofs }))),
      ),
    );
  };
  readonly profileDetail = new LoadedRecord(this.getProfileDetail);
  /** The required documents. They depend on the legal type, so they are undefined until the business has one. */
  readonly proof_documents = computed(() => this.profileDetail.value()?.proofs);
  readonly documentPercentageCalculate = computed(() => upgradeProgress(this.profileDetail.value() ?? {}));
  readonly isUpgrading = signal(false);

  constructor() {
    this.util.isKycFormResume.pipe(takeUntilDestroyed()).subscribe(() => this.profileDetail.reload());
    // Right after a sign-in the stored tier is only a guess, until the real one has loaded.
    this.util.tierRefreshed.pipe(takeUntilDestroyed()).subscribe(() => this.bucketDetails.set(storage.record('BucketDetails')));
  }
  private readStored(): void {
    this.bucketDetails.set(storage.record('BucketDetails'));
    this.snOrgProfile.set(storage.record('sn-org-profile'));
  }
  private getPGBusinessType(legalTypeKey?: string): Observable<Proof[] | undefined> {
    if (!legalTypeKey) return of(undefined);
    return this.pg.getPGDocumentList(legalTypeKey).pipe(map(answer => answer?.configValue?.documents_required?.config));
  }

  /** For `appInTurn`: true once the profile has loaded or failed, undefined until then, false if there is no card. */
  get isKnown(): boolean | undefined {
    return !this.link ? false : this.profileDetail.isSettled() || undefined;
  }

  readonly round = Math.round;
  getpercent(): string {
    const { silver_business_per, upload_photos_per } = this.documentPercentageCalculate();
    return `width: ${(silver_business_per + upload_photos_per) / 2}%;`;
  }
  getTotalpercent(): number {
    return this.documentPercentageCalculate().total;
  }

  /** Undefined if no higher tier is available. */
  get becomeNextTier(): string | undefined {
    return nextTierLabel();
  }
  upgradeSilverBenefits(): void {
    this.isUpgrading.set(true);
    void this.util.upgradeToSilver(nextTierKey(), this.profileDetail.value()?.profile).finally(() => this.isUpgrading.set(false));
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
