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
import type { CodeAnswer, SignInAnswer, UserOrganization } from '@app/records/sign-in';
import { ChatService } from '@app/services/chat.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { bucketDetail } from './bucket-detail';
import { decide, type Decision, storedSituation } from './guard/decisions';

const { baseurl, social_network_base_url } = bases;

export const TRADER_TYPES = ['Importer', 'Exporter', 'Supplier', 'FF', 'CHA', 'Local transporter'];

/** What a business may still do in its tier. */
interface TierUsage {
  current_bucket?: { bucket_name: string };
  response: Partial<Record<LimitedAction, Allowance>>;
}

/** Signing in, who is signed in, and where that lets the user go. */
@Injectable({ providedIn: 'root' })
export class AuthService extends BackEnd {
  private readonly router = inject(Router);
  private readonly nav = inject(NavController);
  private readonly web = inject(WebService);
  private readonly voriz = inject(VorizApiService);
  private readonly chat = inject(ChatService);
  private readonly phone = inject(PhoneInfo);

  readonly generateOTP = (channel: string, body: { email: string; captchaText?: string }) =>
    this.post<CodeAnswer>(baseurl, path`/auth/generate-otp/${channel}`, body);
  readonly loginWithOTP = (body: { email: string; otp: number }, channel: string) =>
    this.post<SignInAnswer>(baseurl, path`/auth/otp-login/${channel}`, body);
  /** Joins a business that has asked the user to, or tells it that they don't want to. */
  readonly answerInvitation = (organization: string, isAccepted: boolean) =>
    this.post<unknown>(baseurl, path`/user/invitations/${organization}`, { isAccepted });
  readonly getDeviceId = (
    body:
      | { user_mode: 'portal-user'; device_id: string; user_id: string }
      | { user_mode: 'guest'; device_id: string; location: string; traderType: string },
  ) => this.post<unknown>(baseurl, '/user/save-user-device', body);
  readonly getLoginImage = (key: 'landing-image' | 'login-image' | 'banner-image') =>
    this.get<{ location?: string }>(social_network_base_url, path`/global/image-url/${key}`);

  readonly getBucketDetail = () => this.voriz.zoltraSystemConfig<{ value: { credibility_journey?: Tier[] } }>({ key: 'user-bucket' });
  readonly getYourLimitPopUpContent = () =>
    this.voriz.zoltraSystemConfig<{ value: { silver_popup_details?: LimitText[] } }>({ key: 'popup' });
  readonly getCurrentBucketAddOnDetail = () => this.get<TierUsage>(social_network_base_url, '/user-bucket/addon-detail');

  /** The tiers that a new sign-in starts with. */
  readonly getBasicTempData = (): BucketDetails => bucketDetail();
  readonly checkAllowedTraderTypes = (traderType: string | undefined): boolean => TRADER_TYPES.includes(traderType ?? '');
  /** Whoever is told to use the website can't go on here: a type that an answer leaves out is no reason for it. */
  readonly isServed = (profile: Profile | undefined): boolean => !profile?.trader_type || this.checkAllowedTraderTypes(profile.trader_type);

  readonly hasToken = (): boolean => storage.has('accessToken');
  readonly isGuest = (): boolean => storage.text('userMode') === 'Guest';
  readonly isOrgAvailable = (): boolean => storage.has('organization');
  readonly isOrgProfileAvailable = (): boolean => storage.has('sn-org-profile');
  readonly isUserPhoneAvailable = (): boolean => !!storage.record('user_cred')?.user_phone_number?.phone_number;

  /** The installed version. Where it can't be read, the build that never told it. */
  async getVersionNumber(): Promise<string> {
    try {
      return await this.phone.version();
    } catch {
      return (await this.phone.describe()).platform === 'Android' ? '0.0.28' : '0.0.18';
    }
  }

  /** Keeps who has signed in, and nothing of who was here before. */
  storeSignIn(answer: SignInAnswer): void {
    const { country } = storage.record('guestConfiguration') ?? {};
    storage.remove(...SIGN_IN_WIPE);
    // The sign-up begins where a guest has said that their business is.
    storage.setRecord('country_selected', country);
    // What a session that has ended left for its owner is nobody else's.
    const isOther = storage.has('ownerUserId') && storage.text('ownerUserId') !== answer.owner_user_id;
    if (isOther) storage.remove(...OTHERS_WIPE);
    // Whoever comes back after their session has ended finds what they were writing, and so does a guest.
    const writer = storage.record('drafts')?.user;
    if (writer && writer !== answer.user.registry_user_id) storage.remove('drafts');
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
   * Keeps the business that the user works in: everything that stores an organisation does it through here. Its
   * currency comes with it; and when it takes the place of another, the chat goes on in its name.
   */
  storeOrganization(organization: Organization): void {
    const { _id: before, organization_currency: currency } = storage.record('organization') ?? {};
    storage.setRecord('organization', organization);
    // Who corrects the country of their business counts in another one from then on.
    const isSame = before === organization._id && currency?._id === organization.organization_currency?._id;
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
      error: () => undefined, // The next refresh of the session asks again.
    });
  }

  /** The form that somebody without product lines wants to fill in. */
  wantedAfterLines = '';
  /** Whoever signs in now finds this page over the home. */
  comeBackTo(address: string): void {
    storage.remove('pageLeft');
    storage.setText('pageWanted', address === `/${routingURL.HomePage}` ? '' : address);
  }
  openWanted(): void {
    const [business, ...left] = storage.text('pageLeft').split('/');
    // A form that was open for one business would take what its user remembers of it for another one.
    const isSame = !business || business === storage.record('organization')?._id;
    const address = storage.text('pageWanted') || (isSame && left.length ? `/${left.join('/')}` : '');
    storage.remove('pageWanted', 'pageLeft');
    if (address) void this.nav.navigateForward(address);
  }

  /** Works on in another business of the user. */
  chooseOrganization({ organization_id, snOrgProfileData }: UserOrganization): void {
    const organization = { ...organization_id, id: organization_id._id };
    // From now on every request says which of the businesses it is for.
    storage.setText('organizationInUse', organization.realm_identifier);
    storage.setText('realmIdentifier', organization.realm_identifier);
    storage.setRecord('sn-org-profile', snOrgProfileData && { ...snOrgProfileData, organization_id: organization });
    storage.remove('userOrganizations', 'userSelectedOrganization');
    this.storeOrganization(organization);
  }

  /** Fetches user, organisation and business profile again and keeps what the answer holds. */
  async getOrgProfile(): Promise<Profile | undefined> {
    return (await this.refresh())?.snOrgProfile;
  }

  /** Where a user goes who has just signed in. */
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

  /** Nothing when the session has changed in the meantime. */
  private async refresh(): Promise<UserDataBundle | undefined> {
    const isCurrent = rememberSession();
    const answer = (await firstValueFrom(this.web.getUserDataByRealm())) ?? {};
    if (!isCurrent()) return undefined;
    if (answer.snOrgProfile) storage.setRecord('sn-org-profile', answer.snOrgProfile);
    if (answer.user) storage.setRecord('user_cred', answer.user);
    if (answer.organization) this.storeOrganization(answer.organization);
    return answer;
  }

  // What the route guards ask: true, or the page that comes first.
  readonly isAuthenticated = (address?: string) => this.answer(decide.isAuthenticated(storedSituation(), address));
  readonly isNotAuthenticated = () => this.answer(decide.isNotAuthenticated(storedSituation()));
  readonly isSettingUp = (address: string) => this.answer(decide.isSettingUp(storedSituation(), address));
  readonly isCategoriesSelected = () => this.answer(decide.isCategoriesSelected(storedSituation()));
  readonly userOrgListSelection = () => this.answer(decide.userOrgListSelection(storedSituation()));
  readonly hasOrganization = () => this.answer(decide.hasOrganization(storedSituation()));

  async nextOnboardingStep(): Promise<true | UrlTree> {
    const decision = decide.isOnBoarded(storedSituation());
    return this.answer(decision === 'look up the phone' ? await this.hasExistingOrg() : decision);
  }
  /** Takes the user to what is still missing of a phone and an organisation. True when nothing is. */
  async isOnBoarded(): Promise<boolean> {
    const next = await this.nextOnboardingStep();
    if (next === true) return true;
    void this.nav.navigateForward(next);
    return false;
  }

  private async hasExistingOrg(): Promise<Decision> {
    const phone = storage.record('user_cred')?.user_phone_number?.phone_number ?? '';
    try {
      const found = await firstValueFrom(this.web.fetchExistingOrgs({ phone }));
      return found?.length ? ['ExistingUsersListPage'] : ['NewUserOrgCreatePage'];
    } catch {
      // The onboarding looks the phone up again; to stay could mean an empty screen.
      return ['NewUserOnboardingPage'];
    }
  }

  private answer(decision: Decision): true | UrlTree {
    if (decision === true) return true;
    const [page, ...segments] = decision;
    return this.router.createUrlTree([`/${routingURL[page]}`, ...segments]);
  }
}
