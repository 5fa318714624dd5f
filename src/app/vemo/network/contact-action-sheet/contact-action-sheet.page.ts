import { Component, computed, inject, input } from '@angular/core';
import { EMPTY, map, of, switchMap, tap } from 'rxjs';
import { Loaded } from '@app/core/loaded';
import { placeName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { phoneText } from '@app/core/phone-text';
import { storage } from '@app/core/storage';
import { becomeNextTier, nextTierKey } from '@app/core/usage-limit';
import { translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import type { Organization } from '@app/records/people';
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

  readonly organization = input.required<Organization>();
  /**
   * Only a business whose contact was opened shows all of it, so the opener's record may hold less. Its page is asked only
   * where the answer holds nothing, since that counts as a visit.
   */
  readonly opened = new Loaded(
    () => {
      const { _id } = this.organization();
      return this.web.getContactList({ to_org_id: _id }).pipe(
        // Looking at a contact has used up one of the allowance.
        tap(() => this.util.getBucketDetails()),
        switchMap(({ data }) => (data ? of(data) : this.web.getProfileDetail(_id).pipe(map(({ data }) => data.organization_id)))),
      );
    },
    { once: true },
  );
  readonly known = computed((): Organization => ({ ...this.organization(), ...this.opened.value() }));

  readonly snOrgProfile = storage.record('sn-org-profile');
  private readonly profileDetailData = new Loaded(() =>
    this.snOrgProfile ? this.web.getProfileDetail(this.snOrgProfile._id).pipe(map(({ data }) => data)) : EMPTY,
  );
  readonly isNotifyCard = true;

  ionViewWillLeave(): void {
    this.util.getBucketDetails();
  }

  get BucketDetails() {
    return storage.record('BucketDetails');
  }
  readonly phone = computed(() => phoneText(this.known().organization_phone_number));
  readonly email = computed(() => this.known().organization_email?.email ?? '');
  /** Nothing is missing that could still come, above what shows. */
  readonly isWhole = computed(() => !!this.phone() && !!this.email());
  readonly place = computed(() => {
    const { organization_address_line1, organization_address_line2, organization_city, organization_country } = this.known();
    return [organization_address_line1, organization_address_line2, placeName(organization_city, organization_country)]
      .filter(Boolean)
      .join(', ');
  });

  /** How many more contacts the tier allows; nothing where there is no limit. */
  readonly left = computed(() => {
    const { total_count, remaining_count = 0 } = this.BucketDetails?.addon_details?.requesting_user_contact_info ?? {};
    return total_count ? translate('contacts-left', { left: remaining_count, all: total_count }) : '';
  });
  readonly becomeNextTier = computed(becomeNextTier);

  dialPhone(phone: string): void {
    this.outside.call(phone);
  }
  write(): void {
    this.outside.mail(this.email());
  }
  async upgradeSilverBenefits(): Promise<void> {
    await this.overlays.close();
    await this.util.upgradeToSilver(nextTierKey(), this.profileDetailData.value());
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
