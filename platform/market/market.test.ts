import { describe, expect, it } from 'vitest';
import { INDIA } from '@app/core/ids';
import { answers } from './answers';
import { currencyOf } from '../lists/currencies';
import { messages } from '../chat/messages';
import { notices } from '../notices/notices';
import { countryOf } from '../lists/places';
import { JEBEL_ALI, JNPT } from '../lists/ports';
import { reports } from '../feed/reports';
import { unitOf } from '../lists/units';
import { items } from './items';
import './requirements'; // declares the ids below
import { idOf, world } from '../world';
import { type ResponseData, sendAs, platform, repeatableRequest } from '../test-platform';

const getAsGuest = async (path: string): Promise<ResponseData> => (await fetch(platform.origin + path)).json();

const FEED = 'POST NET/sn-requirements/feed';
// In the order of `requirements.seed.ts`.
const TURMERIC = idOf('requirement', 1);
const PEPPER = idOf('requirement', 2);
const CUMIN = idOf('requirement', 5);
const NEW_CROP = idOf('requirement', 6);

describe('requirements', () => {
  it('returns the feed filtered and in pages, without closed and hidden requirements', async () => {
    const query = { skip: 0, limit: 100, do_filter: true, requirement_type: 'Buy', bucket: 'Silver', category: [], country: [] };
    const { data, count } = await sendAs('meena', FEED, query);
    expect(data).toHaveLength(count);
    expect(count).toBeGreaterThan(8);
    for (const r of data)
      expect([r.requirement_type, r.org_detail.bucket.bucket_name, r.status]).toEqual(['Buy', expect.not.stringMatching('Basic'), 'Open']);
    const second = await sendAs('meena', FEED, { ...query, skip: 5, limit: 3 });
    expect(second.data.map((r: ResponseData) => r._id)).toEqual(data.slice(5, 8).map((r: ResponseData) => r._id));
  });

  it('lists requirements in the own categories of a business first, then the others, and none twice', async () => {
    const ask = (apply_preference: boolean) => sendAs('meena', FEED, { skip: 0, limit: 500, do_filter: false, apply_preference });
    const own = await ask(true);
    const others = await ask(false);
    const all = await sendAs('meena', FEED, { skip: 0, limit: 500, do_filter: false });
    const ids = [...own.data, ...others.data].map((r: ResponseData) => r._id);
    expect(new Set(ids).size).toBe(ids.length);
    expect([ids.length, others.count]).toEqual([all.count, all.count]);
    expect(own.data.length).toBeGreaterThan(0);
  });

  it('accepts one open answer from each business, and a new one after it was withdrawn or rejected', async () => {
    const propose = () =>
      sendAs('meena', 'POST NET/sn-sales-documents/proposals', {
        sn_requirement_id: TURMERIC,
        quantity: 48,
        estimated_price: 1700,
        rate_unit_id: unitOf('MT')._id,
        currency: currencyOf('USD')._id,
      });
    const { _id } = await propose();
    await expect(propose()).rejects.toThrow('You have answered already');
    const detail = await sendAs('meena', `GET NET/sn-requirements/details/${TURMERIC}`);
    expect([detail.data.sended_proposal, detail.data.proposal._id]).toEqual([true, _id]);
    await sendAs('meena', `PATCH NET/sn-sales-documents/status/${_id}`, {
      status: 'Cancelled',
      reject_all: false,
      requirement_id: TURMERIC,
    });
    const second = await propose();
    await sendAs('omar', `PATCH NET/sn-sales-documents/status/${second._id}`, {
      status: 'Rejected',
      reject_all: false,
      requirement_id: TURMERIC,
    });
    // The rejected proposal can still be read.
    const refused = await sendAs('meena', `GET NET/sn-requirements/details/${TURMERIC}`);
    expect([refused.data.sended_proposal, refused.data.proposal.status]).toEqual([false, 'Rejected']);
    await propose();
  });

  it('shows an accepted offer before all others, and ends it when its requirement is deleted', async () => {
    const received = answers.filter(a => a.source === CUMIN);
    const accepted = received[0];
    const status = (id: string, change: string) =>
      sendAs('omar', `PATCH NET/sn-sales-documents/status/${id}`, { status: change, reject_all: false, requirement_id: CUMIN });
    await status(accepted._id, 'Accepted');
    for (const sort of ['', '&sort=price']) {
      const { data } = await sendAs('omar', `GET NET/sn-requirements/get-my-requirement/${CUMIN}?skip=0&limit=10${sort}`);
      expect([data.answers[0]._id, data.answer_count]).toEqual([accepted._id, received.length]);
    }
    await sendAs('omar', `DELETE NET/sn-requirements/${CUMIN}`);
    expect(received.map(a => a.status)).not.toContain('Accepted');
    const notified = notices.filter(n => n.title['en'] === 'Requirement deleted');
    expect(notified.length).toBeGreaterThanOrEqual(received.length);
    await expect(status(accepted._id, 'Accepted')).rejects.toThrow('no longer open');
  });

  it('sorts proposals by what the same quantity costs in one currency', async () => {
    const received = answers.filter(a => a.source === CUMIN);
    // 2,900 euros are more than 3,100 dollars, 2.50 a kilogram is less, and a price per bag can't be compared.
    const [euros, kilos, bags, none] = received;
    Object.assign(euros, { rate: 2900, currency: currencyOf('EUR')._id });
    Object.assign(kilos, { rate: 2.5, rate_unit: unitOf('KG')._id });
    Object.assign(bags, { rate: 40, rate_unit: unitOf('BAG')._id });
    Object.assign(none, { rate: null });
    for (const other of received.slice(4)) other.rate = 3100;
    const { data } = await sendAs('omar', `GET NET/sn-requirements/get-my-requirement/${CUMIN}?skip=0&limit=20&sort=price`);
    const ids = data.answers.map((a: ResponseData) => a._id);
    expect(ids[0]).toBe(kilos._id);
    expect(ids.slice(-3)).toEqual([euros, ...[bags, none].sort((a, b) => b.created_at.localeCompare(a.created_at))].map(a => a._id));
  });

  it('lets only the other side decide, and rejects all other proposals on request', async () => {
    const answersCall = `GET NET/sn-requirements/get-my-requirement/${CUMIN}?skip=0&limit=20`;
    const { data } = await sendAs('omar', answersCall);
    const [first] = data.answers;
    const decide = { status: 'Accepted', reject_all: true, requirement_id: CUMIN };
    await expect(sendAs('meena', `PATCH NET/sn-sales-documents/status/${first._id}`, decide)).rejects.toThrow(
      'between two other businesses',
    );
    await sendAs('omar', `PATCH NET/sn-sales-documents/status/${first._id}`, decide);
    const states = (await sendAs('omar', answersCall)).data.answers.map((a: ResponseData) => a.status);
    expect(states).toEqual(['Accepted', ...Array(11).fill('Rejected')]);
    const noticeCount = (decision: string) => notices.filter(n => n.description['en'].endsWith(`${decision} the proposal.`)).length;
    expect([noticeCount('accepted'), noticeCount('rejected')]).toEqual([1, 11]);
  });

  it('lets a business that has rejected a quotation enquire again, once', async () => {
    const { data } = await sendAs('jonas', `GET NET/sn-requirements/details/${NEW_CROP}`);
    const request = () =>
      repeatableRequest('jonas', 'POST NET/sn-sales-documents/enquiries', { sn_requirement_id: NEW_CROP, quantity: 12 });
    const ask = async (send = request()): Promise<ResponseData> => JSON.parse(await send());
    const answered = { message: 'You have answered already' };
    expect(await ask()).toMatchObject(answered);
    await sendAs('jonas', `PATCH NET/sn-sales-documents/status/${data.quotations[0]._id}`, { status: 'Rejected' });
    expect((await sendAs('jonas', `GET NET/sn-requirements/details/${NEW_CROP}`)).data.sended_inquiry).toBe(false);
    const send = request();
    const { _id } = await ask(send);
    // A request that the browser retries after a broken connection must not add a second answer.
    expect([_id, (await ask(send))._id]).toEqual([expect.any(String), _id]);
    expect(await ask()).toMatchObject(answered);
  });

  it('removes a chat message from its requirement when it is deleted for everyone', async () => {
    const quoted = async () => (await sendAs('omar', `GET NET/sn-requirements/messages/${CUMIN}`)).map((m: ResponseData) => m.text);
    const [{ room_id: room }] = await sendAs('omar', `GET NET/sn-requirements/messages/${CUMIN}`);
    const text = 'Our lowest price is 2,900';
    await sendAs('omar', 'POST NET/sn-requirements/messages', { source_id: CUMIN, room_id: room, type: 'Text', text });
    const organization = platform.dev.account('omar').organization!._id;
    const created_at = world.isoNow();
    const { _id } = messages.add({ room, organization, type: 'Text', text, status: 'Read', created_at, hidden_for: [] });
    expect(await quoted()).toContain(text);
    await sendAs('omar', `DELETE NET/message/delete/${_id}?type=All`);
    expect(await quoted()).not.toContain(text);
  });

  it('lets a business withdraw its acceptance of an offer, but not cancel an open offer', async () => {
    const { data } = await sendAs('omar', `GET NET/sn-requirements/get-my-requirement/${CUMIN}?skip=0&limit=1`);
    const decide = (account: string, status: string) =>
      sendAs(account, `PATCH NET/sn-sales-documents/status/${data.answers[0]._id}`, { status });
    await expect(decide('omar', 'Cancelled')).rejects.toThrow('This proposal is no longer open');
    await decide('omar', 'Accepted');
    // The seller must not read that they withdrew the offer themselves.
    expect(await decide('omar', 'Cancelled')).toMatchObject({ status: 'Cancelled', acceptance_withdrawn: true });
  });

  it('shows the enquirer to the owner of a requirement, and the owner to the enquirer', async () => {
    const { data } = await sendAs('meena', `GET NET/sn-requirements/get-my-requirement/${NEW_CROP}?skip=0&limit=10`);
    expect(data.answers.map((a: ResponseData) => [a.document_type_name, a.organization_id.organization_name])).toEqual([
      ['SN-Estimation', 'Morgensiel Handelskontor GmbH'],
      ['SN-Inquiry', 'Qasr Al Barakah Foodstuff Trading LLC'],
    ]);
    const read = await sendAs('jonas', `GET NET/sn-requirements/details/${NEW_CROP}`);
    expect(read.data.quotations.map((q: ResponseData) => q.organization_id.organization_name)).toEqual(['Kaveri Agro Exports']);
  });

  it('closes a requirement for all but its owner and those who have answered', async () => {
    await sendAs('nurul', `PATCH NET/sn-requirements/close/${PEPPER}`, {});
    const open = (account: string) => sendAs(account, `GET NET/sn-requirements/details/${PEPPER}`);
    expect((await open('meena')).data.status).toBe('Closed');
    await expect(open('jonas')).rejects.toThrow('closed');
    const late = { sn_requirement_id: PEPPER, quantity: 14, estimated_price: 6500 };
    await expect(sendAs('anila', 'POST NET/sn-sales-documents/proposals', late)).rejects.toThrow('This requirement is closed');
  });

  it('refuses a requirement once the allowance for posting is used up', async () => {
    const post = () => sendAs('meena', 'POST NET/sn-requirements', { title: 'Jute bags', requirement_type: 'Buy', quantity: 5000 });
    await post();
    await post();
    await expect(post()).rejects.toThrow('You have reached your limit for this');
  });

  it('lets a business without allowances reply to enquiries and chats, but not begin new ones', async () => {
    const organization = platform.dev.account('spent').organization!._id;
    const enquiry = { item_id: items.find(i => i.organization === organization)!._id, quantity: 5 };
    const { _id: enquiry_id } = await sendAs('omar', 'POST NET/sn-sales-documents/enquiries', enquiry);
    expect(await sendAs('spent', 'POST NET/sn-sales-documents/proposals', { enquiry_id, quantity: 5 })).toMatchObject({
      document_type_name: 'SN-Estimation',
    });
    const talk = (other: string) => sendAs('spent', `POST NET/room/create-room/${platform.dev.account(other).organization!._id}`, {});
    expect([await talk('omar'), await talk('jonas')]).toMatchObject([{ is_new: false }, { is_new: true }]);
    const proposal = { sn_requirement_id: TURMERIC, quantity: 5 };
    await expect(sendAs('spent', 'POST NET/sn-sales-documents/proposals', proposal)).rejects.toThrow(
      'You have reached your limit for this',
    );
  });
});

describe('products', () => {
  it('have prices of at least twelve sellers on the usual lane and from India', async () => {
    const { data } = await getAsGuest('/network/sn-items/top-items?skip=0&limit=10&type=Buy&search=');
    const lanes = [
      `type=${encodeURIComponent('(CIF) Cost, Insurance, and Freight')}&sourcePortList=${JNPT}&destinationPort=${JEBEL_ALI}`,
      `type=${encodeURIComponent('(FOB) Free Onboard')}&country=${INDIA}`,
    ];
    for (const item of data)
      for (const lane of lanes) {
        const { seller_prices } = await getAsGuest(`/network/sn-items/details/${item._id}?skip=0&limit=1000&${lane}`);
        expect(seller_prices.length, `${item.item_name} ${lane}`).toBeGreaterThanOrEqual(12);
      }
  });

  it.each(['हल्दी', 'Kunyit'])('are found by their name in another language: %s', async search => {
    const { data } = await getAsGuest(encodeURI(`/network/sn-items/top-items?skip=0&limit=10&type=Buy&search=${search}`));
    expect(data.map((item: ResponseData) => item.item_name)).toContain('Turmeric finger, double polished');
  });

  it('are invisible to others while they are hidden, and can only be changed by their owner', async () => {
    const list = async (account: string) =>
      (await sendAs(account, `GET NET/sn-items/get-my-items?skip=0&limit=50&organization_id=${idOf('organization', 1)}`)).count;
    expect([await list('meena'), await list('omar')]).toEqual([14, 13]);
    const hide = `PATCH NET/sn-items/status/${idOf('item', 1)}`;
    await expect(sendAs('omar', hide, { status: 'Inactive' })).rejects.toThrow('Only the owner can do this');
    await sendAs('meena', hide, { status: 'Inactive' });
    expect([await list('meena'), await list('omar')]).toEqual([14, 12]);
    // A user who still has the page open can enquire about a product that is no longer available.
    const enquiry = sendAs('omar', 'POST NET/sn-sales-documents/enquiries', { item_id: idOf('item', 1), quantity: 5 });
    await expect(enquiry).rejects.toThrow('no longer available');
  });

  it('leave the enquiries about them readable when they are deleted', async () => {
    const enquiries = () => sendAs('meena', 'GET NET/sn-sales-documents/received-enquiries?skip=0&limit=50');
    const before = await enquiries();
    await sendAs('meena', `DELETE NET/sn-items/${before.data[0].source_id._id}`);
    expect((await enquiries()).data[0].source_id.item_name).toBe(before.data[0].source_id.item_name);
    await expect(sendAs('meena', `GET NET/sn-items/my-items/${before.data[0].source_id._id}`)).rejects.toThrow('deleted');
  });

  it('are stored as the form sends them and read back as pages show them', async () => {
    const { child_categories } = await getAsGuest('/network/sn-category/child-categories?search=turmeric');
    const sent = {
      product_category: [idOf('category', 1)],
      product_sub_category: [child_categories[0]._id],
      product_price: 1700,
      manufacturing_location: [INDIA],
    };
    const { _id } = await sendAs('meena', 'POST NET/sn-items', {
      ...sent,
      item_name: 'Turmeric flakes',
      item_type: 'Goods',
      status: 'Active',
      product_description: '<b>Sun dried</b>',
      unit: { _id: idOf('unit', 1) },
      currency: idOf('currency', 2),
      media: [{ media_id: idOf('file', 10), type: 'display_picture' }, { media_id: 'unknown' }],
    });
    const item = await sendAs('meena', `GET NET/sn-items/my-items/${_id}`);
    expect(item).toMatchObject({
      item_long_description: '<b>Sun dried</b>',
      item_sales_info: { selling_price: 1700, unit: { unit_code: 'MT' }, currency: { currency_code: 'USD' } },
      item_category: [{ category_name: 'Spices' }],
      manufacturing_location: [{ country_name: 'India' }],
      media: [{ type: 'display_picture', media_id: { _id: idOf('file', 10) } }],
    });
  });
});

it('leaves blocked businesses out of search results and visitors, and businesses below Silver out of the Silver list', async () => {
  const search = async () => (await sendAs('meena', 'GET NET/global/search?search=pepper&skip=0&limit=50')) as ResponseData;
  const visitors = async () => (await sendAs('meena', 'GET NET/profile-views?skip=0&limit=50')).filtered_data as ResponseData[];
  const idOfOrganization = (row: ResponseData) => row._id._id.organization_id;
  const blocked = [(await search()).filtered_business[0].organization_id._id.organization_id, idOfOrganization((await visitors())[0])];
  const organization = platform.dev.account('meena').profile!.organization;
  const block = { organization, action_type: 'Block' as const, source_type: 'sn-org-profile', report_id: '', report_title: '' };
  for (const owner_organization_id of blocked) reports.add({ ...block, source_id: owner_organization_id, owner_organization_id });
  const found = await search();
  const owners = [...found.filtered_business, ...found.filtered_products, ...found.filtered_requirements].map(
    row => row.organization_id._id.organization_id,
  );
  expect([...owners, ...(await visitors()).map(idOfOrganization)].filter(id => blocked.includes(id))).toEqual([]);

  const query = { skip: 0, limit: 500, do_filter: true };
  const all = await sendAs('meena', 'POST NET/sn-items/feed', query);
  const silver = await sendAs('meena', 'POST NET/sn-items/feed', { ...query, bucket: 'Silver' });
  expect(silver.datas.length).toBeGreaterThan(0);
  expect(silver.datas.length).toBeLessThan(all.datas.length);
});

it('finds a forwarder by its trader type', async () => {
  const found = await sendAs('omar', 'GET NET/global/search?search=freight%20forwarder&skip=0&limit=10');
  expect(found.filtered_business[0].trader_type).toBe('FF');
});

it('filters products by country only once the user has set a filter', async () => {
  const nowhere = { skip: 0, limit: 10, countries: [countryOf('FR')._id] };
  const find = async (do_filter: boolean) => (await sendAs('meena', 'POST NET/sn-items/feed', { ...nowhere, do_filter })).datas.length;
  expect([await find(false), await find(true)]).toEqual([10, 0]);
});

it('converts amounts into the currency of the business, and lists pinned currencies separately', async () => {
  const factors = await sendAs('meena', 'GET ACC/currency-conversions');
  expect(factors.data.find((c: ResponseData) => c.currency_code === 'USD').conversion_factor).toBeCloseTo(87.4);
  const dirham = factors.data.find((c: ResponseData) => c.currency_code === 'AED')._id;
  await sendAs('meena', `POST ACC/currency-conversions/pins/${dirham}`, {});
  const { pinned_currency, counter_currency_list } = await sendAs('meena', 'GET ACC/currency-conversions/8740?search=d');
  expect(pinned_currency.map((c: ResponseData) => [c.currency_code, c.converted_amount])).toEqual([['AED', 367.25]]);
  expect(counter_currency_list.some((c: ResponseData) => c.currency_code === 'AED')).toBe(false);
});
