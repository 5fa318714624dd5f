// Requirements: posting, finding and closing them.

import type { Phone } from '@app/records/people';
import { routingURL } from '@app/services/routing-navigation.modal';
import { organizations } from '../businesses/organizations';
import { useAllowance } from '../businesses/tiers';
import { businessOf } from '../callers';
import { type Area, type Call, matchesSearch, firstValue, allowGuests, pageOf } from '../endpoint';
import { readMedia } from '../files';
import { categories } from '../lists/categories';
import { countries } from '../lists/countries';
import { currencyOf } from '../lists/currencies';
import { ports } from '../lists/ports';
import { productLines } from '../lists/product-lines';
import { notifyBusiness } from '../notices/notify-business';
import { settleNotices } from '../notices/notices';
import { optionalDate, optionalId, readIds, optionalNumber, optionalPrice, readObject, readText } from '../read-input';
import { newestFirst, notFound, refuse, world } from '../world';
import { answers, answersWhere, enquirerOf, isToOrder, ownAnswer, comparablePrice, viewAnswer, viewRequirementWithAnswer } from './answers';
import { feedPage, publicRequirements } from './feeds';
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
};
export default area;
