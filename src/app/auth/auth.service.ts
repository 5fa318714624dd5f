import { inject, Injectable } from '@angular/core';
import { Router, type UrlTree } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom } from 'rxjs';
import { path } from '@app/core/address';
import { BackEnd, bases } from '@app/core/back-end';
import { rememberPage } from '@app/core/remember-page';
import { rememberSession } from '@app/core/session';
import { BUSINESS_WIPE, OTHERS_WIPE, SIGN_IN_WIPE, storage } from '@app/core/storage';
import { storedFiles } from '@app/core/stored-files';
import { PhoneInfo } from '@app/device/phone';
import type { LimitText } from '@app/records/hosted';
import type { Allowance, BucketDetails, LimitedAction, Organization, Profile, Tier, UserDataBundle } from '@app/records/people';
import type { CodeResponse, SignInResponse, UserOrganization } from '@app/records/sign-in';
import { ChatService } from '@app/services/chat.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { bucketDetail } from './bucket-detail';
import { decide, type Decision, storedSessionState } from './guard/decisions';

const { baseurl, social_network_base_url } = bases;

export const SERVED_TRADER_TYPES = ['Importer', 'Exporter', 'Supplier', 'FF', 'CHA', 'Local transporter'];

/** The current tier, and what is left of its allowances. */
interface TierUsage {
  current_bucket?: { bucket_name: string };
  response: Partial<Record<LimitedAction, Allowance>>;
}

/** Sign-in, the signed-in user with their business, and the checks behind the route guards. */
@Injectable({ providedIn: 'root' })
export class AuthService extends BackEnd {
  private readonly router = inject(Router);
  private readonly nav = inject(NavController);
  private readonly web = inject(WebService);
  private readonly voriz = inject(VorizApiService);
  private readonly chat = inject(ChatService);
  private readonly phone = inject(PhoneInfo);

  readonly generateOTP = (channel: string, body: { email: string; captchaText?: string }) =>
    this.post<CodeResponse>(baseurl, path`/auth/generate-otp/${channel}`, body);
  readonly loginWithOTP = (body: { email: string; otp: number }, channel: string) =>
    this.post<SignInResponse>(baseurl, path`/auth/otp-login/${channel}`, body);
  /** Accepts or declines the invitation to join a business. */
  readonly answerInvitation = (organization: string, isAccepted: boolean) =>
    this.post<unknown>(baseurl, path`/user/invitations/${organization}`, { isAccepted });
  /** Tells the platform which phone the user or guest has. */
  readonly getDeviceId = (
    body:
      | { user_mode: 'portal-user'; device_id: string; user_id: string }
      | { user_mode: 'guest'; device_id: string; location: string; traderType: string },
  ) => this.post<unknown>(baseurl, '/user/save-user-device', body);
  readonly getLoginImage = (key: 'landing-image' | 'login-image' | 'banner-image') =>
    this.get<{ location?: string }>(social_network_base_url, path`/global/image-url/${key}`);

  // "Bucket" is another word for a tier.
  readonly getBucketDetail = () => this.voriz.zoltraSystemConfig<{ value: { credibility_journey?: Tier[] } }>({ key: 'user-bucket' });
  readonly getYourLimitPopUpContent = () =>
    this.voriz.zoltraSystemConfig<{ value: { silver_popup_details?: LimitText[] } }>({ key: 'popup' });
  readonly getCurrentBucketAddOnDetail = () => this.get<TierUsage>(social_network_base_url, '/user-bucket/addon-detail');

  /** The default tiers after a sign-in, until the server has sent the real ones. */
  readonly getBasicTempData = (): BucketDetails => bucketDetail();
  readonly checkAllowedTraderTypes = (traderType: string | undefined): boolean => SERVED_TRADER_TYPES.includes(traderType ?? '');
  /** Whether the app serves this type of business; others are sent to the website. A response that leaves the type out counts as served. */
  readonly isServed = (profile: Profile | undefined): boolean => !profile?.trader_type || this.checkAllowedTraderTypes(profile.trader_type);

  readonly hasToken = (): boolean => storage.has('accessToken');
  readonly isGuest = (): boolean => storage.text('userMode') === 'Guest';
  readonly isOrgAvailable = (): boolean => storage.has('organization');
  readonly isOrgProfileAvailable = (): boolean => storage.has('sn-org-profile');
  readonly isUserPhoneAvailable = (): boolean => !!storage.record('user_cred')?.user_phone_number?.phone_number;

  /** The installed version. If it can't be read, this is one of the old builds that didn't report theirs. */
  async getVersionNumber(): Promise<string> {
    try {
      return await this.phone.version();
    } catch {
      return (await this.phone.describe()).platform === 'Android' ? '0.0.28' : '0.0.18';
    }
  }

  /** Stores the signed-in user, and removes what earlier sessions left. */
  storeSignIn(answer: SignInResponse): void {
    const { country } = storage.record('guestConfiguration') ?? {};
    storage.remove(...SIGN_IN_WIPE);
    // The sign-up starts with the country that the user chose as a guest.
    storage.setRecord('country_selected', country);
    // An expired session leaves data for its user, which no other user may see.
    const isOther = storage.has('ownerUserId') && storage.text('ownerUserId') !== answer.owner_user_id;
    if (isOther) storage.remove(...OTHERS_WIPE);
    // Drafts are kept for the user who signs in again after an expired session, and for a guest who signs in.
    const writer = storage.record('drafts')?.user;
    if (writer && writer !== answer.user.registry_user_id) storage.remove('drafts');
    // The files belong to chat messages among the drafts, and guests have none.
    if (writer !== answer.user.registry_user_id) storedFiles.clear();
    storage.setRecord('user_cred', answer.user);
    storage.setText('accessToken', answer.access_token);
    storage.setText('systemUserId', answer.user.registry_user_id);
    storage.setText('realmIdentifier', answer.realm_identifier);
    storage.setText('userRealmIdentifier', answer.user.default_realm_identifier);
    storage.setText('ownerUserId', answer.owner_user_id);
    storage.setRecord('BucketDetails', this.getBasicTempData());
  }

  /**
   * Stores the business that the user works in. Everything that stores an organisation must do it through this method: it also
   * loads the currency, and reconnects the chat when the business changes.
   */
  storeOrganization(organization: Organization): void {
    const { _id: before, organization_currency: currency } = storage.record('organization') ?? {};
    storage.setRecord('organization', organization);
    // A business that corrects its country may get another currency.
    const isSame = before === organization._id && currency?.currency_code === organization.organization_currency?.currency_code;
    if (isSame && storage.has('defaultCurrency')) return;

    storage.remove('defaultCurrency');
    if (before && before !== organization._id) {
      storage.remove(...BUSINESS_WIPE);
      if (organization.realm_identifier) storage.setText('realmIdentifier', organization.realm_identifier);
      this.chat.enableSocketConnection();
    }
    const isCurrent = rememberSession();
    this.web.getBaseCurrency().subscribe({
      next: currency => isCurrent() && storage.setRecord('defaultCurrency', currency),
      error: () => undefined, // The next refresh of the session tries again.
    });
  }

  /** The URL of the form that the user wanted before they were asked to choose product lines. */
  pageAfterProductLines = '';
  /** Remembers a page that opens on top of the home page after the next sign-in. */
  rememberReturnPage(address: string): void {
    storage.remove('pageLeft');
    storage.setText('pageWanted', address === `/${routingURL.HomePage}` ? '' : address);
  }
  openRememberedPage(): void {
    // The business and the page at which the session expired.
    const [business, ...left] = storage.text('pageLeft').split('/');
    // A form that was open for one business must not open for another: the user would fill it in for the wrong one.
    const isSame = !business || business === storage.record('organization')?._id;
    const address = storage.text('pageWanted') || (isSame && left.length ? `/${left.join('/')}` : '');
    storage.remove('pageWanted', 'pageLeft');
    if (address) void this.nav.navigateForward(address);
  }

  /** Switches to another of the user's businesses. */
  chooseOrganization({ organization_id, snOrgProfileData }: UserOrganization): void {
    const organization = { ...organization_id, id: organization_id._id };
    // From now on, every request names this business.
    storage.setText('organizationInUse', organization.realm_identifier);
    storage.setText('realmIdentifier', organization.realm_identifier);
    storage.setRecord('sn-org-profile', snOrgProfileData && { ...snOrgProfileData, organization_id: organization });
    storage.remove('userOrganizations', 'userSelectedOrganization');
    this.storeOrganization(organization);
  }

  /** Fetches the user, the organisation and the business profile again, and stores them. */
  async getOrgProfile(): Promise<Profile | undefined> {
    return (await this.refresh())?.snOrgProfile;
  }

  /** Opens the page that follows the sign-in. */
  async checkProfileExistance(): Promise<void> {
    const isHere = rememberPage();
    const answer = await this.refresh();
    if (!answer || !isHere()) return;
    const profile = answer.snOrgProfile;
    if (!profile) void this.nav.navigateForward(`/${routingURL.NewUserOnboardingPage}`);
    else if (!this.isServed(profile)) void this.nav.navigateRoot(`/${routingURL.WebAppNavigateModalPage}`, { replaceUrl: true });
    else if (profile.business_categories?.length) void this.nav.navigateRoot(`/${routingURL.HomePage}`, { replaceUrl: true });
    else void this.nav.navigateForward([`/${routingURL.ProductLinesPage}`, profile._id]);
  }

  /** Returns undefined when the session has changed in the meantime. */
  private async refresh(): Promise<UserDataBundle | undefined> {
    const isCurrent = rememberSession();
    const answer = (await firstValueFrom(this.web.getUserDataByRealm())) ?? {};
    if (!isCurrent()) return undefined;
    if (answer.snOrgProfile) storage.setRecord('sn-org-profile', answer.snOrgProfile);
    if (answer.user) storage.setRecord('user_cred', answer.user);
    if (answer.organization) this.storeOrganization(answer.organization);
    return answer;
  }

  // For the route guards: true, or the page that must come first.
  readonly isAuthenticated = (address?: string) => this.toGuardResult(decide.isAuthenticated(storedSessionState(), address));
  readonly isNotAuthenticated = () => this.toGuardResult(decide.isNotAuthenticated(storedSessionState()));
  readonly isSettingUp = (address: string) => this.toGuardResult(decide.isSettingUp(storedSessionState(), address));
  readonly isCategoriesSelected = () => this.toGuardResult(decide.isCategoriesSelected(storedSessionState()));
  readonly userOrgListSelection = () => this.toGuardResult(decide.userOrgListSelection(storedSessionState()));
  readonly hasOrganization = () => this.toGuardResult(decide.hasOrganization(storedSessionState()));

  async nextOnboardingStep(): Promise<true | UrlTree> {
    const decision = decide.isOnBoarded(storedSessionState());
    return this.toGuardResult(decision === 'look up the phone' ? await this.hasExistingOrg() : decision);
  }
  /** Returns true if the user has a phone number and an organisation. Otherwise opens the page where they add what is missing. */
  async isOnBoarded(): Promise<boolean> {
    const next = await this.nextOnboardingStep();
    if (next === true) return true;
    void this.nav.navigateForward(next);
    return false;
  }

  /** For a user without a business: the page with the businesses that have their phone number, or the form for a new one. */
  private async hasExistingOrg(): Promise<Decision> {
    const phone = storage.record('user_cred')?.user_phone_number?.phone_number ?? '';
    try {
      const found = await firstValueFrom(this.web.fetchExistingOrgs({ phone }));
      return found?.length ? ['ExistingUsersListPage'] : ['NewUserOrgCreatePage'];
    } catch {
      // The onboarding page repeats the lookup. Without a redirect, the screen could stay empty.
      return ['NewUserOnboardingPage'];
    }
  }

  private toGuardResult(decision: Decision): true | UrlTree {
    if (decision === true) return true;
    const [page, ...segments] = decision;
    return this.router.createUrlTree([`/${routingURL[page]}`, ...segments]);
  }
}
