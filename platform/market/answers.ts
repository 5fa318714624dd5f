import type { ItemRecord, RequirementRecord, SalesDocumentRecord } from '@app/records/market';
import { priceIn, totalOf } from '@app/core/units';
import { routingURL } from '@app/services/routing-navigation.modal';
import { viewOwner } from '../businesses/profiles.view';
import type { Reader } from '../endpoint';
import { type StoredMedia, viewMedia } from '../files';
import { countries } from '../lists/countries';
import { conversionFactor, currencies } from '../lists/currencies';
import { choices } from '../lists/master-lists';
import { ports } from '../lists/ports';
import { productLines } from '../lists/product-lines';
import { units } from '../lists/units';
import { newestFirst, table } from '../world';
import { items, viewItem } from './items';
import { contactOf, requirements, type RequirementRow, viewRequirement } from './requirements';

/** A proposal, an enquiry or a quotation: what one business sends about the requirement or the product of another. */
export interface AnswerRow {
  _id: string;
  kind: 'proposal' | 'enquiry' | 'quotation';
  status: 'Open' | 'Accepted' | 'Rejected' | 'Cancelled' | 'Ordered';
  created_at: string;
  /** The business that wrote the answer. */
  organization: string;
  /** The owner of the requirement or product; for a quotation, the enquirer. */
  to: string;
  source_kind: 'requirement' | 'item';
  source: string;
  /** The enquiry that a quotation answers. */
  enquiry?: string;
  description: string;
  quantity: number;
  rate: number | null;
  unit?: string;
  rate_unit?: string;
  currency?: string;
  incoterm?: string;
  delivery_date?: string | null;
  terms: string;
  location_of_supply?: string;
  source_country?: string;
  source_port?: string;
  destination_port?: string;
  mode_of_shipment?: string;
  valid_until?: string | null;
  attachment: StoredMedia[];
  /** The buyer accepted the answer and later took that back. */
  acceptance_withdrawn?: boolean;
}

export const answers = table<AnswerRow>('answer', 55);

/**
 * An answer's price for one unit of the requirement, in its currency at today's rate, so that offers per KG and per MT, in euros and in
 * dollars can be compared. Without a comparable price it is `Infinity`, which sorts the answer last.
 */
export function comparablePrice({ rate, rate_unit, unit, currency }: AnswerRow, requirement: RequirementRow): number {
  const from = units.get(rate_unit ?? unit)?.unit_code;
  const to = units.get(requirement.unit)?.unit_code ?? from;
  const price = rate === null ? undefined : priceIn(rate, from, to);
  if (price === undefined) return Infinity;
  const fromCurrency = currencies.get(currency);
  const toCurrency = currencies.get(requirement.currency);
  return fromCurrency && toCurrency ? price * conversionFactor(fromCurrency, toCurrency) : price;
}

/** All matching answers, newest first. A quotation replaces its enquiry. */
export function answersWhere(test: (answer: AnswerRow) => boolean): AnswerRow[] {
  const quoted = new Set(answers.filter(a => a.kind === 'quotation' && a.status !== 'Cancelled').map(a => a.enquiry));
  return answers.filter(a => !quoted.has(a._id) && test(a)).sort(newestFirst);
}

/** The business that enquires; for a proposal, the one that sent it. */
export const enquirerOf = (answer: AnswerRow): string => (answer.kind === 'quotation' ? answer.to : answer.organization);

/** An answer with the business `shownBusiness`, by default its author. */
export function viewAnswer(reader: Reader, answer: AnswerRow, shownBusiness = answer.organization): SalesDocumentRecord {
  const item = answer.source_kind === 'item' ? items.get(answer.source) : undefined;
  const requirement = requirements.get(answer.source);
  const line = productLines.get(item?.product_line ?? requirement?.product_line);
  const currency = currencies.get(answer.currency);
  const incoterm = choices.get(answer.incoterm);
  const mode = choices.get(answer.mode_of_shipment);
  const unit = units.get(answer.unit);
  const rateUnit = units.get(answer.rate_unit);
  const validity = answer.kind === 'enquiry' ? 'enquiry_valid_date' : 'proposal_valid_date';
  return {
    _id: answer._id,
    document_type_name: answer.kind === 'enquiry' ? 'SN-Inquiry' : 'SN-Estimation',
    status: answer.status,
    created_at: answer.created_at,
    ...viewOwner(reader, shownBusiness),
    items: [
      {
        item_id: item?._id ?? requirement?.product_line,
        item_name: item?.item_name ?? requirement?.title,
        item_description: answer.description,
        quantity: answer.quantity,
        rate: answer.rate,
        amount: totalOf({
          quantity: answer.quantity,
          unit: unit?.unit_code,
          price: answer.rate,
          per: rateUnit?.unit_code,
          currency: currency?.currency_code,
        }),
        item_codes: line ? [{ value: line.hs_code }] : [],
        item_tax: [],
        unit_id: unit,
        rate_unit_id: rateUnit,
      },
    ],
    currency: currency && { _id: currency._id, currency_code: currency.currency_code },
    inco_term: incoterm && { _id: incoterm._id, category_name: incoterm.category_name },
    delivery_date: answer.delivery_date,
    terms_and_cond: answer.terms,
    location_of_supply: countries.get(answer.location_of_supply),
    source_country: countries.get(answer.source_country ?? answer.location_of_supply),
    source_port: ports.get(answer.source_port),
    // The enquiry names the destination, which also applies to its quotation.
    destination_port: ports.get(answer.destination_port ?? answers.get(answer.enquiry)?.destination_port),
    mode_of_shipment: mode && { _id: mode._id, category_name: mode.category_name },
    [validity]: answer.valid_until,
    attachment: viewMedia(reader, answer.attachment),
    expected_price: answer.kind === 'enquiry' ? answer.rate : undefined,
    acceptance_withdrawn: answer.acceptance_withdrawn,
  };
}

/** The whole requirement or product that an answer is about. */
export function viewSource(reader: Reader, answer: AnswerRow): ItemRecord | RequirementRecord {
  return answer.source_kind === 'item'
    ? viewItem(reader, items.need(answer.source))
    : { ...viewRequirement(reader, requirements.need(answer.source)), ...contactOf(requirements.need(answer.source)) };
}

/** The last answer that a business sent to a requirement, unless it was withdrawn. */
export const ownAnswer = (requirement: string, organization: string | undefined): AnswerRow | undefined =>
  answers
    .filter(a => a.source === requirement && a.organization === organization && a.kind !== 'quotation' && a.status !== 'Cancelled')
    .at(-1);
/** Whether an answer or its quotation was rejected: the seller may then offer something better, the enquirer ask for another quotation. */
export const isRejected = ({ _id, status }: AnswerRow): boolean =>
  status === 'Rejected' || !!answers.find(a => a.enquiry === _id && a.status === 'Rejected');

/** Whether the reader wants to buy, has accepted an offer and hasn't ordered yet. */
export const isToOrder = ({ caller }: Reader, { _id, organization, type }: RequirementRow): boolean =>
  type === 'Buy' && organization === caller?.organizationId && !!answers.find(a => a.source === _id && a.status === 'Accepted');

/** A requirement with the state of the reader's own answer. */
export function viewRequirementWithAnswer(reader: Reader, row: RequirementRow): RequirementRecord {
  const { caller } = reader;
  const own = ownAnswer(row._id, caller?.organizationId);
  return {
    ...viewRequirement(reader, row),
    ...(own && contactOf(row)),
    sended_proposal: own?.kind === 'proposal' && !isRejected(own),
    sended_inquiry: own?.kind === 'enquiry' && !isRejected(own),
    is_to_order: isToOrder(reader, row),
    // Only the owner may see how many businesses have answered.
    answer_count:
      row.organization === caller?.organizationId ? answersWhere(a => a.source === row._id && a.status !== 'Cancelled').length : undefined,
  };
}

/** The page on which the side opposite `business` reads an answer; undefined for answers about products. */
export function pageOfOtherSide({ kind, organization, source, source_kind }: AnswerRow, business: string): string | undefined {
  if (source_kind === 'item') return undefined;
  const isOtherWriter = organization !== business;
  if (kind === 'proposal') return `${isOtherWriter ? routingURL.MyProposalsViewPage : routingURL.MyRequirementsDetailPage}/${source}`;
  // The owner of a requirement receives enquiries and writes quotations.
  const isOtherOwner = kind === 'quotation' ? isOtherWriter : !isOtherWriter;
  return `${isOtherOwner ? routingURL.MyRequirementEnquiryPage : routingURL.MyEnquiryViewPage}/${source}`;
}

/** The page where the recipient of an answer replies to it and orders from it. */
export const answerPage = (answer: AnswerRow): string =>
  pageOfOtherSide(answer, answer.organization) ?? `${routingURL.MyProductEnquiryViewPage}/${answer._id}`;

/** Whether the requirement behind an answer is still open. An answer about a product always counts. */
export function isSourceOpen({ source, source_kind, status }: AnswerRow): boolean {
  const requirement = requirements.get(source);
  return source_kind === 'item' || (!!requirement && !requirement.deleted && (status === 'Accepted' || requirement.status === 'Open'));
}
