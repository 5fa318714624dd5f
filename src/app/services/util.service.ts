import { effect, inject, Injectable, Injector, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { FormGroup } from '@angular/forms';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, Subject, type Subscription } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { turningBack } from '@app/core/history-nav';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
import { firstPicture } from '@app/core/pictures';
import { rememberView } from '@app/core/remember-page';
import { serverMessage, tapMessage } from '@app/core/server-message';
import { isAbroad, rememberSession } from '@app/core/session';
import { LOGOUT_WIPE, storage } from '@app/core/storage';
import { storedFiles } from '@app/core/stored-files';
import { highest, keepAbove, otherToasts, toasts } from '@app/core/toasts';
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

/** The text that a chat opens with, and the requirement it is about. */
interface ChatSubject {
  message?: string;
  req_id?: string;
  req_type?: string;
}

/** Calls that fail for the same reason within so many milliseconds are one failure to whoever reads of it. */
const AT_ONCE = 1000;

/** What nearly every page uses: messages, the session's records, pictures, and the ways into other areas. */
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

  /** Its user has moved money: pages with balances or debts load anew. */
  readonly isVirtualPage = new Subject<true>();
  /** A new captcha picture for the login page, as Base64. */
  readonly otpRefresh = new Subject<string>();
  /** The directors' KYC goes on: pages that show its state load again. */
  readonly isKycFormResume = new Subject<true>();
  /** The stored tier is the present one again. */
  readonly tierRefreshed = new Subject<void>();
  /** A document is being downloaded for a framed page, so its further requests wait. */
  isDownloadPopupAvailable = false;

  readonly nFormatter = nFormatter;
  readonly getRunning = getRunning;
  readonly byteToKb = byteToKb;
  readonly loanConsentStatus = loanConsentStatus;
  readonly debounce = debounce;
  readonly dataURItoBlob = dataURItoBlob;

  /** The last message. */
  private said = { text: '', at: 0 };
  private readonly underWay = new Set<string>();
  /** The KYC form was opened on the way to a higher tier, which goes on by itself. */
  private isUpgrading = false;

  constructor() {
    // The app was closed while it was logging out.
    if (storage.has('isLoggingOut')) this.forget();
    if (storage.has('isTradesSessionOpen')) void inject(TradesSession).end();
    void this.initForceLogout();
    // The home would begin with the balance from before.
    this.isVirtualPage.subscribe(() => storage.remove('homeMoney'));
  }

  // Messages and the phone's status bar

  /** `work`: what it speaks of as under way. The toast goes with it, and doesn't come any more when that is over. */
  async presentToast(message?: string | null, work?: Promise<unknown>): Promise<void> {
    if (!message) return;
    const { text, at } = this.said;
    if (!work && text === message && Date.now() - at < AT_ONCE) return;
    this.said = { text: message, at: Date.now() };
    let isOver = false;
    const end = work?.catch(() => undefined).then(() => (isOver = true));
    const { ToastController } = await toasts();
    // The buttons of a dialog stay in reach below it, and a page's own bar at the bottom. One that is closing has no say.
    const isOverDialog = !!document.querySelector('.zg-dialog:not([inert])');
    const bars = [...document.querySelectorAll<HTMLElement>('app-act, app-tab-bar')].filter(bar => bar.getClientRects().length);
    const below = highest([...bars.slice(-1), ...otherToasts(message)])?.getBoundingClientRect().top ?? innerHeight;
    if (isOver) return;
    const toast = await this.injector.get(ToastController).create({ message, duration: 2000, position: isOverDialog ? 'top' : 'bottom' });
    // Measured here, since a bar may go with its page before the toast shows.
    if (below < innerHeight) toast.style.setProperty('--ion-safe-area-bottom', `${innerHeight - below}px`);
    await toast.present();
    // A tap on what it lies over reaches that.
    toast.shadowRoot?.querySelector<HTMLElement>('.toast-wrapper')?.style.setProperty('pointer-events', 'none');
    const bar = bars.at(-1);
    if (bar && !isOverDialog) keepAbove(toast, bar);
    void end?.then(() => toast.dismiss());
  }
  /** Says what is wrong with the first field that isn't right. */
  validateInput(form: FormGroup, texts: readonly FormErrorDescription[]): void {
    const error = firstFormError(form, texts);
    if (error !== undefined) void this.presentToast(error);
  }
  getStatusBar(colour: string): void {
    this.statusBar.colour(colour);
  }
  /** Dark text, for a light bar. */
  getStatusBartextDark(): void {
    void this.statusBar.text('dark');
  }
  /** Light text, for a dark bar. */
  getStatusBartext(): void {
    void this.statusBar.text('light');
  }

  // The session

  getSnOrgProfile(): Profile | undefined {
    return storage.record('sn-org-profile');
  }
  getPaymentVerifiedPhoneNumber(): string {
    const onRecord = storage.record('organization')?.organization_transaction_phone_number;
    return storage.text('ZPAY_REF_NUM') || (onRecord?.verification ? onRecord.phone_number : '');
  }

  /**
   * Fetches user, organisation and business profile again. The KYC form passes the user it has asked about, the state of
   * the bank statements and how to close it, and the answer then leads on to the next step of the KYC. What it returns
   * ends with it.
   */
  getUserData(asked?: User, bankStatements: readonly { status?: string }[] = [], closeForm?: () => Promise<unknown>): Subscription {
    const isCompleted = storage.text('OrgUpdateUserData') === 'true';
    const leadsOn = asked?._id && !this.isUpgrading ? asked : undefined;
    const isCurrent = rememberSession();
    return this.web.getUserDataByRealm().subscribe({
      next: answer => {
        if (!answer || !isCurrent()) return;
        this.storeUserData(answer);
        if (isCompleted) {
          storage.remove('OrgUpdateUserData');
          void closeForm?.();
          void this.nav.navigateBack(`/${routingURL.HomePage}`);
        } else if (leadsOn) void this.continueKyc(leadsOn, bankStatements, closeForm);
        else void closeForm?.();
      },
      error: (failure: unknown) => {
        // What was sent can't stay open to be sent again.
        void closeForm?.();
        // Only then does the user wait for it.
        if (isCompleted && isCurrent()) void this.presentToast(serverMessage(failure));
      },
    });
  }
  private storeUserData({ user, organization, snOrgProfile }: UserDataBundle): void {
    // An answer that leaves something out doesn't say that it is gone; only another business takes its profile along.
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
    // Whoever opened the form may lead back to another page, which still loads.
    await turningBack(this.routes);
    const isRejected = asked.user_kyc_status === 'Rejected';
    const needsStatement = isRejected
      ? bankStatements[0]?.status === 'REJECTED'
      : this.getSnOrgProfile()?.kycRequestedBy?._id === asked._id;
    if (isAbroad()) void this.nav.navigateForward(`/${routingURL.DirectorsKycVerificationPage}`);
    else if (needsStatement) void this.openFinancialProof();
    else if (isRejected) void this.nav.navigateForward(`/${routingURL.PgProcessingYourApplicationPage}`);
    else void this.nav.navigateForward(`/${routingURL.DirectorsKycVerificationPage}`);
  }

  /** Fetches the tier and its allowances again. It doesn't wait: who reads them next still finds the earlier ones. */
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
    this.forget();
    this.chat.closeSocketConnection();
    void this.nav.navigateRoot(`/${routingURL.LandingPagePage}`);
  }

  /** Nothing of the user stays on the phone. */
  private forget(): void {
    storage.remove(...LOGOUT_WIPE);
    storedFiles.clear();
  }

  /** Two old builds kept sessions that no longer fit; each installation of them is logged out once. */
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

  /** A picture of the phone's library as a data URL. Like those below it is an empty text when the user chose none. */
  imagePicker(): Promise<string> {
    return this.pictures.fromLibrary().catch(() => '');
  }
  imagePickerCamera(): Promise<string> {
    return this.pictures.fromCamera().catch(() => '');
  }
  /** The address of a cropped picture, which `PictureSource.read` turns into a data URL. */
  imagePickWithCrop(): Promise<string> {
    return this.pictures.cropped().catch(() => '');
  }
  async uploadBase64File(dataUrl: string): Promise<StoredFile> {
    // Nothing was picked: like a cancelled picker on a phone, that needs no message.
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

  // Ways into other areas

  /**
   * Opens the chat with another business, reported just before, if need be with a text to send and what it is about. The
   * answer comes when the chat opens or can't.
   */
  async chatDetail(organizationId: string, report?: () => void, about?: ChatSubject): Promise<void> {
    if (!this.auth.hasToken()) return void this.nav.navigateForward(`/${routingURL.LoginPage}`);
    await this.once(`chat ${organizationId}`, async () => {
      report?.();
      const isHere = rememberView();
      const { room_id } = (await new Patience().answer(this.chat.getChatRoom(organizationId)))!;
      if (isHere()) await this.enterChat(room_id, about);
    });
  }
  async enterChat(room: string, about?: ChatSubject): Promise<void> {
    await this.nav.navigateForward([`/${routingURL.ChatDetailPage}`, room, ...(about ? [about] : [])]);
  }

  /** Takes the business to its next step on the way to the given tier. `profile`: its record, where it has come. */
  async upgradeToSilver(tierKey: string | undefined, profile?: { legalTypeId?: LegalType } | null): Promise<void> {
    await this.once('upgrade', async () => {
      const organization = storage.record('organization');
      const isHere = rememberView();
      const [{ invitationDataList }, { legalTypeId: legalType }] = await Promise.all([
        firstValueFrom(this.malaysia.getPartnersList(organization?._id ?? '')),
        // Without it the business would seem to have no legal type, and be asked for it again.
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
   * What a tap starts: a second tap before its end does nothing, and a failure is told. `deed` names it to a user who has
   * gone on to something else meanwhile.
   */
  async once(what: string, work: () => Promise<void>, deed = ''): Promise<void> {
    if (this.underWay.has(what)) return;
    this.underWay.add(what);
    const begin = Date.now();
    try {
      await work();
    } catch (failure) {
      const said = tapMessage(failure);
      void this.presentToast(deed && Date.now() - begin > 5000 ? `${deed}: ${said}` : said);
    } finally {
      this.underWay.delete(what);
    }
  }
}

/** What a page says of balances or debts is old once its user has moved money. A covered page isn't drawn: it loads as it shows again. */
export function whenMoneyMoves(load: () => void): void {
  const moved = toSignal(inject(UtilService).isVirtualPage, { equal: () => false });
  effect(() => moved() && untracked(load));
}
