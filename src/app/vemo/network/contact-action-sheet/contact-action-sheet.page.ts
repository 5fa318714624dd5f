import { Component, computed, inject, input } from '@angular/core';
import { EMPTY, map, of, switchMap, tap } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { placeName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { phoneText } from '@app/core/phone-text';
import { storage } from '@app/core/storage';
import { allowanceOf, nextTierLabel, nextTierKey } from '@app/core/usage-limit';
import { translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import type { Organization } from '@app/records/people';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { RetryComponent } from '@app/ui/retry.component';
import { SheetComponent } from '@app/ui/sheet.component';

/** The phone number and e-mail of another business, and how many more contacts the user's tier allows. */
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
  readonly profileId = input.required<string>();
  /**
   * The full contact details, which the record from the opening page may lack. `getProfileDetail` is only the fallback for an empty
   * response, since it counts as a visit.
   */
  readonly details = new LoadedRecord(
    () =>
      this.web.getContactList({ to_org_id: this.organization()._id }).pipe(
        // The first look at a contact reduces the allowance.
        tap(() => this.util.getBucketDetails()),
        switchMap(({ data }) =>
          data ? of(data) : this.web.getProfileDetail(this.profileId()).pipe(map(({ data }) => data.organization_id)),
        ),
      ),
    { once: true },
  );
  readonly contact = computed((): Organization => ({ ...this.organization(), ...this.details.value() }));

  readonly snOrgProfile = storage.record('sn-org-profile');
  /** The user's own business, for the steps to the next tier. */
  private readonly profileDetailData = new LoadedRecord(() =>
    this.snOrgProfile ? this.web.getProfileDetail(this.snOrgProfile._id).pipe(map(({ data }) => data)) : EMPTY,
  );
  /** Whether the sheet says how many more contacts the tier allows. */
  readonly isNotifyCard = true;

  ionViewWillLeave(): void {
    this.util.getBucketDetails();
  }

  readonly phone = computed(() => phoneText(this.contact().organization_phone_number));
  readonly email = computed(() => this.contact().organization_email?.email ?? '');
  /** Whether phone and e-mail are both known, so nothing can still appear above the rest and move it. */
  readonly hasPhoneAndEmail = computed(() => !!this.phone() && !!this.email());
  readonly place = computed(() => {
    const { organization_address_line1, organization_address_line2, organization_city, organization_country } = this.contact();
    return [organization_address_line1, organization_address_line2, placeName(organization_city, organization_country)]
      .filter(Boolean)
      .join(', ');
  });

  /** How many more contacts the tier allows; empty if there is no limit. */
  readonly contactsLeft = computed(() => {
    const allowance = allowanceOf('requesting_user_contact_info');
    return allowance ? translate('contacts-left', { left: allowance.remaining_count, all: allowance.total_count }) : '';
  });
  readonly nextTierLabel = computed(nextTierLabel);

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
