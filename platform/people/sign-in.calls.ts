// Signing in with a one-time code, invitations, and the records of the user that the app keeps up to date.

import { fullPhoneNumber, sendCode, SIX_DIGITS, verifyCode } from '../codes';
import { type Area, type Call, firstValue, allowGuests, workflowRoute } from '../endpoint';
import { SYSTEM_CONFIG } from '../hosted/system-config';
import { countries } from '../lists/countries';
import { readText, requireFields, UNREADABLE } from '../read-input';
import { refuse, world } from '../world';
import { CAPTCHA, captchaImage } from './captcha';
import { answerInvitation } from './invitations';
import { nameFields, newUser, type UserRow, users, viewUser } from './people';
import { signInResponse, userData } from './sign-in';

/** Countries in which a phone number only counts once it was confirmed with a code. */
const phoneCodeCountries = () => SYSTEM_CONFIG['applicable-countries-phone-otp-verification'] as string[];
const BLOCKED_EMAIL = 'blocked@demo.test';

const readEmail = (value: unknown): string => {
  const address = String(value ?? '')
    .trim()
    .toLowerCase();
  return /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(address) ? address : refuse('Enter a valid e-mail address');
};
const userByEmail = (address: string): UserRow | undefined => users.find(u => u.user_email.email === address);

const signIn: Area = {
  'POST ACC/user/invitations/:organization': (call: Call<{ isAccepted: boolean }>) => {
    const { params, body, caller } = call;
    answerInvitation(caller.user, params['organization'], body.isAccepted === true);
    return {};
  },

  'POST ACC/auth/generate-otp/:channel': allowGuests<'generateOTP'>(({ body }) => {
    const address = readEmail(body.email);
    const user = userByEmail(address);
    const is_new_user = !user;
    if (address === BLOCKED_EMAIL)
      return { is_new_user, message: { status: 'ERROR', message: 'This address is blocked. Please write to support' } };
    if (user?.captcha && body.captchaText !== CAPTCHA) {
      const data = { captchaImage: captchaImage(world.nextNumber('captcha')) };
      return { is_new_user, message: { status: 'ERROR', message: 'please enter captcha', data }, data };
    }
    sendCode('sign-in', address, SIX_DIGITS);
    return { is_new_user, message: { status: 'SUCCESS', message: 'We have sent a code to your e-mail address' } };
  }),

  'POST ACC/auth/otp-login/:channel': allowGuests<'loginWithOTP'>(call => {
    const { body } = call;
    const address = readEmail(body.email);
    verifyCode('sign-in', address, typeof body.otp === 'number' ? body.otp : refuse(UNREADABLE));
    const user = userByEmail(address) ?? newUser(address);
    // A new user has no last login until they enter their name. This is how the app knows whom to ask for it.
    if (user.last_login_at) user.last_login_at = world.isoNow();
    return signInResponse(call, user);
  }),

  'POST ACC/user/save-user-device': allowGuests(() => ({})),
  'POST ACC/user/fcm-token': () => ({}),
  'POST ACC/user/sessions': () => ({}),
  'POST ACC/client-logs': allowGuests(() => ({})),

  'GET NET/sn-org-profile/org/get-user-data': call => userData(call, call.caller),

  'PATCH ACC/user/:id': ({ params, body, caller }: Call<'updateUserDetails'>) => {
    if (params['id'] !== caller.userId) refuse('Only the owner can do this');
    const first = readText(body.first_name);
    const last = readText(body.last_name);
    if (!first || !last) refuse('Enter your first and last name');
    Object.assign(caller.user, nameFields(first, last), { unnamed: false, last_login_at: world.isoNow() });
    return { user: viewUser(caller.user) };
  },

  'POST ACC/otp/send-otp-through-sms': ({ query, body }: Call<'userPhonenoOtpTrigger'>) => {
    if (!body.phone_number) refuse('Enter your phone number');
    sendCode(`phone: ${firstValue(query['actionType'])}`, fullPhoneNumber(body.extension, body.phone_number));
    return { message: 'We have sent a code to your phone' };
  },

  [workflowRoute('verify-user-phone')]: ({ body, caller }: Call<'updateUserDocumentPhoneNo'>) => {
    const { phoneNumber, otp, countryId } = body;
    requireFields(body, 'deliveredTo', 'extension', 'activity');
    const { _id, country_code, phonecode } = countries.need(countryId);
    const phone = fullPhoneNumber(phonecode, phoneNumber);
    const hasCode = phoneCodeCountries().includes(_id);
    if (hasCode) verifyCode('phone: sign-up', phone, otp);
    caller.user.user_phone_number = { phone_number: String(phoneNumber), country: country_code, ext: String(phonecode) };
    caller.user.proven_phone = hasCode ? phone : undefined;
    return { data: { user_phone_record: { user_phone_number: caller.user.user_phone_number } } };
  },
};
export default signIn;
