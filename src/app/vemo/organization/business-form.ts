import { Directive, inject, type Signal, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AuthService, SERVED_TRADER_TYPES } from '@app/auth/auth.service';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { Choice, City, Country, State } from '@app/records/lists';
import type { Organization, Phone, Profile } from '@app/records/people';
import { ChatService } from '@app/services/chat.service';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { OrganizationService } from './organization.service';
import { getTermsAndCond } from './terms.component';

/** The form values of a new business. */
interface NewBusiness {
  name: string;
  country?: Country;
  phone: Partial<Phone>;
  email: string;
  /** The id of its uploaded picture. */
  media_id?: string;
  place?: { state?: State | string; city?: City | string; line1: string; line2: string; pinCode: string | null };
  businessIds?: { name: string; value?: unknown }[];
  orgAdditionalDetails?: { fieldName: string; fieldValue: unknown }[];
}

/** The base of the forms for a new business: their options and request, and what follows the response. */
@Directive()
export abstract class BusinessForm {
  protected readonly web = inject(WebService);
  protected readonly organizations = inject(OrganizationService);
  protected readonly auth = inject(AuthService);
  protected readonly chat = inject(ChatService);
  protected readonly util = inject(UtilService);
  protected readonly overlays = inject(Overlays);
  protected readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);

  default_values?: { default_country_id?: string; default_time_zone?: { _id: string } };
  abstract readonly country_selected: Signal<Country | undefined>;
  readonly termsAndCondition = getTermsAndCond(() => this.country_selected());
  /** The app's built-in trader types until the platform's own list has loaded. */
  readonly traderTypes = signal<readonly Choice[]>(SERVED_TRADER_TYPES.map(type => ({ _id: type, category_name: type })));

  protected loadTraderTypes(): void {
    this.web.getTraderType('trader_type').subscribe({
      next: list => list?.length && this.traderTypes.set(list),
      error: () => undefined,
    });
  }

  protected organizationFields({ country, phone, place, ...business }: NewBusiness) {
    return {
      organization_name: business.name,
      organization_description: '',
      organization_state: place?.state,
      organization_city: place?.city,
      organization_country: country?._id,
      organization_address_line1: place?.line1,
      organization_address_line2: place?.line2,
      organization_pin_code: place?.pinCode,
      phone_country: phone.country,
      phone_ext: phone.ext,
      phone_number: phone.phone_number,
      email: business.email,
      organization_currency: country?.currency?.[0],
      organization_time_zone: this.default_values?.default_time_zone?._id ?? null,
      businessIds: business.businessIds,
      organization_media: business.media_id ? [{ type: 'display_picture', visibility: 'public', media_id: business.media_id }] : [],
      legal_aggrement_id: this.termsAndCondition.value()?._id,
      orgAdditionalDetails: business.orgAdditionalDetails,
    };
  }
  protected profileFields(values: Partial<Profile> & { business_name: string; owner_name?: string }) {
    return {
      owner_name: values.owner_name ?? ' ',
      about_us: '',
      business_started_year: values.business_started_year ?? null,
      business_categories: values.business_categories ?? [],
      business_sub_categories: values.business_sub_categories ?? [],
      business_name: values.business_name,
      business_type: values.business_type ?? '',
      ie_number: values.ie_number,
      trader_type: values.trader_type,
    };
  }

  /** Makes the new business the current one. */
  protected storeBusiness(organization: Organization, profile: Profile | undefined): void {
    const user = storage.record('user_cred');
    const { phone_number } = organization.organization_phone_number ?? {};
    // The next pages need the user's phone number, which may have been entered only for the business.
    if (user && phone_number && !user.user_phone_number?.phone_number)
      storage.setRecord('user_cred', { ...user, user_phone_number: organization.organization_phone_number });
    storage.setRecord('sn-org-profile', profile);
    if (storage.has('organizationInUse')) storage.setText('organizationInUse', organization.realm_identifier);
    this.auth.storeOrganization(organization);
    this.report(TraderEventType.Onboarding_success_new);
  }
  /** Opens the next page, without a way back to the form, since the business now exists. */
  protected openNextPage(profile: Profile | undefined): Promise<boolean> {
    const hasNoGoods = profile && !profile.business_categories?.length;
    const next = hasNoGoods ? [`/${routingURL.ProductLinesPage}`, profile._id] : `/${routingURL.HomePage}`;
    return this.nav.navigateRoot(next, { replaceUrl: true });
  }

  protected reportStart(): void {
    this.report(TraderEventType.Accepted_terms_and_conditions);
    this.report(TraderEventType.Business_profile_creation_initiation);
  }
  protected report(type: TraderEventType): void {
    this._aws.triggerTraderEvent(type);
  }
}
