import { toStoredDay, lenderDay } from '@app/core/days';
import { organizationOf } from '../businesses/companies';
import { accountOf } from '../people/people';
import { world } from '../world';
import { type Contract, type DrawdownRow, drawdowns } from './drawdowns';

/** The buyer's decision in contracts that aren't approved, by the status of the loan. */
const DECISIONS: Partial<Record<string, Contract['buyerDecision']>> = { DRAFT: 'PENDING', NOT_UTILISED: 'REJECTED' };

drawdowns.seed(() => {
  const seller = organizationOf('Deccan Harvest Exports')._id;
  const [organization] = accountOf('divya').organizations;
  const draw = (no: number, loanStatus: string, principal: number, due = 30, more: Partial<DrawdownRow> = {}) => {
    const buyerDecision = DECISIONS[loanStatus] ?? 'APPROVED';
    const submittedOn = world.at(Math.min(due - 30, 0), 'd');
    return {
      _id: String(no),
      organization,
      loanStatus,
      principal,
      maxRepayment: 100_000,
      due: toStoredDay(lenderDay(world.at(due, 'd'))),
      paidOutOn: ['ACTIVE', 'CLOSED_OBLIGATIONS_MET'].includes(loanStatus) ? submittedOn : undefined,
      submittedOn,
      ...more,
      contract: {
        id: `CT-${no}`,
        seller,
        buyerDecision,
        days: 30,
        goods: no % 2 ? 'Basmati rice 1121, steam' : 'Red onion, 55 mm',
        acceptedAt: buyerDecision === 'APPROVED' ? submittedOn : undefined,
        statements: [],
      },
    };
  };
  return [
    draw(9101, 'DRAFT', 164000),
    draw(9102, 'DRAFT', 92000),
    draw(9103, 'ACTIVE', 140000, -6),
    draw(9104, 'ACTIVE', 84500, 12),
    draw(9105, 'ACTIVE', 60000, 3),
    draw(9106, 'SUBMITTED_AND_PENDING_APPROVAL', 75000),
    draw(9107, 'ACTIVE', 98000, 9),
    draw(9108, 'ACTIVE', 51000, 30),
    draw(9109, 'CLOSED_OBLIGATIONS_MET', 45000, -10, { closedOn: world.at(-14, 'd') }),
    draw(9110, 'CLOSED_OBLIGATIONS_MET', 38000, -25),
    draw(9111, 'NOT_UTILISED', 120000, 5),
    draw(9112, 'BLOCKED', 110000),
  ];
});
