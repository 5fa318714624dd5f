import { storage } from '@app/core/storage';
import type { HomeV1Page } from './home-v1.page';

type Step = (home: HomeV1Page) => void;
type Rule = (home: HomeV1Page) => boolean;
const signedIn: Rule = home => !!home.records.token();
const inIndia: Rule = home => home.records.isIndia;
const isNotKnown: Rule = () => !storage.has('bankStatementMandatoryFlag');
/** The start of the app, or the sign-in, has just brought the user's records. */
const A_MOMENT = 20_000;
const when =
  (rule: Rule, step: Step): Step =>
  home =>
    rule(home) && step(home);

/**
 * All that the home loads, and when. Nothing waits for the step before it, and each part shows or hides what comes of its
 * own steps.
 */
export const HOME_STEPS = {
  /** Once, when the home is made: what the user has to do next. */
  start: [
    home => home.desk.getPendingTasks(),
    home => home.desk.contractTransactionHistory(),
    when(inIndia, home => home.desk.getMultiLOCLoanDetails()),
    when(signedIn, home => home.quiet.load()),
  ],
  /** Once the top of the page is drawn: what stands below it. */
  drawn: [
    when(signedIn, home => home.checks.getKycBanner()),
    when(signedIn, home => home.checks.getBankStatementBanner()),
    when(signedIn, home => home.money.getDisablePGOnboardingStatus()),
    when(signedIn, home => home.terms.getTermsStatus()),
    home => home.offers.homeCommerce(),
  ],
  /** Once that stands: the lower half of the page, and what nobody waits for. */
  rest: [
    home => home.offers.getTopSilderBannerImg(),
    home => home.offers.getAdBannerImg(),
    home => home.offers.testimonialVideo(),
    home => home.offers.homePageInitialEvent(),
    home => home.getUserLocation(),
  ],
  /** A little after the start, so that it doesn't hold up what the user looks at first. */
  later: [
    home => home.desk.getInitialSetup(),
    home => home.desk.getAcknowledgmentList(),
    when(signedIn, home => home.refreshRecords(A_MOMENT)),
  ],
  /** Each time the user comes to the home as a business that the app serves. */
  entry: [
    home => home.money.yourMoney(),
    home => home.money.showAddBankAccBanner(),
    home => home.checks.getUserProfile(),
    home => home.checks.getPartnersListData(),
    when(isNotKnown, home => home.checks.bankStatementMandatory()),
    home => home.money.getFetchPgError(),
  ],
  /** Each time they come back: they may have done what waited for them. */
  back: [
    home => home.missed.again(),
    home => home.desk.getPendingTasks(() => home.renewWaiting()),
    // Lenders pay without a task for anybody here.
    when(signedIn, home => home.sellerLoans()?.list.renew()),
    home => home.desk.contractTransactionHistory(),
    when(inIndia, home => home.desk.getMultiLOCLoanDetails()),
    when(signedIn, home => home.quiet.load()),
    when(signedIn, home => home.refreshRecords(A_MOMENT)),
  ],
  /** When they pull the home down. */
  refresh: [
    home => home.missed.again(),
    home => home.card()?.profileDetail.renew(),
    when(signedIn, home => home.refreshRecords()),
    home => home.offers.getTopSilderBannerImg(),
    home => home.offers.getAdBannerImg(),
    home => home.offers.homeCommerce(),
    home => home.checks.getPartnersListData(),
    when(signedIn, home => home.checks.getKycBanner()),
    home => home.desk.getAcknowledgmentList(),
    home => home.desk.getPendingTasks(),
    when(signedIn, home => home.quiet.load()),
    home => home.money.yourMoney(),
    home => home.money.showAddBankAccBanner(),
    home => home.offers.homePageInitialEvent(),
    when(signedIn, home => home.terms.getTermsStatus()),
    home => home.checks.getUserProfile(),
    home => home.demands()?.requirementList.renew(),
  ],
} satisfies Record<string, Step[]>;
