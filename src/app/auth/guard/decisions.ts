import { INDIA } from '@app/core/ids';
import { hasPostalCodes } from '@app/core/postal-codes';
import { storage } from '@app/core/storage';
import type { Organization, Profile, User } from '@app/records/people';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';

// Who may open a page, and where everybody else is sent instead. Despite their names, the `is…` functions of `decide` return a `Decision`.

/** What is stored about the user, as far as the decisions depend on it. */
export interface SessionState {
  isGuest: boolean;
  hasToken: boolean;
  user?: User;
  organization?: Organization;
  profile?: Profile;
  /** The user has signed in for the first time and hasn't entered a name yet. */
  isUnnamed?: boolean;
  /** The user belongs to several businesses and has yet to choose one, or was invited to join one. */
  mustChoose: boolean;
  /** There are stored product lines. Nothing in the app writes them at present. */
  hasProducts: boolean;
}

export const storedSessionState = (): SessionState => ({
  isGuest: storage.text('userMode') === 'Guest',
  hasToken: storage.has('accessToken'),
  user: storage.record('user_cred'),
  organization: storage.record('organization'),
  profile: storage.record('sn-org-profile'),
  isUnnamed: storage.has('newcomer'),
  mustChoose: storage.has('userOrganizations'),
  hasProducts: !!storage.record('applicable_products')?.length,
});

/** True lets the user through. Otherwise this is the page to redirect to, with further path segments. */
export type Decision = true | readonly [page: RouteKey, ...segments: string[]];

/** Pages of a signed-in business, which guests may look at. */
function isAuthenticated(session: SessionState, address = ''): Decision {
  if (session.isGuest) return true;
  return session.hasToken ? orgSetupCheck(session, address) : ['LandingPagePage'];
}

/** An invited user answers the invitation before they can create a business of their own. */
const isInvited = (session: SessionState): boolean => session.mustChoose && !session.organization;

function orgSetupCheck(session: SessionState, address: string): Decision {
  if (session.isUnnamed) return ['OtpPage'];
  // A user who skipped this choice, with the back button or a link, could work for a different business than they think.
  if (session.mustChoose) return ['UserOrgSelectionPage'];
  if (session.organization) return session.profile ? checkInvitedUserIec(session.organization, session.profile) : ['NewUserOnboardingPage'];
  if (!session.hasProducts) return ['NewUserOnboardingPage'];
  return isAt('HomePage', address) || ['HomePage'];
}

const isAt = (page: RouteKey, address: string): boolean => address.split(/[?;#]/)[0] === `/${routingURL[page]}`;

/** The data of an invited business was entered by somebody else, so its address may be incomplete. */
function checkInvitedUserIec(organization: Organization, profile: Profile): Decision {
  if (profile.data_create_mode !== 'invited' || !['Importer', 'Exporter'].includes(profile.trader_type ?? '')) return true;
  const hasCode = organization.organization_pin_code || !hasPostalCodes(organization.organization_country);
  const hasAddress = organization.organization_city && organization.organization_state && hasCode;
  const lacksCode = organization.organization_country?._id === INDIA && !profile.ie_number;
  return hasAddress && !lacksCode ? true : ['NewUserOrgCreatePage'];
}

/** The onboarding pages. Users with a business are sent home, or first to the form that completes an invited business. */
function isSettingUp(session: SessionState, address = ''): Decision {
  if (!session.hasToken) return ['LandingPagePage'];
  if (session.isUnnamed) return ['OtpPage'];
  if (isInvited(session)) return ['UserOrgSelectionPage'];
  if (!session.organization || !session.profile) return true;
  // Users with a business come back to this page to add or correct their phone number.
  const isForPhone = !session.user?.user_phone_number?.phone_number || address.includes('for=phone');
  if (isAt('NewUserOnboardingPage', address) && isForPhone) return true;
  const next = checkInvitedUserIec(session.organization, session.profile);
  if (next === true) return ['HomePage'];
  return isAt(next[0], address) || next;
}

/** The landing page. */
const isNotAuthenticated = (session: SessionState): Decision => (session.isGuest || session.hasToken ? ['HomePage'] : true);

/** The product lines page. Without a business, the next step depends on whether one exists under the user's phone number. */
function isOnBoarded(session: SessionState): Decision | 'look up the phone' {
  if (!session.hasToken) return ['LandingPagePage'];
  if (isInvited(session)) return ['UserOrgSelectionPage'];
  if (!session.user?.user_phone_number?.phone_number) return ['NewUserOnboardingPage'];
  return session.organization ? true : 'look up the phone';
}

/** Forms that post something under the business's categories. */
function isCategoriesSelected(session: SessionState): Decision {
  if (!session.hasToken) return ['LoginPage'];
  if (!session.profile) return ['NewUserOnboardingPage'];
  return session.profile.business_categories?.length ? true : ['ProductLinesPage', session.profile._id];
}

/** Ignores `mustChoose` for guests: the stored businesses may be left over from an earlier user. */
const userOrgListSelection = (session: SessionState): Decision =>
  session.hasToken && session.mustChoose ? ['UserOrgSelectionPage'] : true;

/** Pages that show nothing without a business, which guests don't have. */
function hasOrganization(session: SessionState): Decision {
  if (session.organization) return true;
  return session.hasToken ? ['NewUserOnboardingPage'] : ['LoginPage'];
}

export const decide = {
  isAuthenticated,
  isNotAuthenticated,
  isOnBoarded,
  isSettingUp,
  isCategoriesSelected,
  userOrgListSelection,
  hasOrganization,
};
