// Requirements: posting and finding them, whom to invite, and the chats about them.

import type { RequirementMessageBody } from '@app/records/market';
import type { Phone } from '@app/records/people';
import { routingURL } from '@app/services/routing-navigation.modal';
import { nameOf, organizations } from '../businesses/organizations';
import { publicProfiles, type ProfileRow } from '../businesses/profiles';
import { viewBusiness } from '../businesses/profiles.view';
import { useAllowance } from '../businesses/tiers';
import { businessOf } from '../callers';
import { ownRoom, rooms, viewRoom } from '../chat/rooms';
import { type Area, type Call, matchesSearch, firstValue, allowGuests, pageOf } from '../endpoint';
import { readMedia } from '../files';
import { categories } from '../lists/categories';
import { countries } from '../lists/countries';
import { currencyOf } from '../lists/currencies';
import { ports } from '../lists/ports';
import { productLines } from '../lists/product-lines';
import { live } from '../live';
import { notifyBusiness } from '../notices/notify-business';
import { settleNotices } from '../notices/notices';
import { optionalDate, optionalId, readIds, optionalNumber, optionalPrice, readObject, readText } from '../read-input';
import { newestFirst, notFound, refuse, world } from '../world';
import { answers, answersWhere, enquirerOf, isToOrder, ownAnswer, comparablePrice, viewAnswer, viewRequirementWithAnswer } from './answers';
import { feedPage, publicRequirements } from './feeds';
import { requirementMessages } from './requirement-messages';
import { isPublicRequirement, requirements, type RequirementRow } from './requirements';

/** The ways to sort the feed of requirements; any other value sorts by age. */
const SORTS: Record<string, (a: RequirementRow, b: RequirementRow) => number> = {
  price: (a, b) => (b.price ?? 0) - (a.price ?? 0),
  quantity: (a, b) => (b.quantity ?? 0) - (a.quantity ?? 0),
  // '9' comes after every date, so requirements without one are last.
  delivery: (a, b) => (a.expected_delivery_date ?? '9').localeCompare(b.expected_delivery_date ?? '9'),
};

function ownRequirement({ caller, params }: Call): RequirementRow {
  const row = requirements.need(params['id']);
  if (row.organization !== caller.organizationId) refuse('Only the owner can do this');
  return row;
}

/** Businesses that deal in the goods of a requirement, on the other side of the trade. */
const matchingBusinesses = (row: RequirementRow): ProfileRow[] =>
  publicProfiles().filter(
    p =>
      p.organization !== row.organization &&
      (row.type === 'Buy' ? p.trader_type !== 'Importer' : p.trader_type === 'Importer') &&
      p.business_sub_categories.some(c => row.sub_categories.includes(c)),
  );

/** Whether the caller invited a business to their requirement. Only the owner may know this. */
const isInvited = ({ caller }: Call, row: RequirementRow, organization: string): boolean =>
  row.organization === caller.organizationId && row.invited.includes(organization);

/** Rejects the open answers to a deleted requirement, also accepted ones that were never ordered, and notifies the other businesses. */
function endAnswers(call: Call, row: RequirementRow): void {
  const ended = answers.filter(a => a.source === row._id && ['Open', 'Accepted'].includes(a.status));
  for (const answer of ended) answer.status = 'Rejected';
  for (const other of new Set(ended.map(({ organization, to }) => (organization === row.organization ? to : organization))))
    notifyBusiness(call, other, {
      title: 'Requirement deleted',
      says: '{name} has deleted the requirement for {goods}. Anything not ordered yet is cancelled.',
      goods: row.title,
      page: `${routingURL[row.type === 'Buy' ? 'MyProposalsViewPage' : 'MyEnquiryViewPage']}/${row._id}`,
    });
}

const viewInvitable = (call: Call, row: RequirementRow, rows: ProfileRow[]) => {
  return pageOf(
    rows.filter(p => matchesSearch(p.business_name, call.query['search'])),
    call.query,
    p => ({ ...viewBusiness(call, p), invited: isInvited(call, row, p.organization) }),
  );
};

const area: Area = {
  'GET NET/sn-requirements/get-requirements/:type': call => {
    const { caller, query } = call;
    const idsIn = (key: string) => firstValue(query[key]).split(',').filter(Boolean);
    const categoryIds = idsIn('category');
    const subCategoryIds = idsIn('sub_category');
    return pageOf(
      requirements
        .filter(
          r =>
            r.organization === caller.organizationId &&
            !r.deleted &&
            matchesSearch(r.title, query['search']) &&
            (!categoryIds.length || r.categories.some(c => categoryIds.includes(c))) &&
            (!subCategoryIds.length || r.sub_categories.some(c => subCategoryIds.includes(c))),
        )
        .sort(newestFirst),
      query,
      r => viewRequirementWithAnswer(call, r),
    );
  },
  'GET NET/sn-requirements/get-my-requirements': allowGuests(call => {
    const { caller, query } = call;
    const organization = firstValue(query['organization_id']);
    return pageOf(
      requirements
        .filter(
          r =>
            r.organization === organization &&
            !r.deleted &&
            (organization === caller?.organizationId || isPublicRequirement(r)) &&
            matchesSearch(r.title, query['search']),
        )
        .sort((a, b) => Number(isToOrder(call, b)) - Number(isToOrder(call, a)) || newestFirst(a, b)),
      query,
      r => viewRequirementWithAnswer(call, r),
    );
  }),
  'GET NET/sn-requirements/get-my-requirement/:id': call => {
    const { query } = call;
    const row = ownRequirement(call);
    for (const pageName of ['MyRequirementsDetailPage', 'MyRequirementEnquiryPage'] as const)
      settleNotices([call.caller.userId], `${routingURL[pageName]}/${row._id}`);
    const received = answersWhere(a => a.source === row._id && a.status !== 'Cancelled');
    const sort = firstValue(query['sort']);
    if (sort === 'price') received.sort((a, b) => comparablePrice(a, row) - comparablePrice(b, row));
    if (sort === 'delivery') received.sort((a, b) => (a.delivery_date ?? '9').localeCompare(b.delivery_date ?? '9'));
    // Accepted answers that are still to be ordered come first, then ordered ones, then all others.
    const rank = ({ status }: { status?: string }) => ['Ordered', 'Accepted'].indexOf(status ?? '');
    received.sort((a, b) => rank(b) - rank(a));
    const { data, count } = pageOf(received, query);
    return {
      data: { ...viewRequirementWithAnswer(call, row), answers: data.map(a => viewAnswer(call, a, enquirerOf(a))), answer_count: count },
    };
  },
  'POST NET/sn-requirements/feed': allowGuests<'getRequirementFeeds'>(call => {
    const type = readText(call.body.requirement_type);
    const sort = readText(call.body.sort);
    const matching = publicRequirements(call).filter(r => !['Buy', 'Sell'].includes(type) || r.type === type);
    const { rows, count } = feedPage(
      call,
      call.body,
      matching.sort((a, b) => SORTS[sort]?.(a, b) || newestFirst(a, b)),
    );
    return { data: rows.map(r => viewRequirementWithAnswer(call, r)), count };
  }),
  'GET NET/sn-requirements/details/:id': allowGuests(call => {
    const { params, caller } = call;
    const row = requirements.need(params['id']);
    const answer = ownAnswer(row._id, caller?.organizationId);
    const hasAnswered = !!answers.find(a => a.source === row._id && a.organization === caller?.organizationId);
    const isInvolved = row.organization === caller?.organizationId || hasAnswered;
    // A closed or hidden requirement stays visible to its owner and to businesses that answered it, even if they withdrew the answer.
    if (!isPublicRequirement(row) && !isInvolved) notFound('This requirement is closed');
    const quotations = answer ? answers.filter(a => a.enquiry === answer._id && a.status !== 'Cancelled') : [];
    return {
      data: {
        ...viewRequirementWithAnswer(call, row),
        proposal: answer && viewAnswer(call, answer),
        quotations: quotations.map(a => viewAnswer(call, a)),
      },
    };
  }),
  'POST NET/sn-requirements': (call: Call<'createRequirement'>) => {
    const { body, caller } = call;
    const organization = businessOf(caller);
    const title = readText(body.title) || refuse('Please name the goods');
    const type = (['Buy', 'Sell'] as const).find(way => way === body.requirement_type) ?? refuse('Please choose whether you buy or sell');
    useAllowance(organization, 'create_rfq');
    const existingIds = (sent: unknown, table: { get(id: string): unknown }) => readIds(sent).filter(id => table.get(id));
    const contact = readObject<Partial<Phone>>(body.contact_number ?? {});
    const stored = requirements.add({
      organization,
      title,
      type,
      status: 'Open',
      doc_status: 'Active',
      created_at: world.isoNow(),
      product_line: readIds(body.product_id).find(id => productLines.get(id)),
      categories: existingIds(body.category, categories),
      sub_categories: existingIds(body.sub_category, categories),
      quantity: optionalNumber(body.quantity) ?? null,
      minimum_order_quantity: optionalNumber(body.minimum_order_quantity) ?? null,
      unit: optionalId(body.unit),
      rate_unit: optionalId(body.rate_unit_id),
      price: optionalPrice(body.tgt_price) ?? null,
      currency: organizations.get(organization)?.organization_currency ?? currencyOf('USD')._id,
      description: String(body.description ?? ''),
      media: readMedia(body.media),
      contact_number: contact.phone_number ? { country: contact.country, ext: contact.ext, phone_number: contact.phone_number } : undefined,
      contact_email: String(body.contact_email ?? ''),
      order_type: optionalId(body.order_type),
      mode_of_shipment: optionalId(body.mode_of_shipment),
      incoterm: optionalId(body.incoterms),
      payment_terms: String(body.payment_terms ?? ''),
      expected_delivery_date: optionalDate(body.expected_delivery_date),
      sources: existingIds(body.source_of_supply, countries),
      destinations: existingIds(body.destination_of_supply, countries),
      ports: existingIds(body.port_of_destination, ports),
      invited: [],
    });
    return viewRequirementWithAnswer(call, stored);
  },
  'PATCH NET/sn-requirements/close/:id': call =>
    viewRequirementWithAnswer(call, Object.assign(ownRequirement(call), { status: 'Closed' as const })),
  'DELETE NET/sn-requirements/:id': call => {
    const row = ownRequirement(call);
    if (!row.deleted) endAnswers(call, row);
    Object.assign(row, { doc_status: 'Inactive', deleted: true });
    return {};
  },

  // The chats that were opened from a requirement, each with its last message.
  'GET NET/sn-requirements/messages/:id': call => {
    const { params, caller } = call;
    const reader = businessOf(caller);
    const written = requirementMessages
      .filter(m => m.requirement === params['id'] && !!rooms.get(m.room)?.organizations.includes(reader))
      .sort((a, b) => a.created_at.localeCompare(b.created_at));
    // Later messages replace earlier ones of the same room.
    const lastMessages = new Map(written.map(m => [m.room, m]));
    return [...lastMessages.values()].reverse().map(message => {
      const room = viewRoom(call, rooms.need(message.room), reader, other => live.isOnline(other), caller.userId);
      return {
        room_id: room._id,
        room_name: room.room_name,
        room_reciptant_id: room.room_reciptant_id,
        room_reciptant_profile_id: room.room_reciptant_profile_id,
        org_detail: room.org_detail,
        room_data: room.room_reciptant_profile_id,
        sender_id: { business_name: nameOf(message.organization) },
        text: message.text,
        created_at: message.created_at,
      };
    });
  },
  'POST NET/sn-requirements/messages': ({ body, caller }: Call<'createRequirementMessage'>) => {
    const organization = businessOf(caller);
    const room = ownRoom(body.room_id, organization);
    const { _id } = requirements.need(body.source_id);
    const { type = 'Text', text = '', document } = body as Partial<RequirementMessageBody>;
    return requirementMessages.add({
      requirement: _id,
      room: room._id,
      organization,
      type,
      text,
      document,
      created_at: world.isoNow(),
    });
  },

  'GET NET/sn-requirements/recommended-profiles/:id': call => {
    const row = requirements.need(call.params['id']);
    // Businesses in a country that the buyer has named come first, then those of a higher tier.
    const isInNamedCountry = (p: ProfileRow) =>
      row.type === 'Buy' && row.sources.includes(organizations.need(p.organization).organization_country);
    const rank = (p: ProfileRow) => (isInNamedCountry(p) ? 0 : 10) + ['gold', 'silver', 'basic'].indexOf(p.tier);
    return viewInvitable(
      call,
      row,
      matchingBusinesses(row).sort((a, b) => rank(a) - rank(b)),
    );
  },
  'GET NET/sn-requirements/related-businesses/:id': call => {
    const row = requirements.need(call.params['id']);
    return viewInvitable(call, row, matchingBusinesses(row));
  },
  'GET NET/sn-requirements/related-requirements/:id': call => {
    const { params, query } = call;
    const row = requirements.need(params['id']);
    return pageOf(
      requirements
        .filter(
          r =>
            r._id !== row._id &&
            r.organization !== row.organization &&
            isPublicRequirement(r) &&
            // Buyers see sellers, and sellers see buyers.
            r.type !== row.type &&
            r.sub_categories.some(c => row.sub_categories.includes(c)) &&
            matchesSearch(r.title, query['search']),
        )
        .sort(newestFirst),
      query,
      r => ({ ...viewRequirementWithAnswer(call, r), invited: isInvited(call, row, r.organization) }),
    );
  },
  'POST NET/sn-requirements/invitations': (call: Call<'getInviteUser'>) => {
    const { body, caller } = call;
    const row = requirements.need(body.requirement_id);
    if (row.organization !== caller.organizationId) refuse('Only the owner can do this');
    if (row.status === 'Closed' || row.deleted) refuse('This requirement is closed');
    const { _id } = organizations.need(body.invitee_org_id);
    if (!row.invited.includes(_id)) {
      row.invited.push(_id);
      notifyBusiness(call, _id, {
        title: 'Invitation to answer',
        says: row.type === 'Sell' ? '{name} offers you {goods}.' : '{name} asks you about {goods}.',
        goods: row.title,
        page: `${routingURL.RequirementDetailPage}/${row._id}`,
      });
    }
    return {};
  },
};
export default area;
