import { profileOf } from '../businesses/profiles';
import { businessOf } from '../callers';
import type { Call } from '../endpoint';
import { notFound, Refusal, refuse } from '../world';
import { creditLineOf, type CreditLineRow, creditLines, creditLoanId, guaranteeLoanId } from './credit-lines';

/** Refuses everybody but the person who signs for the business, if there is one already. */
export function checkSigner({ caller }: Call): void {
  if ((profileOf(businessOf(caller)).kycRequestedBy ?? caller.userId) !== caller.userId)
    throw new Refusal(403, 'Only the person who signs for your business can do this');
}
export const ownLine = ({ caller }: Call): CreditLineRow =>
  creditLineOf(businessOf(caller)) ?? refuse('Credit is not offered to your business yet');

/** The caller's credit line, by the number of either loan that represents it: both share one agreement and one mandate. */
export function lineOf({ caller }: Pick<Call, 'caller'>, loanId: unknown): CreditLineRow {
  return (
    creditLines.find(l => l.organization === businessOf(caller) && [guaranteeLoanId(l), creditLoanId(l)].includes(Number(loanId))) ??
    notFound('This loan does not exist')
  );
}
