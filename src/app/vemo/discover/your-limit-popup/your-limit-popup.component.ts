import { Component, computed, inject } from '@angular/core';
import { CommonModule } from '@angular/common';
import { IonIcon } from '@app/core/icons';
import { EMPTY, map } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { Dialog } from '@app/core/dialog';
import { LoadedRecord } from '@app/core/loaded-record';
import { orElse } from '@app/core/pending-request';
import { storage } from '@app/core/storage';
import { nextTierLabel, nextTierKey, nextTierName } from '@app/core/usage-limit';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { LimitText } from '@app/records/hosted';
import type { LimitedAction } from '@app/records/people';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { SkeletonComponent } from '@app/ui/skeleton.component';

/** The limited actions, in the order of their texts in the hosted document. */
const LIMITED_ACTIONS: LimitedAction[] = [
  'requesting_user_contact_info',
  'create_rfq',
  'init_chat',
  'sending_a_proposal_enquiry',
  'profile_connect',
];
const DAY = 24 * 3600 * 1000;

/** Tells the user that the allowance for an action is used up, when it renews, and how to get a larger one. */
@Component({
  selector: 'app-your-limit-popup',
  host: { class: 'look-silver' },
  imports: [CommonModule, IonIcon, PipeModule, SkeletonComponent],
  templateUrl: './your-limit-popup.component.html',
  styleUrl: './your-limit-popup.component.scss',
})
export class YourLimitPopupComponent {
  private readonly dialog = new Dialog<{ type: LimitedAction }>();
  private readonly auth = inject(AuthService);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);
  readonly data = this.dialog.data;

  readonly BucketDetails = storage.record('BucketDetails');
  readonly snOrgProfile = storage.record('sn-org-profile');
  readonly nextTier = nextTierName();
  readonly nextTierLabel = nextTierLabel();
  /** The user's allowance for the action. */
  readonly extention = this.BucketDetails?.addon_details?.[this.data.type];
  readonly texts = new LoadedRecord(() =>
    orElse(this.auth.getYourLimitPopUpContent().pipe(map(({ value }) => value.silver_popup_details)), []),
  );
  /** The platform has texts for the step to Silver only. */
  readonly DynamicContent = computed((): LimitText | undefined =>
    this.nextTier === 'Silver' ? this.texts.value()?.[LIMITED_ACTIONS.indexOf(this.data.type)] : undefined,
  );
  /** The user's own business, for the steps to the next tier. */
  private readonly profileDetailData = new LoadedRecord(() =>
    this.snOrgProfile ? this.web.getProfileDetail(this.snOrgProfile._id).pipe(map(({ data }) => data)) : EMPTY,
  );

  constructor() {
    this.dialog.disableClose = true;
  }

  /** "3 days" until the allowance renews. Empty if the date is missing or more than a day ago. */
  get renewal(): string {
    const days = (new Date(this.extention?.refresh_after ?? NaN).getTime() - Date.now()) / DAY;
    if (!(days > -1)) return '';
    const count = Math.trunc(days) + 1;
    return days > 1 ? translate('{count} days', { count }) : translate('{count} day', { count });
  }

  upgradeSilverBenefits(): void {
    this.onNoClick();
    void this.util.upgradeToSilver(nextTierKey(), this.profileDetailData.value());
  }
  onNoClick(): void {
    this.dialog.close();
  }
}
