import type { Params } from '@angular/router';
import { slug } from '@app/core/address';
import { storage } from '@app/core/storage';
import { routingURL } from '@app/services/routing-navigation.modal';

/** The pages behind links that open the app: the last part of "/link/…", then the path. */
export const LINKS = {
  profile: routingURL.ProfileDetailPage,
  product: routingURL.MyProductDetailPage,
  requirement: routingURL.RequirementDetailPage,
  verification: routingURL.ProfileVerificationPage,
  post: routingURL.PostDetailPage,
  chat: routingURL.ChatDetailPage,
  chats: routingURL.ChatListPage,
  'edit-profile': routingURL.EditProfilePage,
  'ca-product': routingURL.MyProductDetailPage,
  requirements: 'tabs/requirements',
  businesses: routingURL.BusinessListPage,
  'profile-views': routingURL.WhoViewProfilePage,
  'my-requirements': routingURL.MyRequirementsListPage,
  'forex-convertor': routingURL.CurrencyConvertListPage,
  'my-proposals': routingURL.MyProposalListPage,
  'order-placed': 'order-placed',
  'order-received': 'order-received',
  'my-services': routingURL.MyServiceListPage,
  services: 'tabs/services',
  notifications: routingURL.NotificationListPage,
  'product-detail': routingURL.ProductDetailPage,
  home: routingURL.HomePage,
  'bcj-silver': 'upgrade-silver-benefits/silver',
  'freight-forwarding': routingURL.FfLandingPage,
  'document-e-nach-benefits': routingURL.PgDocumentENachBenefitsPage,
  'upi-waiting-payment-page': routingURL.UpiWaitingPaymentPage,
  'zg-trades': routingURL.ZoltraGlobalTradesPage,
  'zg-news': routingURL.ZoltraGlobalNewsPage,
  'onfido-review': routingURL.HomePage,
  'financial-proof': routingURL.FinancialProofPage,
  'pg-landing': routingURL.PgLandingPage,
  'zg-loan-dashboard': routingURL.ZgLoanDashboardPage,
  'loan-document-list': routingURL.LoanDocumentCompleteList,
  digio: routingURL.DigioProcessingPage,
} as const;

/** How long to wait for the business's name, in milliseconds. The address works without it. */
const NAME_TIMEOUT = 3000;
const falseAfter = (ms: number) => new Promise<false>(done => setTimeout(() => done(false), ms));

interface LinkTarget {
  /** The path and its parameters. Each parameter stays a single part of the address, whatever the link contains. */
  commands: string[];
  queryParams: Params;
}

/**
 * The page behind a link from outside, or undefined if there is none. `storeName` looks up a business by its id and
 * stores its name, with which the address of its page ends.
 */
export async function linkTarget(link: URL, storeName: (id: string) => Promise<void>): Promise<LinkTarget | undefined> {
  const [, name = ''] = /^\/link\/([^/]+)\/?$/.exec(link.pathname) ?? [];
  if (!Object.hasOwn(LINKS, name)) {
    if (link.pathname.startsWith('/link/')) console.warn('No matched routes found!', link.pathname);
    return undefined;
  }
  const path = `/${LINKS[name as keyof typeof LINKS]}`;
  const id = link.searchParams.get('id') || undefined;
  const landing = { commands: [`/${routingURL.LandingPagePage}`], queryParams: id ? { id } : {} };
  const organization = storage.record('organization')?._id;

  if (name === 'edit-profile') {
    const profile = storage.record('sn-org-profile')?._id;
    return profile && organization ? { ...landing, commands: [path, profile, organization] } : landing;
  }
  if (name === 'profile') {
    const business = id ?? organization;
    if (!business) return landing;
    const isNamed = await Promise.race([storeName(business).then(() => true), falseAfter(NAME_TIMEOUT)]);
    const title = isNamed ? slug(storage.text('ref_business_name')) : '';
    return { commands: [path, business, ...(title ? [title] : [])], queryParams: { id: business } };
  }
  const review = name === 'onfido-review' ? { ekycStatus: 'kycUnderReview' } : {};
  return { commands: [path, ...(id ? [id] : [])], queryParams: { ...(id && { id }), ...review } };
}
