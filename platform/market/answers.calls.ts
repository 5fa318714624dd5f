import { routingURL } from '@app/services/routing-navigation.modal';
import { type Area, type Call, page } from '../area';
import { organizations } from '../businesses/organizations';
import { isPartner } from '../businesses/partners';
import { viewOwner } from '../businesses/profiles.view';
import { useAllowance } from '../businesses/tiers';
import { businessOf } from '../callers';
import { takeMedia } from '../files';
import { countries } from '../lists/countries';
import { currencies } from '../lists/currencies';
import { tellBusiness } from '../notices/news';
import { type Sentence } from '../notices/notice-words';
import { settleNotices } from '../notices/notices';
import { dateOr, idOr, numberOr, priceSent, UNREADABLE } from '../sent';
import { refuse, world } from '../world';
import { answers, answersWhere, deskOf, enquirerOf, isRefused, ownAnswer, type StoredAnswer, viewAnswer, viewSource } from './answers';
import { isListed, items } from './items';
import { requirements, viewRequirement } from './requirements';

const other = (answer: StoredAnswer, reader: string): string => (answer.organization === reader ? answer.to : answer.organization);

/** Only the two sides of an answer read it. */
function between(call: Call): StoredAnswer {
  const answer = answers.need(call.params['id']);
  if (![answer.organization, answer.to].includes(businessOf(call.caller))) refuse('This proposal is between two other businesses');
  return answer;
}

/** An enquiry to which a quotation stands. */
const isQuoted = ({ _id }: StoredAnswer): boolean => !!answers.find(({ enquiry, status }) => enquiry === _id && status !== 'Cancelled');

type Answered = 'createProposal' | 'addProductEnquiry';

/** The fields that all three forms share. */
function terms({ body }: Call<Answered>) {
  const quantity = numberOr(body.quantity) ?? 0;
  if (quantity <= 0) refuse('Please enter a quantity');
  return {
    status: 'Open' as const,
    created_at: world.isoNow(),
    rate: priceSent(body.estimated_price ?? body.expected_price) ?? null,
    quantity,
    description: String(body.item_description ?? ''),
    unit: idOr(body.unit),
    rate_unit: idOr(body.rate_unit_id),
    currency: idOr(body.currency),
    incoterm: idOr(body.inco_term),
    delivery_date: dateOr(body.delivery_date),
    terms: String(body.terms_and_cond ?? ''),
    location_of_supply: idOr(body.location_of_supply),
    source_country: idOr(body.source_country),
    source_port: idOr(body.source_port),
    destination_port: idOr(body.destination_port),
    mode_of_shipment: idOr(body.mode_of_shipment),
    valid_until: dateOr(body.proposal_valid_date ?? body.enquiry_valid_date),
    attachment: takeMedia(body.attachment),
  };
}

/** Adds what the form says and tells the other side. */
function send(
  call: Call<Answered>,
  about: Pick<StoredAnswer, 'kind' | 'to' | 'source' | 'source_kind' | 'enquiry'>,
  title: Sentence,
  page?: string,
) {
  const { caller } = call;
  const said = terms(call);
  const organization = businessOf(caller);
  if (about.kind !== 'quotation') useAllowance(organization, 'sending_a_proposal_enquiry');
  // Without a currency, that of the requirement or product counts.
  const source = requirements.get(about.source) ?? items.need(about.source);
  const currency = currencies.get(said.currency)?._id ?? source.currency;
  const stored = answers.add({ ...said, ...about, organization, currency });
  const goods = 'title' in source ? source.title : source.item_name;
  tellBusiness(call, about.to, {
    title,
    says: '{name} has written to you about {goods}.',
    goods,
    page: page ?? `${routingURL.MyProductEnquiryViewPage}/${stored._id}`,
  });
  return viewAnswer(call, stored);
}

function openRequirement(call: Call<Answered>, type: 'Buy' | 'Sell') {
  const row = requirements.need(call.body.sn_requirement_id);
  const sender = businessOf(call.caller);
  if (row.status === 'Closed' || row.doc_status !== 'Active') refuse('This requirement is closed');
  if (row.organization === sender) refuse('This requirement is your own');
  if (row.type !== type) refuse(UNREADABLE);
  const own = ownAnswer(row._id, sender);
  if (own && !isRefused(own)) refuse('You have answered already');
  return row;
}

const SAID: Record<string, Sentence> = {
  Accepted: '{name} accepted the proposal.',
  Rejected: '{name} rejected the proposal.',
  Cancelled: '{name} withdrew the proposal.',
};
const TAKEN_BACK = '{name} took the acceptance back, which ends your proposal. You can send a new one.';
/** Its writer withdraws an open answer. The other side accepts or rejects it, and may take back what it has accepted. */
function decide(call: Call<'accpetProposal'>) {
  const { body, caller } = call;
  const answer = between(call);
  const reader = businessOf(caller);
  const { status } = body;
  const said = SAID[String(status)] ?? refuse(UNREADABLE);
  const isWriter = answer.organization === reader;
  const isTakenBack = status === 'Cancelled' && !isWriter;
  if (isWriter && status !== 'Cancelled') refuse('You cannot decide on this proposal');
  // Once an enquiry has a quotation, that is decided instead.
  if (answer.status !== (isTakenBack ? 'Accepted' : 'Open') || isQuoted(answer)) refuse('This proposal is no longer open');
  const tell = (decided: StoredAnswer, says: Sentence) =>
    tellBusiness(call, other(decided, reader), { title: 'Answer to a proposal', says, page: deskOf(decided, reader) });
  Object.assign(answer, { status, acceptance_withdrawn: isTakenBack });
  tell(answer, isTakenBack ? TAKEN_BACK : said);
  if (status === 'Accepted' && body.reject_all === true)
    for (const rival of answers.filter(a => a.source === answer.source && a.to === answer.to && a.status === 'Open')) {
      rival.status = 'Rejected';
      tell(rival, '{name} rejected the proposal.');
    }
  const desk = deskOf(answer, other(answer, reader));
  if (desk) settleNotices(reader, desk);
  return viewAnswer(call, answer);
}

const area: Area = {
  'POST NET/sn-sales-documents/proposals': (call: Call<'createProposal'>) => {
    const { body } = call;
    if (!body.enquiry_id) {
      const { _id: source, organization: to } = openRequirement(call, 'Buy');
      const page = `${routingURL.MyRequirementsDetailPage}/${source}`;
      return send(call, { kind: 'proposal', to, source_kind: 'requirement', source }, 'New proposal', page);
    }
    const enquiry = answers.need(body.enquiry_id);
    if (enquiry.to !== businessOf(call.caller)) refuse('You cannot decide on this proposal');
    if (enquiry.status !== 'Open' || isQuoted(enquiry)) refuse('This proposal is no longer open');
    const { _id, organization: to, source_kind, source } = enquiry;
    const page = `${routingURL.MyEnquiryViewPage}/${source}`;
    return send(call, { kind: 'quotation', to, source_kind, source, enquiry: _id }, 'New quotation', page);
  },
  'POST NET/sn-sales-documents/enquiries': (call: Call<'addProductEnquiry'>) => {
    const { body } = call;
    if (body.sn_requirement_id) {
      const { _id: source, organization: to } = openRequirement(call, 'Sell');
      const page = `${routingURL.MyRequirementEnquiryPage}/${source}`;
      return send(call, { kind: 'enquiry', to, source_kind: 'requirement', source }, 'New enquiry', page);
    }
    const item = items.need(body.item_id);
    if (!isListed(call, item)) refuse('This product is no longer on offer');
    const to = organizations.get(body.ref_org_id)?._id ?? item.organization;
    if (to === businessOf(call.caller)) refuse('This product is your own');
    return send(call, { kind: 'enquiry', to, source_kind: 'item', source: item._id }, 'New enquiry');
  },
  'PATCH NET/sn-sales-documents/status/:id': decide,

  'GET NET/sn-sales-documents/quotations/:id': call => viewAnswer(call, between(call)),
  'GET NET/sn-sales-documents/sell-details/:id': call => ({ data: viewAnswer(call, between(call)) }),
  'GET NET/sn-sales-documents/order-prefills/:id': call => {
    const answer = between(call);
    const reader = businessOf(call.caller);
    const mayCall = (organization: string) => organization === reader || isPartner(reader, organization);
    const withCountry = (organization: string) => ({
      ...viewOwner(call, organization).organization_id,
      organization_country: countries.get(organizations.need(organization).organization_country),
      ...(mayCall(organization) && { organization_phone_number: organizations.need(organization).organization_phone_number }),
    });
    const requirement = requirements.get(answer.source);
    const enquiry = answers.get(answer.enquiry);
    return {
      ...viewAnswer(call, answer),
      organization_id: withCountry(answer.organization),
      requirement_data: requirement && { ...viewRequirement(call, requirement), organization_id: withCountry(requirement.organization) },
      enquiry: enquiry && { ...viewAnswer(call, enquiry), organization_id: withCountry(enquiry.organization) },
    };
  },
  'GET NET/sn-sales-documents/my-answers': call => {
    const { query } = call;
    const reader = businessOf(call.caller);
    const { data, count } = page(
      answersWhere(a => a.source_kind === 'requirement' && enquirerOf(a) === reader),
      query,
    );
    return { my_proposals_inquiry: data.map(a => ({ ...viewAnswer(call, a), source_id: viewSource(call, a) })), count };
  },
  'GET NET/sn-sales-documents/my-enquiries': call => {
    const { query } = call;
    const reader = businessOf(call.caller);
    const { data, count } = page(
      answersWhere(a => a.source_kind === 'item' && enquirerOf(a) === reader),
      query,
    );
    // The business that was asked need not be the one whose product it is.
    const source = (a: StoredAnswer) => ({ ...viewSource(call, a), ...viewOwner(call, other(a, reader)) });
    return { my_inquiry: data.map(a => ({ ...viewAnswer(call, a), source_id: source(a) })), count };
  },
  'GET NET/sn-sales-documents/my-enquiries/:id': call => {
    const answer = between(call);
    settleNotices([call.caller.userId], `${routingURL.MyProductEnquiryViewPage}/${answer._id}`);
    return { ...viewAnswer(call, answer, other(answer, businessOf(call.caller))), source_id: viewSource(call, answer) };
  },
  'GET NET/sn-sales-documents/received-enquiries': call => {
    const { query } = call;
    const reader = businessOf(call.caller);
    return page(
      answersWhere(a => a.source_kind === 'item' && enquirerOf(a) !== reader && [a.to, a.organization].includes(reader)),
      query,
      a => ({ ...viewAnswer(call, a, enquirerOf(a)), source_id: viewSource(call, a) }),
    );
  },
};
export default area;
