// Proposals, enquiries and quotations: sending them, deciding on them, and listing them.

import { routingURL } from '@app/services/routing-navigation.modal';
import { organizations } from '../businesses/organizations';
import { isPartner } from '../businesses/partners';
import { viewOwner } from '../businesses/profiles.view';
import { useAllowance } from '../businesses/tiers';
import { businessOf } from '../callers';
import { type Area, type Call, pageOf } from '../endpoint';
import { readMedia } from '../files';
import { countries } from '../lists/countries';
import { currencies } from '../lists/currencies';
import { notifyBusiness } from '../notices/notify-business';
import { type Sentence } from '../notices/notice-words';
import { settleNotices } from '../notices/notices';
import { optionalDate, optionalId, optionalNumber, optionalPrice, requireFields, UNREADABLE } from '../read-input';
import { refuse, world } from '../world';
import {
  answers,
  answersWhere,
  pageOfOtherSide,
  enquirerOf,
  isRejected,
  ownAnswer,
  type AnswerRow,
  viewAnswer,
  viewSource,
} from './answers';
import { canSeeItem, items } from './items';
import { requirements, viewRequirement } from './requirements';

const otherBusiness = (answer: AnswerRow, reader: string): string => (answer.organization === reader ? answer.to : answer.organization);

/** The answer in the path; refuses businesses that neither sent nor received it. */
function requireAnswer(call: Call): AnswerRow {
  const answer = answers.need(call.params['id']);
  if (![answer.organization, answer.to].includes(businessOf(call.caller))) refuse('This proposal is between two other businesses');
  return answer;
}

/** Whether an enquiry has a quotation that wasn't withdrawn. */
const isQuoted = ({ _id }: AnswerRow): boolean => !!answers.find(({ enquiry, status }) => enquiry === _id && status !== 'Cancelled');

type AnswerForm = 'createProposal' | 'addProductEnquiry';

/** The terms in the forms of a proposal, an enquiry and a quotation. */
function readTerms({ body }: Call<AnswerForm>) {
  const quantity = optionalNumber(body.quantity) ?? 0;
  if (quantity <= 0) refuse('Please enter a quantity');
  const rate = optionalPrice(body.estimated_price ?? body.expected_price) ?? null;
  if (rate !== null) requireFields(body, 'rate_unit_id', 'currency');
  return {
    status: 'Open' as const,
    created_at: world.isoNow(),
    rate,
    quantity,
    description: String(body.item_description ?? ''),
    unit: optionalId(body.unit),
    rate_unit: optionalId(body.rate_unit_id),
    currency: optionalId(body.currency),
    incoterm: optionalId(body.inco_term),
    delivery_date: optionalDate(body.delivery_date),
    terms: String(body.terms_and_cond ?? ''),
    location_of_supply: optionalId(body.location_of_supply),
    source_country: optionalId(body.source_country),
    source_port: optionalId(body.source_port),
    destination_port: optionalId(body.destination_port),
    mode_of_shipment: optionalId(body.mode_of_shipment),
    valid_until: optionalDate(body.proposal_valid_date ?? body.enquiry_valid_date),
    attachment: readMedia(body.attachment),
  };
}

/** Stores an answer from a form and notifies the other side. */
function sendAnswer(
  call: Call<AnswerForm>,
  about: Pick<AnswerRow, 'kind' | 'to' | 'source' | 'source_kind' | 'enquiry'>,
  title: Sentence,
  page?: string,
) {
  const { caller } = call;
  const fields = readTerms(call);
  const organization = businessOf(caller);
  if (about.kind !== 'quotation') useAllowance(organization, 'sending_a_proposal_enquiry');
  // Without a currency, that of the requirement or product applies.
  const source = requirements.get(about.source) ?? items.need(about.source);
  const currency = currencies.get(fields.currency)?._id ?? source.currency;
  const stored = answers.add({ ...fields, ...about, organization, currency });
  const goods = 'title' in source ? source.title : source.item_name;
  notifyBusiness(call, about.to, {
    title,
    says: '{name} has written to you about {goods}.',
    goods,
    page: page ?? `${routingURL.MyProductEnquiryViewPage}/${stored._id}`,
  });
  return viewAnswer(call, stored);
}

/** The requirement that a form answers; refuses it if it's closed, the sender's own, or answered already. */
function answerableRequirement(call: Call<AnswerForm>, type: 'Buy' | 'Sell') {
  const row = requirements.need(call.body.sn_requirement_id);
  const sender = businessOf(call.caller);
  if (row.status === 'Closed' || row.doc_status !== 'Active') refuse('This requirement is closed');
  if (row.organization === sender) refuse('This requirement is your own');
  if (row.type !== type) refuse(UNREADABLE);
  const own = ownAnswer(row._id, sender);
  if (own && !isRejected(own)) refuse('You have answered already');
  return row;
}

const STATUS_NOTICES: Record<string, Sentence> = {
  Accepted: '{name} accepted the proposal.',
  Rejected: '{name} rejected the proposal.',
  Cancelled: '{name} withdrew the proposal.',
};
const ACCEPTANCE_WITHDRAWN = '{name} took the acceptance back, which ends your proposal. You can send a new one.';
/** Changes an answer's status. Its author may withdraw it while it is open; the other side decides, and may take back an acceptance. */
function changeStatus(call: Call<'accpetProposal'>) {
  const { body, caller } = call;
  const answer = requireAnswer(call);
  const reader = businessOf(caller);
  const { status } = body;
  const sentence = STATUS_NOTICES[String(status)] ?? refuse(UNREADABLE);
  const isAuthor = answer.organization === reader;
  const isAcceptanceWithdrawn = status === 'Cancelled' && !isAuthor;
  if (isAuthor && status !== 'Cancelled') refuse('You cannot decide on this proposal');
  // Once an enquiry has a quotation, the decision is about the quotation instead.
  if (answer.status !== (isAcceptanceWithdrawn ? 'Accepted' : 'Open') || isQuoted(answer)) refuse('This proposal is no longer open');
  const notifyOther = (decided: AnswerRow, says: Sentence) =>
    notifyBusiness(call, otherBusiness(decided, reader), { title: 'Answer to a proposal', says, page: pageOfOtherSide(decided, reader) });
  Object.assign(answer, { status, acceptance_withdrawn: isAcceptanceWithdrawn });
  notifyOther(answer, isAcceptanceWithdrawn ? ACCEPTANCE_WITHDRAWN : sentence);
  if (status === 'Accepted' && body.reject_all === true)
    for (const rival of answers.filter(a => a.source === answer.source && a.to === answer.to && a.status === 'Open')) {
      rival.status = 'Rejected';
      notifyOther(rival, '{name} rejected the proposal.');
    }
  const answersPage = pageOfOtherSide(answer, otherBusiness(answer, reader));
  if (answersPage) settleNotices(reader, answersPage);
  return viewAnswer(call, answer);
}

const area: Area = {
  'POST NET/sn-sales-documents/proposals': (call: Call<'createProposal'>) => {
    const { body } = call;
    if (!body.enquiry_id) {
      const { _id: source, organization: to } = answerableRequirement(call, 'Buy');
      const page = `${routingURL.MyRequirementsDetailPage}/${source}`;
      return sendAnswer(call, { kind: 'proposal', to, source_kind: 'requirement', source }, 'New proposal', page);
    }
    const enquiry = answers.need(body.enquiry_id);
    if (enquiry.to !== businessOf(call.caller)) refuse('You cannot decide on this proposal');
    if (enquiry.status !== 'Open' || isQuoted(enquiry)) refuse('This proposal is no longer open');
    const { _id, organization: to, source_kind, source } = enquiry;
    const page = `${routingURL.MyEnquiryViewPage}/${source}`;
    return sendAnswer(call, { kind: 'quotation', to, source_kind, source, enquiry: _id }, 'New quotation', page);
  },
  'POST NET/sn-sales-documents/enquiries': (call: Call<'addProductEnquiry'>) => {
    const { body } = call;
    if (body.sn_requirement_id) {
      const { _id: source, organization: to } = answerableRequirement(call, 'Sell');
      const page = `${routingURL.MyRequirementEnquiryPage}/${source}`;
      return sendAnswer(call, { kind: 'enquiry', to, source_kind: 'requirement', source }, 'New enquiry', page);
    }
    const item = items.need(body.item_id);
    if (!canSeeItem(call, item)) refuse('This product is no longer available');
    const to = organizations.get(body.ref_org_id)?._id ?? item.organization;
    if (to === businessOf(call.caller)) refuse('This product is your own');
    return sendAnswer(call, { kind: 'enquiry', to, source_kind: 'item', source: item._id }, 'New enquiry');
  },
  'PATCH NET/sn-sales-documents/status/:id': changeStatus,

  'GET NET/sn-sales-documents/quotations/:id': call => viewAnswer(call, requireAnswer(call)),
  'GET NET/sn-sales-documents/sell-details/:id': call => ({ data: viewAnswer(call, requireAnswer(call)) }),
  'GET NET/sn-sales-documents/order-prefills/:id': call => {
    const answer = requireAnswer(call);
    const reader = businessOf(call.caller);
    const canSeePhone = (organization: string) => organization === reader || isPartner(reader, organization);
    const withCountry = (organization: string) => ({
      ...viewOwner(call, organization).organization_id,
      organization_country: countries.get(organizations.need(organization).organization_country),
      ...(canSeePhone(organization) && { organization_phone_number: organizations.need(organization).organization_phone_number }),
    });
    const requirement = requirements.get(answer.source);
    const shown = requirement && viewRequirement(call, requirement);
    if (call.query['type'] !== shown?.requirement_label) refuse(UNREADABLE);
    const enquiry = answers.get(answer.enquiry);
    return {
      ...viewAnswer(call, answer),
      organization_id: withCountry(answer.organization),
      requirement_data: requirement && { ...shown, organization_id: withCountry(requirement.organization) },
      enquiry: enquiry && { ...viewAnswer(call, enquiry), organization_id: withCountry(enquiry.organization) },
    };
  },
  'GET NET/sn-sales-documents/my-answers': call => {
    const { query } = call;
    const reader = businessOf(call.caller);
    const { data, count } = pageOf(
      answersWhere(a => a.source_kind === 'requirement' && enquirerOf(a) === reader),
      query,
    );
    return { my_proposals_inquiry: data.map(a => ({ ...viewAnswer(call, a), source_id: viewSource(call, a) })), count };
  },
  'GET NET/sn-sales-documents/my-enquiries': call => {
    const { query } = call;
    const reader = businessOf(call.caller);
    const { data, count } = pageOf(
      answersWhere(a => a.source_kind === 'item' && enquirerOf(a) === reader),
      query,
    );
    // Shows the other business, since the one that was asked isn't always the product's owner.
    const source = (a: AnswerRow) => ({ ...viewSource(call, a), ...viewOwner(call, otherBusiness(a, reader)) });
    return { my_inquiry: data.map(a => ({ ...viewAnswer(call, a), source_id: source(a) })), count };
  },
  'GET NET/sn-sales-documents/my-enquiries/:id': call => {
    const answer = requireAnswer(call);
    settleNotices([call.caller.userId], `${routingURL.MyProductEnquiryViewPage}/${answer._id}`);
    return { ...viewAnswer(call, answer, otherBusiness(answer, businessOf(call.caller))), source_id: viewSource(call, answer) };
  },
  'GET NET/sn-sales-documents/received-enquiries': call => {
    const { query } = call;
    const reader = businessOf(call.caller);
    return pageOf(
      answersWhere(a => a.source_kind === 'item' && enquirerOf(a) !== reader && [a.to, a.organization].includes(reader)),
      query,
      a => ({ ...viewAnswer(call, a, enquirerOf(a)), source_id: viewSource(call, a) }),
    );
  },
};
export default area;
