import { MALAYSIA } from '@app/core/ids';
import type { Announcement, CheckBanner, HostedVideo, Slide, Tile } from '@app/records/hosted';
import { PLATFORM_URL, SAMPLE_VIDEO, PARTNER_URL, picture, pageUrl } from './text';

const tiles: Tile[] = [
  { tittle: 'post-demand', tittle_url: pageUrl('RequirementsCreatePage'), link_type: 'Internal', name: 'megaphone-outline' },
  { tittle: 'add-products', tittle_url: '/add-product', link_type: 'Internal', name: 'cube-outline' },
  { tittle: 'add-your-orders', tittle_url: pageUrl('OmsBusinessListPage'), link_type: 'Internal', name: 'document-text-outline' },
  { tittle: 'loans', tittle_url: pageUrl('ZgLoanDashboardPage'), link_type: 'Internal', name: 'card-outline' },
  {
    tittle: 'apply-for-funding',
    tittle_url: `${PARTNER_URL}/funding`,
    link_type: 'Iframe',
    name: 'business-outline',
    country_id: MALAYSIA,
  },
];

const topBanners: Slide[] = [
  {
    slide_tittle: 'See what importers ask for',
    slide_text: 'New requirements for your goods, every day.',
    slide: picture('lane-in-ae-sea-turmeric'),
    slide_url: '/tabs/requirements',
    link_type: 'Internal',
  },
  {
    slide_tittle: 'Compare freight prices',
    slide_text: 'From your port to your buyer, in one list.',
    slide: picture('lane-my-in-sea-pepper'),
    slide_url: pageUrl('FfLandingPage'),
    link_type: 'Internal',
  },
  {
    slide_tittle: 'News from the trade',
    slide_text: 'Prices, rules and ports, in short.',
    slide: picture('lane-vn-in-air-cashew'),
    slide_url: pageUrl('ZoltraGlobalNewsPage'),
    link_type: 'Internal',
  },
];

const adBanners: Slide[] = [
  {
    slide_tittle: 'Have a partner checked',
    slide_text: 'Know who you deal with before you pay.',
    slide: picture('sign-shield-checkmark-outline'),
    slide_url: pageUrl('BusinessVerificationPage'),
    link_type: 'Internal',
  },
  {
    slide_tittle: 'Get paid before your buyer pays',
    slide_text: 'Trade credit on accepted orders.',
    slide: picture('sign-card-outline'),
    slide_url: pageUrl('ZgLoanDashboardPage'),
    link_type: 'Internal',
  },
  {
    slide_tittle: 'Your money at a glance',
    slide_text: 'Wallet, credit and investments on this page.',
    slide: picture('lane-in-sa-sea-rice'),
    slide_url: 'your-money',
    link_type: 'Scroll',
  },
];

const videos: HostedVideo[] = [
  { video_tittle: 'From Erode to Dubai', video_text: 'How a turmeric mill found its first buyer abroad.', video_url: SAMPLE_VIDEO },
  {
    video_tittle: 'One container, three banks',
    video_text: 'How an importer pays in time without waiting for its own money.',
    video_url: SAMPLE_VIDEO,
  },
];

const kycBanner: CheckBanner = {
  slide_tittle: 'Complete your KYC',
  slide_text: 'Each director verifies their identity, in about five minutes.',
  slide1: picture('sign-document-text-outline'),
  slide2: picture('sign-shield-checkmark-outline'),
  slide_url_1: pageUrl('DirectorsKycVerificationPage'),
  slide_url_2: pageUrl('UserKycInformationPage'),
};

const bankStatementBanner: CheckBanner = {
  slide_tittle: 'Add your bank statement',
  slide_text: 'The last six months show the lender how your business is doing.',
  slide1: picture('sign-document-text-outline'),
  slide2: picture('sign-document-text-outline'),
  slide_url_1: pageUrl('FinancialProofPage'),
  slide_url_2: pageUrl('FinancialProofPage'),
};

/** Entries of the document "zoltraservices" around the home page, and some general settings. */
export const home: Record<string, unknown> = {
  home_tiles: tiles,
  home_top_banners: topBanners,
  home_ad_banners: adBanners,
  home_videos: videos,
  home_kyc_banner: { home_banner: [kycBanner] },
  home_bank_statement_banner: bankStatementBanner,
  home_settings: { bankStatementMandatory: 'false', disablePgOnboarding: false, showAddBankAccBanner: true },
  // Empty, because the app shows it on every order of a buyer without credit, who may never have asked for any.
  Fetch_pg_details_error: '',
  terms_and_conditions: { url: `${PLATFORM_URL}/partner/terms` },
  web_url: { url: `${PLATFORM_URL}/partner/web` },
  'get-user-invite-parameters': { data_create_mode: 'invited', isUserCreated: false },
};

/** Announcements that the app shows. */
export const announcements: { data: Announcement[] } = {
  data: [
    {
      title: 'Orders now show where your goods are',
      text: 'Open an order to see the route, the documents and what is due next.',
      picture: picture('lane-in-ae-sea-turmeric'),
    },
  ],
};

export const serviceSlides: Slide[] = [
  {
    slide_tittle: 'Freight forwarding',
    slide_text: 'Prices of several forwarders for one container.',
    slide: picture('lane-in-my-sea-steel'),
    slide_url: pageUrl('FfLandingPage'),
    link_type: 'Internal',
  },
  {
    slide_tittle: 'Business verification',
    slide_text: 'Know who you trade with before you pay.',
    slide: picture('sign-shield-checkmark-outline'),
    slide_url: pageUrl('BusinessVerificationPage'),
    link_type: 'Internal',
  },
  {
    slide_tittle: 'Trade credit',
    slide_text: 'Pay your supplier now, the lender later.',
    slide: picture('sign-card-outline'),
    slide_url: pageUrl('ZgLoanDashboardPage'),
    link_type: 'Internal',
  },
];
