import { isDayPast } from '@app/core/dates';
import { Draft } from '@app/core/draft';
import type { SalesDocumentRecord } from '@app/records/market';
import type { FormDraft } from '../trade-form';
import type { SendProposalCreatePage } from './send-proposal-create.page';

/** The draft of a proposal for a requirement, or of a quotation for the enquiry of another business (`enquirer`). */
export const proposalDraft = (requirement: string, enquirer?: string): Draft<FormDraft> =>
  new Draft('Send Proposal Page', [requirement, enquirer].filter(Boolean).join(' '));

/** Null for a day that has passed, since it can't be offered again. */
export const dayUnlessPast = (day?: string | null): string | null => (day && !isDayPast(day) ? day : null);

/**
 * Saves the last proposal or quotation as the draft of the next one, since users change it by withdrawing it and sending a new one. An
 * existing draft stays.
 */
export function saveAsNextDraft(last: SalesDocumentRecord, requirement: string, enquirer?: string): void {
  const draft = proposalDraft(requirement, enquirer);
  if (draft.read()) return;
  const { items, currency, location_of_supply, source_country, source_port, mode_of_shipment, inco_term } = last;
  const { rate, quantity, unit_id, rate_unit_id = unit_id, item_description } = items?.[0] ?? {};
  const values: ReturnType<SendProposalCreatePage['form']['getRawValue']> = {
    estimated_price: rate ?? null,
    currency: currency ?? null,
    rate_unit_id: rate_unit_id ?? null,
    quantity: quantity ?? null,
    unit: unit_id ?? null,
    item_description: item_description ?? '',
    location_of_supply: location_of_supply ?? null,
    source_country: source_country ?? null,
    source_port: source_port ?? null,
    mode_of_shipment: mode_of_shipment?._id ?? '',
    inco_term: inco_term?._id ?? '',
    delivery_date: dayUnlessPast(last.delivery_date),
    proposal_valid_date: dayUnlessPast(last.proposal_valid_date),
    terms_and_cond: last.terms_and_cond ?? '',
  };
  draft.save({ values });
}
