import { INDIA } from '@app/core/ids';
import { hasPostalCodes } from '@app/core/postal-codes';
import { storage } from '@app/core/storage';
import type { Organization, Profile, User } from '@app/records/people';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';

/** What the phone knows of its user. Every decision is taken from this alone. */
export interface Situation {
  isGuest: boolean;
  hasToken: boolean;
  user?: User;
  organization?: Organization;
  profile?: Profile;
  /** Has signed in for the first time and not told their name yet. */
  isUnnamed?: boolean;
  /** The user belongs to several businesses and has yet to choose one, or has been asked to join one. */
  mustChoose: boolean;
  hasProducts: boolean;
}

export const storedSituation = (): Situation => ({
  isGuest: storage.text('userMode') === 'Guest',
  hasToken: storage.has('accessToken'),
  user: storage.record('user_cred'),
  organization: storage.record('organization'),
  profile: storage.record('sn-org-profile'),
  isUnnamed: storage.has('newcomer'),
  mustChoose: storage.has('userOrganizations'),
  hasProducts: !!storage.record('applicable_products')?.length,
});

/** The page that comes first, with what follows its path; true lets the user through. */
export type Decision = true | readonly [page: RouteKey, ...segments: string[]];

/** Pages of a signed-in business, which guests may look at. */
function isAuthenticated(now: Situation, address = ''): Decision {
  if (now.isGuest) return true;
  return now.hasToken ? orgSetupCheck(now, address) : ['LandingPagePage'];
}

/** Whoever was asked to join a business says so before they make one of their own. */
const isInvited = (now: Situation): boolean => now.mustChoose && !now.organization;

function orgSetupCheck(now: Situation, address: string): Decision {
  if (now.isUnnamed) return ['OtpPage'];
  // Whoever goes back from that choice, or follows a link, would work for another business than they believe.
  if (now.mustChoose) return ['UserOrgSelectionPage'];
  if (now.organization) return now.profile ? checkInvitedUserIec(now.organization, now.profile) : ['NewUserOnboardingPage'];
  if (!now.hasProducts) return ['NewUserOnboardingPage'];
  return isAt('HomePage', address) || ['HomePage'];
}

const isAt = (page: RouteKey, address: string): boolean => address.split(/[?;#]/)[0] === `/${routingURL[page]}`;

/** Somebody else has entered an invited business, so its address may be incomplete. */
function checkInvitedUserIec(organization: Organization, profile: Profile): Decision {
  if (profile.data_create_mode !== 'invited' || !['Importer', 'Exporter'].includes(profile.trader_type ?? '')) return true;
  const hasCode = organization.organization_pin_code || !hasPostalCodes(organization.organization_country);
  const hasAddress = organization.organization_city && organization.organization_state && hasCode;
  const lacksCode = organization.organization_country?._id === INDIA && !profile.ie_number;
  return hasAddress && !lacksCode ? true : ['NewUserOrgCreatePage'];
}

/** The steps to a business: whoever has one goes on in it, after completing what an invited one lacks. */
function isSettingUp(now: Situation, address = ''): Decision {
  if (!now.hasToken) return ['LandingPagePage'];
  if (now.isUnnamed) return ['OtpPage'];
  if (isInvited(now)) return ['UserOrgSelectionPage'];
  if (!now.organization || !now.profile) return true;
  // A member adds or corrects their own phone there.
  const isForPhone = !now.user?.user_phone_number?.phone_number || address.includes('for=phone');
  if (isAt('NewUserOnboardingPage', address) && isForPhone) return true;
  const next = checkInvitedUserIec(now.organization, now.profile);
  if (next === true) return ['HomePage'];
  return isAt(next[0], address) || next;
}

/** The landing page. */
const isNotAuthenticated = (now: Situation): Decision => (now.isGuest || now.hasToken ? ['HomePage'] : true);

/** Product lines. With a phone but no business, the businesses on record under that phone decide. */
function isOnBoarded(now: Situation): Decision | 'look up the phone' {
  if (!now.hasToken) return ['LandingPagePage'];
  if (isInvited(now)) return ['UserOrgSelectionPage'];
  if (!now.user?.user_phone_number?.phone_number) return ['NewUserOnboardingPage'];
  return now.organization ? true : 'look up the phone';
}

/** Forms that post something under the business's categories. */
function isCategoriesSelected(now: Situation): Decision {
  if (!now.hasToken) return ['LoginPage'];
  if (!now.profile) return ['NewUserOnboardingPage'];
  return now.profile.business_categories?.length ? true : ['ProductLinesPage', now.profile._id];
}

/** A guest may come after somebody who never chose: that list isn't theirs. */
const userOrgListSelection = (now: Situation): Decision => (now.hasToken && now.mustChoose ? ['UserOrgSelectionPage'] : true);

/** Pages that show nothing without a business, which guests don't have. */
function hasOrganization(now: Situation): Decision {
  if (now.organization) return true;
  return now.hasToken ? ['NewUserOnboardingPage'] : ['LoginPage'];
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
