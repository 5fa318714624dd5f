import { describe, expect, it } from 'vitest';
import { INDIA } from '@app/core/ids';
import type { BucketDetails, Organization, Profile, User } from '@app/records/people';
import type { UpgradeTaskRecord } from '@app/records/verification';
import { organizations } from '../businesses/organizations';
import { FOUR_DIGITS, SIX_DIGITS, WRONG_CODE } from '../codes';
import { workflowRoute } from '../endpoint';
import { currencyOf } from '../lists/currencies';
import { countryOf } from '../lists/places';
import { notify } from '../notices/notices';
import type { Platform } from '../server';
import { platform, repeatableRequest } from '../test-platform';
import { idOf } from '../world';
import { CAPTCHA } from './captcha';
import { newUser } from './people';

const requestAs: Platform['dev']['sendAs'] = (account, call, body) => platform.dev.sendAs(account, call, body);
const postAsGuest = async (path: string, body: object) => {
  const response = await fetch(platform.origin + path, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify(body),
  });
  return { status: response.status, ...((await response.json()) as Record<string, never>) } as Record<string, any>; // eslint-disable-line @typescript-eslint/no-explicit-any
};
const askCode = (email: string, captchaText = '') => postAsGuest('/accounts/auth/generate-otp/Email', { email, captchaText });
const PHONE_FORM = { activity: 'PhoneNumberVerification', extension: '91', deliveredTo: '' };
const signIn = (email: string, otp = Number(SIX_DIGITS)) => postAsGuest('/accounts/auth/otp-login/Email', { email, otp });

describe('signing in', () => {
  it('asks for the captcha first if the account requires one', async () => {
    const first = (await askCode('captcha@demo.test'))['message'];
    const wrong = (await askCode('captcha@demo.test', 'guess'))['message'];
    expect(first).toMatchObject({ status: 'ERROR', message: 'please enter captcha' });
    expect(
      Buffer.from(first.data.captchaImage as string, 'base64')
        .subarray(1, 4)
        .toString(),
    ).toBe('PNG');
    expect(wrong.data.captchaImage).not.toBe(first.data.captchaImage);
    expect((await signIn('captcha@demo.test')).status).toBe(400);
    expect((await askCode('captcha@demo.test', CAPTCHA))['message'].status).toBe('SUCCESS');
    expect((await signIn('captcha@demo.test')).status).toBe(200);
  });

  it('accepts each code once, and no wrong one', async () => {
    await askCode('Meena@KaveriAgro.test');
    expect(await signIn('meena@kaveriagro.test', 123456)).toMatchObject({ status: 400, message: WRONG_CODE });
    expect(await signIn('meena@kaveriagro.test')).toMatchObject({ organization: { organization_name: 'Kaveri Agro Exports' } });
    expect((await signIn('meena@kaveriagro.test')).status).toBe(400);
  });

  it('refuses a code that was sent for another purpose', async () => {
    const email = 'meena@kaveriagro.test';
    await requestAs('jonas', 'POST ACC/otp/send-otp-through-sms?actionType=sign-in', { phone_number: email });
    expect((await signIn(email, Number(FOUR_DIGITS))).status).toBe(400);
  });

  it('signs up a new user, from the first code to their own business', async () => {
    const email = 'new@trader.test';
    expect((await askCode(email))['is_new_user']).toBe(true);
    const { user, organization, realm_identifier } = await signIn(email);
    expect(user.last_login_at).toBeUndefined();
    expect(organization).toBeUndefined();

    const named = await requestAs<{ user: User }>(email, `PATCH ACC/user/${user._id}`, { first_name: 'Asha', last_name: 'Rao' });
    expect(named.user).toMatchObject({ first_name: [{ description: 'Asha' }], last_login_at: expect.any(String) });

    const phone = { ...PHONE_FORM, phoneNumber: '9000000555', countryId: INDIA, otp: FOUR_DIGITS };
    await expect(requestAs(email, workflowRoute('verify-user-phone'), { input: phone })).rejects.toThrow(WRONG_CODE);
    await requestAs(email, 'POST ACC/otp/send-otp-through-sms?actionType=sign-up', { phone_number: phone.phoneNumber, extension: '91' });
    await requestAs(email, workflowRoute('verify-user-phone'), { input: phone });

    const input = {
      mergeOrg: false,
      existing: { User: null },
      org_data: { organization_name: 'Rao & Co.', organization_country: INDIA, organization_currency: currencyOf('INR')._id },
      profile_data: { business_name: 'Rao Co', trader_type: 'Exporter' },
    };
    const made = (
      await requestAs<{ data: Record<string, { realmId: string; business_profile: Profile }> }>(
        email,
        workflowRoute('vemo-claim-realm-data'),
        {
          input,
        },
      )
    ).data['vemo-claim-realm-data'];
    expect(made).toMatchObject({
      realmId: realm_identifier,
      business_profile: { business_name: 'Rao & Co.', bucket: { bucket_name: 'Basic' } },
    });
    const { organization_phone_number, organization_currency } = made.business_profile.organization_id!;
    expect([organization_phone_number?.phone_number, organization_currency?.currency_code]).toEqual([phone.phoneNumber, 'INR']);
  });
});

describe('a business registered under the phone number of its owner', () => {
  const find = () =>
    requestAs<{ realmIdentifier: string; realmName: string }[]>('claim', 'POST ACC/organization/existing-organizations', {
      phone: '90000 00102',
    });
  const claim = (account: string, realm: string) =>
    requestAs<{ data: Record<string, { organization: { data: Organization }; business_profile: Profile }> }>(
      account,
      workflowRoute('vemo-claim-realm-data'),
      {
        input: { mergeOrg: true, existing: { Realm: { id: realm } }, org_data: {}, profile_data: { business_categories: [] } },
      },
    );

  it('can be claimed once, and keeps its data', async () => {
    const [first, second] = await find();
    expect([first.realmName, second.realmName]).toEqual(['Sharavi Grain Exports', 'Sharavi Grain Mills']);
    await expect(claim('meena', first.realmIdentifier)).rejects.toThrow('registered under another phone number');
    const { organization, business_profile } = (await claim('claim', first.realmIdentifier)).data['vemo-claim-realm-data'];
    expect(organization.data.organization_name).toBe('Sharavi Grain Exports');
    expect(business_profile.business_categories).not.toEqual([]);
    await expect(claim('claim', first.realmIdentifier)).rejects.toThrow('claimed already');
    expect(await find()).toHaveLength(1);
  });

  it.each<[string, { country: string; code?: { extension: string; actionType: string } }]>([
    ['in a country without codes', { country: 'RU' }],
    ['with the code of the same number in another country', { country: 'IN', code: { extension: '60', actionType: 'sign-up' } }],
    ['with a code for another purpose', { country: 'IN', code: { extension: '91', actionType: 'login' } }],
  ])('is neither shown nor given to a stranger who enters that number %s', async (_, { country, code }) => {
    const email = 'stranger@trader.test';
    await askCode(email);
    await signIn(email);
    const phoneNumber = '9000000102';
    if (code)
      await requestAs(email, `POST ACC/otp/send-otp-through-sms?actionType=${code.actionType}`, { ...code, phone_number: phoneNumber });
    const save = requestAs(email, workflowRoute('verify-user-phone'), {
      input: { ...PHONE_FORM, phoneNumber, countryId: countryOf(country)._id, otp: FOUR_DIGITS },
    });
    if (code) await expect(save).rejects.toThrow(WRONG_CODE);
    else await save;
    expect(await requestAs(email, 'POST ACC/organization/existing-organizations', { phone: phoneNumber })).toEqual([]);
    await expect(claim(email, (await find())[0].realmIdentifier)).rejects.toThrow(/another phone number|phone number first/);
  });
});

describe('allowances', () => {
  const remaining = async (account: string, action: keyof BucketDetails['addon_details']) =>
    (await requestAs<{ response: BucketDetails['addon_details'] }>(account, 'GET NET/user-bucket/addon-detail')).response[action]!
      .remaining_count;

  it('decrease with each use, refuse the action when used up, and are renewed', async () => {
    const wayanad = platform.dev.account('fathima').organization!._id;
    const kaveri = platform.dev.account('meena').organization!._id;
    await requestAs('omar', `POST NET/sn-connections/${wayanad}`, {});
    await requestAs('jonas', `POST NET/sn-connections/${wayanad}`, {});
    expect(await remaining('jonas', 'profile_connect')).toBe(9);
    await expect(requestAs('spent', `POST NET/sn-connections/${kaveri}`, {})).rejects.toThrow('You have reached your limit for this');
    platform.dev.clock({ by: 3 * 86400 });
    expect(await remaining('spent', 'profile_connect')).toBe(5);
  });

  it('count an opened contact once, and show it from then on', async () => {
    const { profile } = platform.dev.account('fathima');
    const email = async () =>
      (await requestAs<{ data: Profile }>('jonas', `GET NET/sn-org-profile/${profile!._id}`)).data.organization_id!.organization_email
        ?.email;
    expect(await email()).toBeUndefined();
    for (let i = 0; i < 2; i++) await requestAs('jonas', 'POST NET/contact-views', { to_org_id: profile!.organization });
    expect(await email()).toBe('office@wayanadhill.test');
    expect(await remaining('jonas', 'requesting_user_contact_info')).toBe(4);
  });

  it('grow with the next tier, for which only a complete business can apply', async () => {
    const { profile } = platform.dev.account('meena');
    const apply = async (tier: string) => {
      const { task_response_data } = await requestAs<UpgradeTaskRecord>('meena', `GET ACC/tasks/${tier}`);
      await requestAs('meena', `POST ACC/tasks/${tier}`, { task_response_id: task_response_data?._id, userTypeActionId: 8 });
    };
    await expect(apply('silver')).rejects.toThrow('Fill in');
    const logo = { file: idOf('file', 1), type: 'display_picture' };
    platform.dev.set('profile', profile!._id, { media: [logo], shop_office: [logo] });
    // The platform rejects pictures with "blurred" in their file name.
    platform.dev.set('file', 1, { file_name: 'blurred.svg' });
    await apply('silver');
    await expect(apply('silver')).rejects.toThrow('being checked');
    platform.dev.clock({ by: 20 });
    expect(await requestAs('meena', 'GET ACC/tasks/silver')).toMatchObject({ task_response_data: { task_status: 'Rejected' } });
    platform.dev.set('file', 1, { file_name: 'mill.svg' });
    await apply('silver');
    platform.dev.clock({ by: 20 });
    await expect(apply('silver')).rejects.toThrow('this tier already');
    await expect(apply('platinum')).rejects.toThrow('cannot apply');
    expect((await requestAs<{ current_bucket: object }>('meena', 'GET NET/user-bucket/addon-detail')).current_bucket).toMatchObject({
      bucket_name: 'Silver',
    });
  });
});

it('lets only the other side accept a connection request, notifies the sender, and marks the request as read', async () => {
  const { organization } = platform.dev.account('anila');
  const unreadCount = async (account: string) =>
    (await requestAs<{ new_count: number }>(account, 'GET ACC/notification/get-notification-count')).new_count;
  const { _id } = await requestAs<{ _id: string }>('meena', `POST NET/sn-connections/${organization!._id}`, {});
  await expect(requestAs('meena', `PATCH NET/sn-connections/${_id}`, {})).rejects.toThrow('Only the other side can accept');
  expect(await unreadCount('anila')).toBe(1);
  await requestAs('anila', `PATCH NET/sn-connections/${_id}`, { status: 'Connected' });
  expect([await unreadCount('anila'), await unreadCount('meena')]).toEqual([0, 5]);
  await expect(requestAs('omar', `DELETE NET/sn-connections/${_id}`)).rejects.toThrow('404');
});

it.each([
  ['meena', 3],
  ['venkat', 4],
  ['divya', 1],
  ['omar', 0],
])('%s has %i tasks waiting', async (account, tasks) => {
  const count = async (call: string) => (await requestAs<{ count: number }>(account, call)).count;
  const orders = await count('GET OMS/order/get-order-list?documentStatus=Initialized&documentType=SO&documentType=PO');
  expect(orders + (await count('GET OMS/delivery-notes?deliveryStatus=Pending'))).toBe(tasks);
});

it('a new conversation has no messages', async () => {
  const { organization } = platform.dev.account('jonas');
  const { room_id, is_new } = await requestAs<{ room_id: string; is_new: boolean }>(
    'omar',
    `POST NET/room/create-room/${organization!._id}`,
    {},
  );
  expect(is_new).toBe(true);
  expect((await requestAs<{ count: number }>('omar', `GET NET/message/get-messages/${room_id}?skip=0&limit=10`)).count).toBe(0);
});

it('lists only the notifications of the chosen business', async () => {
  const { user } = platform.dev.account('groups');
  const [, other] = user.organizations;
  notify(other, 'New order', 'You can now send money from your wallet.', 'oms/sales-order/1');
  const notifications = async () =>
    (await requestAs<{ data: { description: string }[] }>('groups', 'POST ACC/notification/get-notification-list', {})).data;
  expect(await notifications()).toEqual([]);
  user.default_realm_identifier = organizations.need(other).realm_identifier;
  expect(await notifications()).toMatchObject([
    { description: 'You can now send money from your wallet.', notification_url: '/oms/sales-order/1' },
  ]);
});

it('creates only one business when a request is repeated', async () => {
  const user = newUser('twice@demo.test');
  user.user_phone_number = { phone_number: '9000000777', country: 'IN', ext: '91' };
  const org_data = { organization_name: 'Twice Exports', organization_country: INDIA, organization_currency: currencyOf('INR')._id };
  const claim = repeatableRequest('twice@demo.test', workflowRoute('vemo-claim-realm-data'), { input: { org_data, profile_data: {} } });
  const first = await claim();
  expect([await claim(), user.organizations.length]).toEqual([first, 1]);
});
