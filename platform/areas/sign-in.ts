import type { UserOrganization } from '@app/records/sign-in';
import { type Area, type Caller, one, once, open, run } from '../area';
import { phoneSent, plainAddress, shortName, wrongIn } from '../business-forms';
import { asCaller, newToken } from '../callers';
import { answerInvitation, viewInvitations } from '../invitations';
import { CAPTCHA, captchaImage } from '../captcha';
import { phoneIn, sendCode, SIX_DIGITS, takeCode } from '../codes';
import { countries } from '../seeds/countries';
import type { Here } from '../seeds/files';
import { organizations, viewOrganization } from '../seeds/organizations';
import { isPhoneFresh, names, newUser, users, type UserRow, viewUser } from '../seeds/people';
import { profiles, viewProfile } from '../seeds/profiles';
import { signerOf } from '../seeds/proofs';
import { SYSTEM_CONFIG } from '../seeds/system-config';
import { wallets } from '../seeds/wallets';
import { refuse, type World } from '../world';

/** Countries in which a phone number counts only with the code that was sent to it. */
const phoneCodeCountries = () => SYSTEM_CONFIG['applicable-countries-phone-otp-verification'] as string[];
const BLOCKED = 'blocked@demo.test';

const addressOf = (value: unknown): string => {
  const address = plainAddress(
    String(value ?? '')
      .trim()
      .toLowerCase(),
  );
  return /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(address) ? address : refuse('Enter a valid e-mail address');
};
const userAt = (world: World, address: string): UserRow | undefined => users(world).find(u => u.user_email.email === address);

/** No number at all would be the same for everybody, also for businesses that were entered without a phone. */
const numberSent = (value: unknown): string =>
  String(value ?? '').replace(/\D/g, '').length > 3 ? String(value) : refuse('Enter your phone number');

const profileIn = (here: Here, caller: Caller, organization: string) => {
  const profile = profiles(here.world).find(p => p.organization === organization);
  return profile && viewProfile({ ...here, caller }, profile);
};

/**
 * Whoever comes back after a while and has no business yet shows anew that the phone is theirs: one may wait for its present owner. The
 * app learns so with the user's own data, and asks for a code.
 */
function forgetOldPhone(world: World, user: UserRow): void {
  if (user.proven_phone && !user.organizations.length && !isPhoneFresh(world, user))
    Object.assign(user, { user_phone_number: undefined, proven_phone: undefined });
}

/** What a sign-in answers, and what the app stores of it. */
export function signedInAs(here: Here, user: UserRow) {
  const { world } = here;
  forgetOldPhone(world, user);
  const caller = asCaller(world, user);
  return {
    access_token: newToken(world, user),
    user: viewUser(user),
    realm_identifier: caller.realm,
    owner_user_id: user.registry_user_id,
    organization: caller.organizationId ? viewOrganization(here, caller.organizationId) : undefined,
    userOrganizations: [
      ...user.organizations.map(id => ({
        organization_id: viewOrganization(here, id),
        snOrgProfileData: profileIn(here, { ...caller, organizationId: id }, id),
      })),
      ...viewInvitations(here, user),
    ] as UserOrganization[],
  };
}

/** The three records that the app fetches again and again to stay up to date. */
export function userData(here: Here, caller: Caller) {
  forgetOldPhone(here.world, caller.user);
  const { last_login_at, ...user } = viewUser(caller.user);
  return {
    user: caller.user.unnamed ? user : { ...user, last_login_at },
    organization: caller.organizationId ? viewOrganization(here, caller.organizationId) : undefined,
    snOrgProfile: caller.organizationId ? profileIn(here, caller, caller.organizationId) : undefined,
  };
}

const signIn: Area = {
  'POST ACC/user/invitations/:organization': once(call => {
    const { world, params, body, caller } = call;
    answerInvitation(world, caller.user, params['organization'], body.isAccepted === true);
    return {};
  }),

  'POST ACC/auth/generate-otp/:channel': open(({ world, body }) => {
    const address = addressOf(body.email);
    const user = userAt(world, address);
    const is_new_user = !user;
    if (address === BLOCKED)
      return { is_new_user, message: { status: 'ERROR', message: 'This address is blocked. Please write to support' } };
    if (user?.captcha && body.captchaText !== CAPTCHA) {
      const data = { captchaImage: captchaImage(world.nextNumber('captcha')) };
      return { is_new_user, message: { status: 'ERROR', message: 'please enter captcha', data }, data };
    }
    sendCode(world, 'sign-in', address, SIX_DIGITS);
    return { is_new_user, message: { status: 'SUCCESS', message: 'We have sent a code to your e-mail address' } };
  }),

  'POST ACC/auth/otp-login/:channel': open(call => {
    const { world, body } = call;
    const address = addressOf(body.email);
    takeCode(world, 'sign-in', address, Number(body.otp));
    const user = userAt(world, address) ?? newUser(world, address);
    if (user.last_login_at) user.last_login_at = new Date(world.now()).toISOString();
    return signedInAs(call, user);
  }),

  'POST ACC/user/save-user-device': open(() => ({})),
  'POST ACC/user/fcm-token': () => ({}),
  'POST ACC/user/sessions': () => ({}),
  'POST ACC/client-logs': open(() => ({})),

  'GET NET/sn-org-profile/org/get-user-data': call => userData(call, call.caller),

  'PATCH ACC/user/:id': ({ world, params, body, caller }) => {
    if (params['id'] !== caller.userId) refuse('You can only change your own name');
    const [first, last] = [body.first_name, body.last_name].map(shortName);
    // An address in place of a name would pass for the colleague whose it is.
    if (!first || !last || `${first} ${last}`.normalize('NFKC').includes('@')) refuse('Enter your first and last name');
    // Whoever is asked to join a business reads who asks.
    const wrong = wrongIn(`${first} ${last}`);
    if (wrong) refuse(wrong);
    Object.assign(caller.user, names(first, last), { unnamed: false, last_login_at: new Date(world.now()).toISOString() });
    return { user: viewUser(caller.user) };
  },

  'POST ACC/otp/send-otp-through-sms': ({ world, query, body, caller }) => {
    const to = phoneIn(body.extension, body.phone_number);
    // No number is longer. Of two in one field the second one would get the code with which the first is proved.
    if (!body.phone_number || to.length > 16) refuse('Enter your phone number');
    sendCode(world, `phone: ${one(query['actionType'])}`, { to, by: caller.userId });
    return { message: 'We have sent a code to your phone' };
  },

  [run('verify-user-phone')]: ({ world, body, caller }) => {
    const { otp, countryId } = body.input ?? {};
    const phoneNumber = numberSent(body.input?.phoneNumber);
    const { _id, country_code, phonecode } = countries(world).need(countryId);
    const phone = phoneIn(phonecode, phoneNumber);
    const { user_phone_number: known } = caller.user;
    const isOther = !!known?.phone_number && phoneIn(known.ext, known.phone_number) !== phone;
    // Whoever finds them signed in somewhere would else get the codes with which their business borrows and pays.
    const signs =
      !!profiles(world).find(({ kycRequestedBy }) => kycRequestedBy === caller.userId) ||
      !!wallets(world).find(({ organization }) => signerOf(world, organizations(world).need(organization)) === caller.user);
    if (isOther && signs) refuse('You sign for your business with your phone. Please write to us if it has changed');
    const hasCode = phoneCodeCountries().includes(_id);
    if (hasCode) takeCode(world, 'phone: sign-up', { to: phone, by: caller.userId }, otp);
    // Others read it beside a name, where words would be the platform's own.
    caller.user.user_phone_number = { ...phoneSent({ phone_number: phoneNumber }), country: country_code, ext: String(phonecode) };
    Object.assign(
      caller.user,
      { typed_phone: !hasCode, proven_phone: undefined },
      hasCode && { proven_phone: phone, phone_proven_at: new Date(world.now()).toISOString() },
    );
    return { data: { user_phone_record: { user_phone_number: caller.user.user_phone_number } } };
  },
};
export default signIn;
