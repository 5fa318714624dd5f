import { storage } from '@app/core/storage';
import type { HomeV1Page } from './home-v1.page';

type Step = (home: HomeV1Page) => void;
type Rule = (home: HomeV1Page) => boolean;
const signedIn: Rule = home => !!home.records.token;
const inIndia: Rule = home => home.records.isIndia;
const isNotKnown: Rule = () => !storage.has('bankStatementMandatoryFlag');
const when =
  (rule: Rule, step: Step): Step =>
  home =>
    rule(home) && step(home);

/**
 * All that the home loads, and when. Nothing waits for the step before it, and each part shows or hides what comes of its
 * own steps.
 */
export const HOME_STEPS = {
  /** Once, when the home is made. */
  start: [
    home => home.offers.getTopSilderBannerImg(),
    home => home.offers.getAdBannerImg(),
    home => home.offers.homeCommerce(),
    when(signedIn, home => home.money.getDisablePGOnboardingStatus()),
    home => home.desk.getPendingTasks(),
    when(signedIn, home => home.refreshRecords()),
    home => home.desk.contractTransactionHistory(),
    when(inIndia, home => home.desk.getMultiLOCLoanDetails()),
    when(signedIn, home => home.checks.getKycBanner()),
    when(signedIn, home => home.checks.getBankStatementBanner()),
    home => home.offers.testimonialVideo(),
    home => home.offers.homePageInitialEvent(),
    when(signedIn, home => home.terms.getTermsStatus()),
    home => home.getUserLocation(),
  ],
  /** A little after the start, so that it doesn't hold up what the user looks at first. */
  later: [home => home.desk.getInitialSetup(), home => home.desk.getAcknowledgmentList()],
  /** Each time the user comes to the home as a business that the app serves. */
  entry: [
    home => home.money.yourMoney(),
    home => home.money.showAddBankAccBanner(),
    home => home.checks.readMarkers(),
    home => home.checks.getUserProfile(),
    home => home.checks.getPartnersListData(),
    when(isNotKnown, home => home.checks.bankStatementMandatory()),
    home => home.money.getFetchPgError(),
  ],
  /** Each time he comes back: he may have done what waited for him. */
  back: [
    home => home.desk.getPendingTasks(),
    home => home.desk.contractTransactionHistory(),
    when(inIndia, home => home.desk.getMultiLOCLoanDetails()),
  ],
  /** When he pulls the home down. */
  refresh: [
    when(signedIn, home => home.refreshRecords()),
    home => home.offers.getTopSilderBannerImg(),
    home => home.offers.getAdBannerImg(),
    home => home.offers.homeCommerce(),
    home => home.checks.getPartnersListData(),
    when(signedIn, home => home.checks.getKycBanner()),
    home => home.desk.getAcknowledgmentList(),
    home => home.desk.getPendingTasks(),
    home => home.money.yourMoney(),
    home => home.money.showAddBankAccBanner(),
    home => home.offers.homePageInitialEvent(),
    when(signedIn, home => home.terms.getTermsStatus()),
    home => home.checks.getUserProfile(),
    home => home.demands?.requirementList.renew(),
  ],
} satisfies Record<string, Step[]>;
