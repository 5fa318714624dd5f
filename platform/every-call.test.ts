import { expect, it } from 'vitest';
import { areas } from './areas';
import { asCaller } from './callers';
import { FOUR_DIGITS } from './codes';
import { type Call, isOpenToGuests } from './endpoint';
import { reports } from './feed/reports';
import { requirements } from './market/requirements';
import { bankAccounts } from './money/bank-accounts';
import { addPayment } from './money/ledger';
import { FREIGHT } from './services/trade-services';
import { sendAs, platform } from './test-platform';
import { rowsOf, TABLES, world } from './world';

/** A request body for any route: whatever field a handler reads, it gets this id, or a value that suits the field's name. */
function bodyWithId(id: string, more: Record<string, unknown> = {}): object {
  const read = (_: object, name: string | symbol): unknown => {
    if (typeof name === 'symbol' || ['then', 'toJSON', 'length'].includes(name)) return undefined;
    if (name in more) return more[name];
    if (/^(input|data|payload|body|profile|organization|quotation|loanData)$/.test(name)) return body;
    if (/(ids|orders|documents?|items|entries|ownerData|media)$/i.test(name)) return [body];
    if (/amount|total|quantity|rate|price/i.test(name)) return 1;
    return /date/i.test(name) ? world.day(9) : id;
  };
  const body: object = new Proxy({}, { get: read });
  return body;
}

/** Calls every route, future ones included, with the ids of Anila's business and of one record of each kind that it has. */
it.each<[string, string | undefined]>([
  ['trades with it', 'divya'],
  ['has no business yet', 'start'],
  ['is a guest', undefined],
])(
  'nobody who %s can read or change private data of a business, whichever route they call',
  async (_, account) => {
    const { origin } = platform;
    world.fill();
    const { organization, profile, user } = platform.dev.account('anila');
    const { _id: business, realm_identifier, organization_email, organization_phone_number } = organization!;
    profile!.email_visibility = false;
    // Businesses that answer a requirement may see its contact details.
    for (const row of requirements.filter(r => r.organization === business))
      Object.assign(row, { contact_number: undefined, contact_email: '' });
    const ids = [business, profile!._id, user._id, user.registry_user_id, realm_identifier];
    const stranger = account ? platform.dev.account(account) : undefined;
    const realm = stranger?.user.default_realm_identifier;
    const caller = stranger && { user: stranger.user, userId: stranger.user._id, organizationId: stranger.organization?._id, realm };
    const mentions = (json: string, owners: (string | undefined)[]) => owners.some(id => !!id && json.includes(id));
    const privateRecords: { kind: string; _id: string; json: string }[] = [];
    for (const [kind, rows] of TABLES)
      for (const row of rows.all()) {
        const json = JSON.stringify(row);
        if (!mentions(json, [business, user._id]) || mentions(json, [caller?.organizationId, caller?.userId])) continue;
        if (!privateRecords.some(record => record.kind === kind)) ids.push(row._id);
        privateRecords.push({ kind, _id: row._id, json });
      }
    const accounts = bankAccounts.filter(a => a.organization === business).map(a => a.accountNumber);
    const contacts = [organization_email.email, organization_phone_number.phone_number, ...accounts];
    const secrets = [user.user_email.email, ...(account === 'divya' ? [] : contacts)];

    const leaks = new Set<string>();
    for (const { default: area } of areas) {
      for (const [route, handler] of Object.entries(area)) {
        // This call opens a business's contact details, which the caller's allowance permits.
        if (route === 'POST NET/contact-views' || (!caller && !isOpenToGuests(handler))) continue;
        for (const id of ids)
          for (const status of ['Accepted', 'Cancelled']) {
            const body = bodyWithId(id, { status, action: status, otp: FOUR_DIGITS, limit: -1, skip: 0, search: '', since: undefined });
            const params = new Proxy({}, { get: () => id });
            const call = { origin, params, query: body, body, files: [], headers: { authorization: 'Bearer ' }, caller };
            try {
              const response = JSON.stringify(handler(call as unknown as Call)) ?? '';
              for (const secret of secrets) if (response.includes(secret)) leaks.add(`${route} tells ${secret}`);
            } catch {
              // Most of these calls are refused.
            }
            if (route.startsWith('GET')) break;
          }
        for (const record of privateRecords) {
          const now = JSON.stringify(rowsOf(record.kind).get(record._id)) ?? 'gone';
          if (now !== record.json) leaks.add(`${route} changes ${record.kind}`);
          record.json = now;
        }
      }
    }
    expect([...leaks]).toEqual([]);
  },
  60000,
);

/** The kinds of records that others may see. */
const PUBLIC = ['organization', 'profile', 'user', 'item', 'collection', 'requirement', 'post', 'reaction'];

it.each(['my-new', 'jonas', 'nurul', 'anila'])('%s gets the same lists, with or without the records of other businesses', account => {
  const read = (isAlone: boolean) => {
    platform.dev.reset();
    const caller = asCaller(platform.dev.account(account).user);
    const { user, userId, organizationId } = caller;
    // The seeds have no block, and no payment to confirm that belongs to no order.
    const [payer, receiver] = ['meena', 'divya'].map(name => platform.dev.account(name).organization!._id);
    const block = { source_type: 'sn-org-profile', source_id: '', action_type: 'Block', report_id: '', report_title: '' } as const;
    reports.add({ ...block, organization: payer, owner_organization_id: receiver });
    addPayment({ kind: 'transfer', channel: 'outside', payer, receiver, amount: 5, currencyCode: 'INR', paymentModeName: 'Cash' });
    for (const [kind, rows] of isAlone ? TABLES : [])
      for (const row of rows.all()) {
        const json = JSON.stringify(row);
        // A record that contains the id of a user (5eed01…) or a business (5eed02…) belongs to somebody.
        const isOthers = /5eed0[12]/.test(json) && !json.includes(userId) && !json.includes(organizationId!);
        if (isOthers && !PUBLIC.includes(kind)) rows.remove(row._id);
      }
    const params = new Proxy({}, { get: (_, name) => (name === 'user' ? user.registry_user_id : organizationId) });
    // The list of a user's own service requests needs the kind of service.
    const query = { limit: '-1', type: FREIGHT };
    const call = { origin: '', params, query, body: { limit: -1, input: {} }, files: [], headers: {}, caller };
    const answers = new Map<string, string>();
    for (const { default: area } of areas)
      for (const [route, handler] of Object.entries(area))
        try {
          const response = JSON.stringify(handler(call as unknown as Call)) ?? '';
          answers.set(route, response.replace(/\d{13}|\d{4}-\d\d-\d\dT[\d:.]+Z/g, 'now'));
        } catch (refusal) {
          answers.set(route, String(refusal));
        }
    return answers;
  };
  const [all, own] = [read(false), read(true)];
  expect([...all.keys()].filter(route => all.get(route) !== own.get(route))).toEqual([]);
});

it('no route crashes on a malformed request', async () => {
  const names = ['data', 'loanData', 'orders', 'ownerData', 'profile', 'verification_document', 'docData', 'Ids', 'documents', 'media'];
  const routes = platform.dev['routes'].filter(route => !/^(GET|DELETE)/.test(route));
  expect(routes.length).toBeGreaterThan(100);
  for (const junk of [undefined, null, 'a', [null], [{}]])
    for (const route of routes) {
      const body = junk === undefined ? {} : Object.fromEntries(['input', ...names].map(name => [name, junk]));
      await sendAs('divya', route, body).catch(() => undefined);
    }
  expect(platform.unhandledRequests).toEqual([]);
});
