import { Component, inject, Input } from '@angular/core';
import { placeName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { phoneText } from '@app/core/phone-text';
import { storage } from '@app/core/storage';
import { becomeNextTier, nextTierKey } from '@app/core/usage-limit';
import { translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import type { Organization, Profile } from '@app/records/people';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { RetryComponent } from '@app/ui/retry.component';
import { SheetComponent } from '@app/ui/sheet.component';

/** Phone and e-mail of another business, and how often the tier lets its own look at such. */
@Component({
  selector: 'app-contact-action-sheet',
  imports: [BaseModule, RetryComponent, SheetComponent],
  templateUrl: './contact-action-sheet.page.html',
  styles: `
    .place {
      margin: 12px 0;
    }
    .left {
      margin-top: 16px;
      padding: 12px 0;
      border-top: var(--zg-hair);
    }
  `,
})
export class ContactActionSheetPage {
  private readonly outside = inject(Outside);
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);

  @Input({ required: true }) organization!: Organization;

  readonly waiting = new PagePatience();
  readonly snOrgProfile = storage.record('sn-org-profile');
  profileDetailData?: Profile;
  isNotifyCard = true;
  showLoader = true;
  error: unknown;

  ionViewWillEnter(): void {
    void this.load();
    if (!this.snOrgProfile) return;
    this.web.getProfileDetail(this.snOrgProfile._id).subscribe({
      next: ({ data }) => (this.profileDetailData = data),
      error: () => undefined,
    });
  }
  ionViewWillLeave(): void {
    this.util.getBucketDetails();
  }

  /**
   * Only a business whose contact was opened shows all of it, so the opener's record may hold less. Its page is asked only
   * where the answer holds nothing, since that counts as a visit.
   */
  async load(): Promise<void> {
    this.showLoader = true;
    this.error = undefined;
    try {
      const opened = await this.waiting.answer(this.web.getContactList({ to_org_id: this.organization._id }));
      // Now this one counts, too.
      this.util.getBucketDetails();
      const contact = opened?.data ?? (await this.waiting.answer(this.web.getProfileDetail(this.organization._id)))?.data.organization_id;
      this.organization = { ...this.organization, ...contact };
    } catch (failure) {
      if (!this.isWhole) this.error = failure;
    }
    this.showLoader = false;
  }

  get BucketDetails() {
    return storage.record('BucketDetails');
  }
  get phone(): string {
    return phoneText(this.organization.organization_phone_number);
  }
  get email(): string {
    return this.organization.organization_email?.email ?? '';
  }
  /** Nothing is missing that could still come, above what shows. */
  get isWhole(): boolean {
    return !!this.phone && !!this.email;
  }
  get place(): string {
    const { organization_address_line1, organization_address_line2, organization_city, organization_country } = this.organization;
    return [organization_address_line1, organization_address_line2, placeName(organization_city, organization_country)]
      .filter(Boolean)
      .join(', ');
  }

  /** How many more contacts the tier allows; nothing where there is no limit. */
  get left(): string {
    const { total_count, remaining_count = 0 } = this.BucketDetails?.addon_details?.requesting_user_contact_info ?? {};
    return total_count ? translate('contacts-left', { left: remaining_count, all: total_count }) : '';
  }
  get becomeNextTier(): string | undefined {
    return becomeNextTier();
  }

  dialPhone(phone: string): void {
    this.outside.call(phone);
  }
  write(): void {
    this.outside.mail(this.email);
  }
  async upgradeSilverBenefits(): Promise<void> {
    await this.overlays.close();
    await this.util.upgradeToSilver(nextTierKey(), this.profileDetailData);
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
