import { isOver } from '@app/core/dates';
import { Draft } from '@app/core/draft';
import type { SalesDocumentRecord } from '@app/records/market';
import type { Kept } from '../trade-form';
import type { SendProposalCreatePage } from './send-proposal-create.page';

/** What was written and not sent for a requirement, or for a business that enquires (`enquirer`) about one's own. */
export const proposalDraft = (requirement: string, enquirer?: string): Draft<Kept> =>
  new Draft('Send Proposal Page', [requirement, enquirer].filter(Boolean).join(' '));

/** A day that has passed can't be offered again. */
export const ahead = (day?: string | null): string | null => (day && !isOver(day) ? day : null);

/**
 * The next proposal or quotation begins with what the last one said, since withdrawing is the way to change it. What has been
 * written since then stays.
 */
export function keepForNext(last: SalesDocumentRecord, requirement: string, enquirer?: string): void {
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
    delivery_date: ahead(last.delivery_date),
    proposal_valid_date: ahead(last.proposal_valid_date),
    terms_and_cond: last.terms_and_cond ?? '',
  };
  draft.keep({ values });
}
