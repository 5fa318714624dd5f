import type { Params } from '@angular/router';
import { slug } from '@app/core/address';
import { storage } from '@app/core/storage';
import { routingURL } from '@app/services/routing-navigation.modal';

/** Where the links lead that open the app: the last part of "/link/…", then the path. */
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

/** The name only adorns the address, so nobody waits for it longer than this. */
const PATIENCE = 3000;
const after = (ms: number) => new Promise<false>(done => setTimeout(() => done(false), ms));

interface LinkTarget {
  /** Each part after the path stays one part of the address, whatever the link holds. */
  commands: string[];
  queryParams: Params;
}

/**
 * The page behind a link from outside. `storeName` looks up the business of an id and stores its name, which the
 * address of its page ends with. Nothing when no page belongs to the link.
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
    const isNamed = await Promise.race([storeName(business).then(() => true), after(PATIENCE)]);
    const title = isNamed ? slug(storage.text('ref_business_name')) : '';
    return { commands: [path, business, ...(title ? [title] : [])], queryParams: { id: business } };
  }
  const review = name === 'onfido-review' ? { ekycStatus: 'kycUnderReview' } : {};
  return { commands: [path, ...(id ? [id] : [])], queryParams: { ...(id && { id }), ...review } };
}
