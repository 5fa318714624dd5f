import { INDIA, MALAYSIA } from '@app/core/ids';
import type { Organization, Profile, User } from '@app/records/people';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { decide, type Decision, type SessionState } from './decisions';

const nobody: SessionState = { isGuest: false, hasToken: false, mustChoose: false, hasProducts: false };
const place = { organization_city: { _id: 'c' }, organization_state: { _id: 's' }, organization_pin_code: '682001' };
const organization = { _id: 'o1', organization_country: { _id: INDIA }, ...place } as Organization;
const profile = { _id: 'p1', business_categories: [{ _id: 'g1' }], trader_type: 'Importer' } as Profile;
const user = { _id: 'u1', user_phone_number: { phone_number: '9876543210' } } as User;
const member: SessionState = { ...nobody, hasToken: true, user, organization, profile };
const invited = (more: Partial<Profile>, country = INDIA, address: object = place): SessionState => ({
  ...member,
  organization: { _id: 'o1', organization_country: { _id: country }, ...address } as Organization,
  profile: { ...profile, data_create_mode: 'invited', ...more },
});

describe('route guards', () => {
  it.each<[string, Decision | string, Decision | string]>([
    ['a guest looks at pages of members', decide.isAuthenticated({ ...nobody, isGuest: true }), true],
    ['a stranger is shown the landing page', decide.isAuthenticated(nobody), ['LandingPagePage']],
    ['a member passes', decide.isAuthenticated(member), true],
    ['no profile yet', decide.isAuthenticated({ ...member, profile: undefined }), ['NewUserOnboardingPage']],
    ['no organisation yet', decide.isAuthenticated({ ...member, organization: undefined }), ['NewUserOnboardingPage']],
    ['products, no organisation', decide.isAuthenticated({ ...nobody, hasToken: true, hasProducts: true }, '/menu'), ['HomePage']],
    ['the same, already at home', decide.isAuthenticated({ ...nobody, hasToken: true, hasProducts: true }, '/tabs/home?a=1'), true],
    ['invited, without its Indian code', decide.isAuthenticated(invited({})), ['NewUserOrgCreatePage']],
    ['invited, complete', decide.isAuthenticated(invited({ ie_number: '0388' })), true],
    ['invited, elsewhere', decide.isAuthenticated(invited({}, MALAYSIA)), true],
    ['invited, without an address', decide.isAuthenticated(invited({}, MALAYSIA, {})), ['NewUserOrgCreatePage']],
    ['invited forwarder', decide.isAuthenticated(invited({ trader_type: 'FF' }, INDIA, {})), true],

    ['landing: a stranger', decide.isNotAuthenticated(nobody), true],
    ['landing: a guest', decide.isNotAuthenticated({ ...nobody, isGuest: true }), ['HomePage']],
    ['landing: a member', decide.isNotAuthenticated(member), ['HomePage']],

    ['onboarding: a stranger', decide.isSettingUp(nobody), ['LandingPagePage']],
    ['home: a new user without a name', decide.isAuthenticated({ ...nobody, hasToken: true, isUnnamed: true }), ['OtpPage']],
    ['onboarding: a new user without a name', decide.isSettingUp({ ...nobody, hasToken: true, isUnnamed: true }), ['OtpPage']],
    ['onboarding: no business', decide.isSettingUp({ ...nobody, hasToken: true }), true],
    ['onboarding: asked to join a business', decide.isSettingUp({ ...nobody, hasToken: true, mustChoose: true }), ['UserOrgSelectionPage']],
    ['onboarding: a business without its page', decide.isSettingUp({ ...member, profile: undefined }), true],
    ['onboarding: a member', decide.isSettingUp(member, '/onboarding'), ['HomePage']],
    ['onboarding: a member without a phone', decide.isSettingUp({ ...member, user: undefined }, '/onboarding?a=1'), true],
    ['onboarding: a member whose phone is wrong', decide.isSettingUp(member, '/onboarding?for=phone'), true],
    ['onboarding: an invited business', decide.isSettingUp(invited({}), '/onboarding'), ['NewUserOrgCreatePage']],
    ['creation: an invited business', decide.isSettingUp(invited({}), '/organization-create'), true],

    ['product lines: a member', decide.isOnBoarded(member), true],
    ['product lines: no phone', decide.isOnBoarded({ ...member, user: undefined }), ['NewUserOnboardingPage']],
    ['product lines: no organisation', decide.isOnBoarded({ ...member, organization: undefined }), 'look up the phone'],
    ['product lines: a stranger', decide.isOnBoarded(nobody), ['LandingPagePage']],

    ['posting: a member', decide.isCategoriesSelected(member), true],
    ['posting: no categories', decide.isCategoriesSelected({ ...member, profile: { ...profile, business_categories: [] } }), ['ProductLinesPage', 'p1']],
    ['posting: no profile', decide.isCategoriesSelected({ ...member, profile: undefined }), ['NewUserOnboardingPage']],
    ['posting: a guest', decide.isCategoriesSelected({ ...nobody, isGuest: true }), ['LoginPage']],

    ['any page: several businesses', decide.isAuthenticated({ ...member, mustChoose: true }, '/menu'), ['UserOrgSelectionPage']],
    ['tabs: several businesses', decide.userOrgListSelection({ ...member, mustChoose: true }), ['UserOrgSelectionPage']],
    ['tabs: a guest after such a user', decide.userOrgListSelection({ ...nobody, isGuest: true, mustChoose: true }), true],
    ['own lists: a guest', decide.hasOrganization({ ...nobody, isGuest: true }), ['LoginPage']],
    ['own lists: a member', decide.hasOrganization(member), true],
  ])('%s', (_, decision, expected) => expect(decision).toEqual(expected)); // prettier-ignore

  /** The real guard looks for businesses with the user's phone number. Here it finds none. */
  const productLinesGuard = (now: SessionState): Decision => {
    const decision = decide.isOnBoarded(now);
    return decision === 'look up the phone' ? ['NewUserOrgCreatePage'] : decision;
  };
  /** The guards of each kind of page. All other pages are open to everybody. */
  const guarded: Partial<Record<RouteKey, ((now: SessionState, address: string) => Decision)[]>> = {
    LandingPagePage: [decide.isNotAuthenticated],
    NewUserOnboardingPage: [decide.isSettingUp],
    ExistingUsersListPage: [decide.isSettingUp],
    NewUserOrgCreatePage: [decide.isSettingUp],
    ProductLinesPage: [productLinesGuard],
    HomePage: [decide.isAuthenticated, decide.userOrgListSelection],
    RequirementsCreatePage: [decide.isAuthenticated, decide.hasOrganization, decide.isCategoriesSelected],
    MyRequirementsListPage: [decide.isAuthenticated, decide.hasOrganization],
    MenuPage: [decide.isAuthenticated],
  };

  /** Where the first guard that refuses sends the user; undefined if the page opens. */
  const redirectFrom = (page: RouteKey, now: SessionState): RouteKey | undefined => {
    const decisions = guarded[page]?.map(guard => guard(now, `/${routingURL[page]}`));
    return decisions?.find(decision => decision !== true)?.[0];
  };

  it('never cause a redirect loop, whatever is stored on the phone', () => {
    const stored: { [K in keyof SessionState]: SessionState[K][] } = {
      isGuest: [false, true],
      hasToken: [false, true],
      mustChoose: [false, true],
      hasProducts: [false, true],
      user: [undefined, user],
      organization: [undefined, organization],
      profile: [undefined, profile, { ...profile, business_categories: [] }, invited({}).profile],
    };
    let situations = [{}] as SessionState[];
    for (const [name, values] of Object.entries(stored))
      situations = situations.flatMap(known => values.map(value => ({ ...known, [name]: value })));

    for (const now of situations)
      for (const start of Object.keys(guarded) as RouteKey[]) {
        const visited: RouteKey[] = [];
        for (let page: RouteKey | undefined = start; page; page = redirectFrom(page, now)) {
          expect(visited, JSON.stringify(now)).not.toContain(page);
          visited.push(page);
        }
      }
  });
});
