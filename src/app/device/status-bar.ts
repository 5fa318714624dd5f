import { Injectable } from '@angular/core';
import { SystemBars, SystemBarsStyle, SystemBarType } from '@capacitor/core';
import type { ModalKey } from '@app/core/modals';
import type { RouteKey } from '@app/services/routing-navigation.modal';
import { isAndroid, isNativeApp } from './phone';

const WHITE = '#fff';
export const GREEN = '#70a753';
export const BLUE = '#067bc2';
const RED = '#E96E79';
const WALLET = '#a5ec8b';
/** The colours with light text. All others have dark text. */
const WITH_LIGHT_TEXT: readonly string[] = [BLUE, RED];

/** The bar's colour on each page and modal where it isn't white. The market's tabs and the video player set theirs themselves. */
const COLOURS: Record<string, string | undefined> = {
  ChooseLanguagePage: '#edf1ff',
  FeedPage: GREEN,
  PostDetailViewPage: '#181818',
  ChatDetailPage: GREEN,
  SecuredServicesPage: GREEN,

  // Membership tiers
  UpgradeBenefitsPage: BLUE,
  CreateBusinessFormPage: BLUE,
  BusinessCreateUploadImagesPage: BLUE,
  ProfileVerificationPage: BLUE,
  BusinessCardImageModalPage: BLUE,
  UpgradeSuccessfullyPage: BLUE,

  // Orders
  OmsMyOrderTransactionDetailPage: GREEN,
  OmsOrderWithdrawPage: GREEN,

  // Wallet and credit line
  VirtualAccountDetailPage: '#aeef96',
  TransactionListPage: WALLET,
  TransactionDetailsPage: '#f7e198',
  MyPaymentRequestListPage: WALLET,
  WithdrawnPage: WALLET,
  AddAccountPage: WALLET,
  PgDashboardPage: '#b6f69f',

  // After something was completed
  RfqSuccesfullyPage: GREEN,
  ServiceSuccessfullyPage: GREEN,
  OrderInitiatedSuccessfullyPage: GREEN,
  OmsOrderPlacedSuccessfullyPage: GREEN,
  OrderSuccessfullyPage: GREEN,
  OmsOrderCloseInitiatedPage: RED,
  OmsOrderCloseSuccessfullyPage: RED,
  MoneyAddedSuccessfullyPage: GREEN,
  PaymentSuccessfullyPage: GREEN,
  WithdrawalSuccessfulPage: GREEN,
  PgDocumentSubmittedSucessfullyPage: GREEN,
  LoanRepaymentSuccessfullyPage: GREEN,
  BnplLoanDisbursalStatusPage: GREEN,
} satisfies Partial<Record<RouteKey | ModalKey, string>>;

/** The phone's status bar above the page. In a browser, its colour becomes that of the browser's frame. */
@Injectable({ providedIn: 'root' })
export class StatusBar {
  colour: string = WHITE;

  /** Shows the colour of the page or modal with this key. */
  showFor(key: string): void {
    this.setColour(COLOURS[key] ?? WHITE);
  }
  setColour(colour: string): void {
    this.colour = colour;
    document.querySelector('meta[name="theme-color"]')?.setAttribute('content', colour);
    // The page extends below the status bar and paints its background.
    document.documentElement.style.setProperty('--zg-status-bar', colour);
    this.setTextShade(WITH_LIGHT_TEXT.includes(colour) ? 'light' : 'dark');
  }
  setTextShade(shade: 'dark' | 'light'): void {
    if (!isNativeApp()) return;
    // `Dark` stands for a dark bar, so its text is light.
    const style = shade === 'light' && !isBarAlwaysWhite() ? SystemBarsStyle.Dark : SystemBarsStyle.Light;
    void SystemBars.setStyle({ bar: SystemBarType.StatusBar, style });
  }
}

/** Android web views before version 140 begin below the bar. The white window shows there, on which light text can't be read. */
const isBarAlwaysWhite = (): boolean => isAndroid() && Number(/Chrome\/(\d+)/.exec(navigator.userAgent)?.[1]) < 140;
