import { effect, inject, Injectable, Injector, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { FormGroup } from '@angular/forms';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, Subject, type Subscription } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { pendingBack } from '@app/core/history-nav';
import { Overlays } from '@app/core/overlays';
import { PendingRequest } from '@app/core/pending-request';
import { firstPicture } from '@app/core/pictures';
import { rememberView } from '@app/core/remember-page';
import { serverMessage, tapMessage } from '@app/core/server-message';
import { isAbroad, rememberSession } from '@app/core/session';
import { LOGOUT_WIPE, storage } from '@app/core/storage';
import { storedFiles } from '@app/core/stored-files';
import { highest, keepAbove, otherToasts, loadToastController } from '@app/core/toasts';
import { PhoneInfo } from '@app/device/phone';
import { PictureSource } from '@app/device/picture-source';
import { StatusBar } from '@app/device/status-bar';
import type { StoredFile } from '@app/records/app';
import type { Profile, User, UserDataBundle } from '@app/records/people';
import { ChatService } from './chat.service';
import { MalaysiaService } from './malaysia.service';
import { routingURL } from './routing-navigation.modal';
import { dataURItoBlob } from './util/data-url';
import { firstFormError, type FormErrorDescription } from './util/form-error';
import { byteToKb, debounce, getRunning, loanConsentStatus, nFormatter } from './util/formats';
import { upgradeStep } from './util/tier-upgrade';
import { TradesSession } from './trades-session';
import { WebService } from './web.service';

type LegalType = Profile['legalTypeId'];

/** The text to start a chat with, and the requirement it is about. */
interface ChatSubject {
  message?: string;
  req_id?: string;
  req_type?: string;
}

/** The same message within this many milliseconds is shown once: several requests often fail for one reason. */
const REPEAT_PERIOD = 1000;

/** Shared helpers of the pages: toasts, the session's records, pictures, and navigation to other areas. */
@Injectable({ providedIn: 'root' })
export class UtilService {
  private readonly web = inject(WebService);
  private readonly auth = inject(AuthService);
  private readonly chat = inject(ChatService);
  private readonly malaysia = inject(MalaysiaService);
  private readonly nav = inject(NavController);
  private readonly routes = inject(Router);
  private readonly overlays = inject(Overlays);
  private readonly injector = inject(Injector);
  private readonly statusBar = inject(StatusBar);
  private readonly pictures = inject(PictureSource);
  private readonly phone = inject(PhoneInfo);

  /** Emits when the user has moved money or answered a task, so that pages with balances or debts reload. */
  readonly isVirtualPage = new Subject<true>();
  /** A new captcha picture for the login page, as Base64. */
  readonly otpRefresh = new Subject<string>();
  /** Emits when the directors' KYC continues, so that pages with its state reload. */
  readonly isKycFormResume = new Subject<true>();
  /** Emits when the stored membership tier is up to date again. */
  readonly tierRefreshed = new Subject<void>();

  readonly nFormatter = nFormatter;
  readonly getRunning = getRunning;
  readonly byteToKb = byteToKb;
  readonly loanConsentStatus = loanConsentStatus;
  readonly debounce = debounce;
  readonly dataURItoBlob = dataURItoBlob;

  private lastToast = { text: '', at: 0 };
  private readonly underWay = new Set<string>();
  /** The KYC form was opened during an upgrade to a higher tier, which continues by itself afterwards. */
  private isUpgrading = false;

  constructor() {
    // The app was closed during the logout, so this completes it.
    if (storage.has('isLoggingOut')) this.clearUserData();
    if (storage.has('isTradesSessionOpen')) void inject(TradesSession).end();
    void this.initForceLogout();
    // Otherwise the home page would first show the old balance.
    this.isVirtualPage.subscribe(() => storage.remove('homeMoney'));
  }

  // Toasts and the phone's status bar

  /** `work` is what the toast describes as in progress. The toast closes when it ends, and doesn't open if it has already ended. */
  async presentToast(message?: string | null, work?: Promise<unknown>): Promise<void> {
    if (!message) return;
    const { text, at } = this.lastToast;
    if (!work && text === message && Date.now() - at < REPEAT_PERIOD) return;
    this.lastToast = { text: message, at: Date.now() };
    let isOver = false;
    const end = work?.catch(() => undefined).then(() => (isOver = true));
    const { ToastController } = await loadToastController();
    // A toast must not cover the buttons of a dialog, nor a bar at the bottom of the page. Dialogs that are closing don't count.
    const isOverDialog = !!document.querySelector('.zg-dialog:not([inert])');
    const bars = [...document.querySelectorAll<HTMLElement>('app-act, app-tab-bar')].filter(bar => bar.getClientRects().length);
    const below = highest([...bars.slice(-1), ...otherToasts(message)])?.getBoundingClientRect().top ?? innerHeight;
    if (isOver) return;
    const toast = await this.injector.get(ToastController).create({ message, duration: 2000, position: isOverDialog ? 'top' : 'bottom' });
    // Measured before the toast is created, because the bar may disappear with its page until then.
    if (below < innerHeight) toast.style.setProperty('--ion-safe-area-bottom', `${innerHeight - below}px`);
    await toast.present();
    // Taps go through the toast to what it covers.
    toast.shadowRoot?.querySelector<HTMLElement>('.toast-wrapper')?.style.setProperty('pointer-events', 'none');
    const bar = bars.at(-1);
    if (bar && !isOverDialog) keepAbove(toast, bar);
    void end?.then(() => toast.dismiss());
  }
  /** Shows the error message of the first invalid field. */
  validateInput(form: FormGroup, texts: readonly FormErrorDescription[]): void {
    const error = firstFormError(form, texts);
    if (error !== undefined) void this.presentToast(error);
  }
  /** Colours the phone's status bar, with text that is legible on it. */
  getStatusBar(colour: string): void {
    this.statusBar.setColour(colour);
  }
  getStatusBartextDark(): void {
    this.statusBar.setTextShade('dark');
  }
  getStatusBartext(): void {
    this.statusBar.setTextShade('light');
  }

  // The session

  getSnOrgProfile(): Profile | undefined {
    return storage.record('sn-org-profile');
  }
  /** Only for analytics: the number may not be confirmed yet. */
  getPaymentVerifiedPhoneNumber(): string {
    const recordedPhone = storage.record('organization')?.organization_transaction_phone_number;
    return storage.text('ZPAY_REF_NUM') || (recordedPhone?.verification ? recordedPhone.phone_number : '');
  }

  /**
   * Reloads the user, the organisation and the business profile. The KYC form passes its user, the states of the bank statements and a
   * function that closes it; the response then opens the next step of the KYC. Unsubscribing cancels that, too.
   */
  getUserData(kycUser?: User, bankStatements: readonly { status?: string }[] = [], closeForm?: () => Promise<unknown>): Subscription {
    const isCompleted = storage.text('OrgUpdateUserData') === 'true';
    const continuingUser = kycUser?._id && !this.isUpgrading ? kycUser : undefined;
    const isCurrent = rememberSession();
    return this.web.getUserDataByRealm().subscribe({
      next: answer => {
        if (!answer || !isCurrent()) return;
        this.storeUserData(answer);
        if (isCompleted) {
          storage.remove('OrgUpdateUserData');
          void closeForm?.();
          void this.nav.navigateBack(`/${routingURL.HomePage}`);
        } else if (continuingUser) void this.continueKyc(continuingUser, bankStatements, closeForm);
        else void closeForm?.();
      },
      error: (failure: unknown) => {
        // Closes the form, so that the user can't submit the same data again.
        void closeForm?.();
        // Only in this case is the user waiting for the response.
        if (isCompleted && isCurrent()) void this.presentToast(serverMessage(failure));
      },
    });
  }
  private storeUserData({ user, organization, snOrgProfile }: UserDataBundle): void {
    // A record missing from the response was not deleted, so the stored one stays. Only the profile of another business is removed.
    const isOther = !!organization && organization._id !== storage.record('organization')?._id;
    if (user) storage.setRecord('user_cred', user);
    if (snOrgProfile || isOther) storage.setRecord('sn-org-profile', snOrgProfile);
    if (organization) this.auth.storeOrganization(organization);
    if (organization?.realm_identifier) storage.setText('realmIdentifier', organization.realm_identifier);
    if (user?.default_realm_identifier) storage.setText('userRealmIdentifier', user.default_realm_identifier);
    if (user?.registry_user_id) storage.setText('systemUserId', user.registry_user_id);
  }
  private async continueKyc(
    asked: User,
    bankStatements: readonly { status?: string }[],
    closeForm: () => Promise<unknown> = () => this.overlays.close(),
  ): Promise<void> {
    await closeForm();
    // Closing the form may navigate back to another page, which must finish first.
    await pendingBack(this.routes);
    const isRejected = asked.user_kyc_status === 'Rejected';
    const needsStatement = isRejected
      ? bankStatements[0]?.status === 'REJECTED'
      : this.getSnOrgProfile()?.kycRequestedBy?._id === asked._id;
    if (isAbroad()) void this.nav.navigateForward(`/${routingURL.DirectorsKycVerificationPage}`);
    else if (needsStatement) void this.openFinancialProof();
    else if (isRejected) void this.nav.navigateForward(`/${routingURL.PgProcessingYourApplicationPage}`);
    else void this.nav.navigateForward(`/${routingURL.DirectorsKycVerificationPage}`);
  }

  /** Reloads the membership tier and its allowances in the background. Until then, the old ones stay in storage. */
  getBucketDetails(): void {
    void this.refreshTier().catch(() => undefined);
  }
  private async refreshTier(): Promise<void> {
    const isCurrent = rememberSession();
    const { value } = await firstValueFrom(this.auth.getBucketDetail());
    if (!this.auth.hasToken()) return;
    const usage = await firstValueFrom(this.auth.getCurrentBucketAddOnDetail());
    if (!usage?.current_bucket || !isCurrent()) return;
    const buckets = value.credibility_journey ?? [];
    const current_bucket = buckets.find(b => b.bucket_name === usage.current_bucket?.bucket_name);
    storage.setRecord('BucketDetails', { buckets, current_bucket, addon_details: usage.response });
    this.tierRefreshed.next();
  }

  /** Logs out. */
  clearCookie(): void {
    this.clearUserData();
    this.chat.closeSocketConnection();
    void this.nav.navigateRoot(`/${routingURL.LandingPagePage}`);
  }

  /** Removes all of the user's data from the phone. */
  private clearUserData(): void {
    storage.remove(...LOGOUT_WIPE);
    storedFiles.clear();
  }

  /** Two old builds kept sessions that are no longer valid; each of their installations is logged out once. */
  private async initForceLogout(): Promise<void> {
    if (!(await this.isForceLogoutBuild())) return;
    if (!storage.has('doForceLogout')) storage.setText('doForceLogout', '1');
    this.doForceLogout();
  }
  private doForceLogout(): void {
    if (storage.text('doForceLogout') !== '1') return;
    storage.setText('doForceLogout', '0');
    this.clearCookie();
  }
  async isForceLogoutBuild(): Promise<boolean> {
    try {
      const [version, { platform }] = await Promise.all([this.auth.getVersionNumber(), this.phone.describe()]);
      return version === (platform === 'Android' ? '0.0.28' : '0.0.18') && ['Android', 'iOS', ''].includes(platform);
    } catch {
      return false;
    }
  }

  // Pictures

  /** A picture from the phone's library as a data URL. Like the methods below, it resolves to '' when the user cancels. */
  imagePicker(): Promise<string> {
    return this.pictures.fromLibrary().catch(() => '');
  }
  imagePickerCamera(): Promise<string> {
    return this.pictures.fromCamera().catch(() => '');
  }
  /** The URL of a cropped picture, which `PictureSource.read` turns into a data URL. */
  imagePickWithCrop(): Promise<string> {
    return this.pictures.cropped().catch(() => '');
  }
  async uploadBase64File(dataUrl: string): Promise<StoredFile> {
    // The user cancelled the picker, so there is no error message.
    if (!dataUrl) throw new Error('No picture was chosen');
    try {
      const form = new FormData();
      form.append('file', dataURItoBlob(dataUrl), 'Test.jpeg');
      return await this.fileUpload(form);
    } catch (failure) {
      window.alert(serverMessage(failure));
      throw failure;
    }
  }
  async fileUpload(form: FormData): Promise<StoredFile> {
    try {
      return await firstValueFrom(this.web.fileUpload(form));
    } catch (failure) {
      window.alert(`fileUpload Err ${serverMessage(failure)}`);
      throw failure;
    }
  }
  getMedia(list: readonly unknown[] | null | undefined, type: string): string {
    return firstPicture(list, type) ?? 'assets/goods/general.svg';
  }

  // Navigation to other areas

  /**
   * Opens the chat with another business, optionally with a text to send and its subject. `report` runs just before. Resolves when the chat
   * opens or fails to.
   */
  async chatDetail(organizationId: string, report?: () => void, about?: ChatSubject): Promise<void> {
    if (!this.auth.hasToken()) return void this.nav.navigateForward(`/${routingURL.LoginPage}`);
    await this.once(`chat ${organizationId}`, async () => {
      report?.();
      const isHere = rememberView();
      const { room_id } = (await new PendingRequest().send(this.chat.getChatRoom(organizationId)))!;
      if (isHere()) await this.enterChat(room_id, about);
    });
  }
  async enterChat(room: string, about?: ChatSubject): Promise<void> {
    await this.nav.navigateForward([`/${routingURL.ChatDetailPage}`, room, ...(about ? [about] : [])]);
  }

  /** Opens the business's next step towards a membership tier. `profile` is its record, if the caller has loaded it. */
  async upgradeToSilver(tierKey: string | undefined, profile?: { legalTypeId?: LegalType } | null): Promise<void> {
    await this.once('upgrade', async () => {
      const organization = storage.record('organization');
      const isHere = rememberView();
      const [{ invitationDataList }, { legalTypeId: legalType }] = await Promise.all([
        firstValueFrom(this.malaysia.getPartnersList(organization?._id ?? '')),
        // Without the profile, the legal type would seem to be missing, and the user would have to enter it again.
        profile ?? firstValueFrom(this.web.getProfileDetail(storage.record('sn-org-profile')?._id ?? '')).then(({ data }) => data),
      ]);
      if (!isHere()) return;
      switch (upgradeStep(organization, storage.record('user_cred'), !!invitationDataList?.length, legalType)) {
        case 'business type':
          return this.navigateToSelectBusinessType();
        case 'directors':
          return void this.nav.navigateForward(`/${routingURL.DirectorsKycVerificationPage}`);
        case 'benefits':
          return this.openBenefits(tierKey);
        case 'KYC form':
          return void this.kycFormRedirection(legalType, tierKey);
      }
    });
  }
  async kycFormRedirection(legalType: LegalType, tierKey: string | undefined): Promise<void> {
    this.isUpgrading = true;
    const inputs = { task_key: legalType?.legal_type_key, businessTypeId: legalType?._id, fromPage: 'bcjDocumentUpload' };
    const isSubmitted = await this.overlays.modal('PaymentGuaranteeFormPage', inputs).finally(() => (this.isUpgrading = false));
    if (isSubmitted) this.openBenefits(tierKey);
  }
  private openBenefits(tierKey = ''): void {
    void this.nav.navigateForward([`/${routingURL.UpgradeBenefitsPage}`, tierKey]);
  }
  navigateToSelectBusinessType(): void {
    void this.nav.navigateForward(`/${routingURL.MpBusinessTypePage}`, { queryParams: { fromPage: 'bcjDocumentUpload' } });
  }
  async openFinancialProof(): Promise<void> {
    await this.overlays.modal('FinancialProofPage');
  }

  /**
   * Runs the work of a tap. Further taps are ignored until it ends, and a failure is shown in a toast. After 5 seconds, the message begins
   * with `actionName`, because the user may be doing something else by then.
   */
  async once(key: string, work: () => Promise<void>, actionName = ''): Promise<void> {
    if (this.underWay.has(key)) return;
    this.underWay.add(key);
    const begin = Date.now();
    try {
      await work();
    } catch (failure) {
      const message = tapMessage(failure);
      void this.presentToast(actionName && Date.now() - begin > 5000 ? `${actionName}: ${message}` : message);
    } finally {
      this.underWay.delete(key);
    }
  }
}

/** Calls `load` whenever `isVirtualPage` emits. A hidden page isn't rendered, so its effect runs when the page shows again. */
export function whenMoneyMoves(load: () => void): void {
  const moved = toSignal(inject(UtilService).isVirtualPage, { equal: () => false });
  effect(() => moved() && untracked(load));
}
