import { storage } from '@app/core/storage';
import type { HomeV1Page } from './home-v1.page';

type Loader = (home: HomeV1Page) => void;
type Rule = (home: HomeV1Page) => boolean;
const isSignedIn: Rule = home => !!home.records.token();
const isInIndia: Rule = home => home.records.isIndia;
const isStatementRuleMissing: Rule = () => !storage.has('bankStatementMandatoryFlag');
/** For how many milliseconds the user's records count as current. */
const RECORDS_CACHE_TIME = 20_000;
const when =
  (rule: Rule, step: Loader): Loader =>
  home =>
    rule(home) && step(home);

/** What the home loads, and when. The steps run in parallel, and each part of the page shows its own results. */
export const HOME_LOADERS = {
  /** Once, when the home is created: what the user has to do next. */
  start: [
    home => home.tasks.getPendingTasks(),
    home => home.tasks.contractTransactionHistory(),
    when(isInIndia, home => home.tasks.getMultiLOCLoanDetails()),
    when(isSignedIn, home => home.suggestions.load()),
  ],
  /** Once the top of the page is rendered: the content below it. */
  drawn: [
    when(isSignedIn, home => home.checks.getKycBanner()),
    when(isSignedIn, home => home.checks.getBankStatementBanner()),
    when(isSignedIn, home => home.money.getDisablePGOnboardingStatus()),
    when(isSignedIn, home => home.terms.getTermsStatus()),
    home => home.offers.homeCommerce(),
  ],
  /** Once the browser is idle after that: the lower half of the page, and background work. */
  rest: [
    home => home.offers.getTopSilderBannerImg(),
    home => home.offers.getAdBannerImg(),
    home => home.offers.testimonialVideo(),
    home => home.offers.homePageInitialEvent(),
    home => home.getUserLocation(),
  ],
  /** A moment after the start, so that it doesn't slow down what the user sees first. */
  later: [
    home => home.tasks.getInitialSetup(),
    home => home.tasks.getAcknowledgmentList(),
    when(isSignedIn, home => home.refreshRecords(RECORDS_CACHE_TIME)),
  ],
  /** On every visit, for businesses that the app supports. */
  entry: [
    home => home.money.yourMoney(),
    home => home.money.showAddBankAccBanner(),
    home => home.checks.getUserProfile(),
    home => home.checks.getPartnersListData(),
    when(isStatementRuleMissing, home => home.checks.bankStatementMandatory()),
    home => home.money.getFetchPgError(),
  ],
  /** Each time the user comes back, since they may have completed some tasks. */
  back: [
    home => home.retries.retryAll(),
    home => home.tasks.getPendingTasks(() => home.reloadTaskLists()),
    // Lenders pay out loans without creating a task, so this list reloads even if the number of tasks is the same.
    when(isSignedIn, home => home.sellerLoans()?.list.reload()),
    home => home.tasks.contractTransactionHistory(),
    when(isInIndia, home => home.tasks.getMultiLOCLoanDetails()),
    when(isSignedIn, home => home.suggestions.load()),
    when(isSignedIn, home => home.refreshRecords(RECORDS_CACHE_TIME)),
  ],
  /** On a pull to refresh. */
  refresh: [
    home => home.retries.retryAll(),
    home => home.card()?.profileDetail.reload(),
    when(isSignedIn, home => home.refreshRecords()),
    home => home.offers.getTopSilderBannerImg(),
    home => home.offers.getAdBannerImg(),
    home => home.offers.homeCommerce(),
    home => home.checks.getPartnersListData(),
    when(isSignedIn, home => home.checks.getKycBanner()),
    home => home.tasks.getAcknowledgmentList(),
    home => home.tasks.getPendingTasks(),
    when(isSignedIn, home => home.suggestions.load()),
    home => home.money.yourMoney(),
    home => home.money.showAddBankAccBanner(),
    home => home.offers.homePageInitialEvent(),
    when(isSignedIn, home => home.terms.getTermsStatus()),
    home => home.checks.getUserProfile(),
    home => home.demands()?.requirementList.reload(),
  ],
} satisfies Record<string, Loader[]>;
