import { Component, inject, signal } from '@angular/core';
import { CommonModule } from '@angular/common';
import { IonIcon } from '@ionic/angular/ion-icon';
import { AuthService } from '@app/auth/auth.service';
import { Dialog } from '@app/core/dialog';
import { storage } from '@app/core/storage';
import { becomeNextTier, nextTierKey, nextTierName } from '@app/core/usage-limit';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { LimitText } from '@app/records/hosted';
import type { Allowance, LimitedAction, Profile } from '@app/records/people';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { SkeletonComponent } from '@app/ui/skeleton.component';
/** The place of each action's texts in the hosted document. */
const TEXTS: LimitedAction[] = ['requesting_user_contact_info', 'create_rfq', 'init_chat', 'sending_a_proposal_enquiry', 'profile_connect'];
const DAY = 24 * 3600 * 1000;

/** An action was refused because its allowance is used up: when it fills again, and how to have more of it. */
@Component({
  selector: 'app-your-limit-popup',
  host: { class: 'look-silver' },
  imports: [CommonModule, IonIcon, PipeModule, SkeletonComponent],
  templateUrl: './your-limit-popup.component.html',
  styleUrl: './your-limit-popup.component.scss',
})
export class YourLimitPopupComponent {
  private readonly dialog = new Dialog<{ type: LimitedAction }>();
  private readonly util = inject(UtilService);
  readonly data = this.dialog.data;

  readonly BucketDetails = storage.record('BucketDetails');
  readonly snOrgProfile = storage.record('sn-org-profile');
  readonly nextTier = nextTierName();
  readonly becomeNextTier = becomeNextTier();
  readonly showLoader = signal(true);
  readonly DynamicContent = signal<LimitText | undefined>(undefined);
  readonly extention = signal<Allowance | undefined>(undefined);
  profileDetailData?: Profile;

  constructor() {
    this.dialog.disableClose = true;
    inject(AuthService)
      .getYourLimitPopUpContent()
      .subscribe({ next: ({ value }) => this.show(value.silver_popup_details), error: () => this.show() });
    if (this.snOrgProfile)
      inject(WebService)
        .getProfileDetail(this.snOrgProfile._id)
        .subscribe({ next: ({ data }) => (this.profileDetailData = data), error: () => undefined });
  }

  /** The platform has texts for the step to Silver only. */
  private show(texts: LimitText[] = []): void {
    this.showLoader.set(false);
    this.extention.set(this.BucketDetails?.addon_details?.[this.data.type]);
    if (this.nextTier === 'Silver') this.DynamicContent.set(texts[TEXTS.indexOf(this.data.type)]);
  }

  /** "3 days"; nothing without a moment that is still to come. */
  get renewal(): string {
    const days = (new Date(this.extention()?.refresh_after ?? NaN).getTime() - Date.now()) / DAY;
    if (!(days > -1)) return '';
    const count = Math.trunc(days) + 1;
    return days > 1 ? translate('{count} days', { count }) : translate('{count} day', { count });
  }

  upgradeSilverBenefits(): void {
    this.onNoClick();
    void this.util.upgradeToSilver(nextTierKey(), this.profileDetailData);
  }
  onNoClick(): void {
    this.dialog.close();
  }
}
