import { type Row, table, type World } from '../world';
import { creditLineOf, creditLoan, GUARANTEE_PRODUCT } from './credit-lines';
import { organizationOf, organizations } from './organizations';
import { accountOf } from './people';

interface Contract {
  id: string;
  seller: string;
  buyer: 'PENDING' | 'APPROVED' | 'REJECTED';
  /** Days for which the seller bears the interest. */
  days: number;
}

/** Money that a business has drawn, or may draw, from its line of credit to pay one seller. The id is the loan's number. */
export interface DrawingRow extends Row {
  organization: string;
  loanStatus: string;
  principal: number;
  outstanding: number;
  due?: string;
  closedOn?: string;
  submittedOn: string;
  contract: Contract;
}

export const drawings = table<DrawingRow>('drawing', 94, world => {
  const seller = organizationOf(world, 'Deccan Harvest Exports')._id;
  const [organization] = accountOf(world, 'divya').organizations;
  const draw = (
    no: number,
    loanStatus: string,
    principal: number,
    buyer: Contract['buyer'] = 'APPROVED',
    more: Partial<DrawingRow> = {},
  ) => ({
    _id: String(no),
    organization,
    loanStatus,
    principal,
    outstanding: 0,
    submittedOn: world.at(9100 - no - 20, 'd'),
    ...more,
    contract: { id: `CT-${no}`, seller, buyer, days: 30 },
  });
  return [
    draw(9101, 'DRAFT', 164000, 'PENDING'),
    draw(9102, 'DRAFT', 92000, 'PENDING'),
    draw(9103, 'ACTIVE', 140000, 'APPROVED', { outstanding: 140000, due: world.at(-6, 'd') }),
    draw(9104, 'ACTIVE', 84500, 'APPROVED', { outstanding: 84500, due: world.at(12, 'd') }),
    draw(9105, 'ACTIVE', 60000, 'APPROVED', { due: world.at(3, 'd') }),
    draw(9106, 'SUBMITTED_AND_PENDING_APPROVAL', 75000),
    draw(9107, 'ACTIVE', 98000, 'APPROVED', { outstanding: 98000, due: world.at(9, 'd') }),
    draw(9108, 'ACTIVE', 51000, 'APPROVED', { outstanding: 51000, due: world.at(30, 'd'), submittedOn: world.at(0, 'd') }),
    draw(9109, 'CLOSED_OBLIGATIONS_MET', 45000, 'APPROVED', { closedOn: world.at(-14, 'd') }),
    draw(9110, 'CLOSED_OBLIGATIONS_MET', 38000),
    draw(9111, 'NOT_UTILISED', 120000, 'REJECTED'),
    draw(9112, 'BLOCKED', 110000),
  ];
});

const day = (time: string | undefined): string | null => time?.slice(0, 10) ?? null;

/** The drawings of a business with the contracts behind them, as both the loan history and the repayment list read them. */
export function viewDrawings(world: World, organization: string) {
  const rows = drawings(world).filter(d => d.organization === organization);
  const name = organizations(world).get(organization)?.organization_name;
  const line = creditLineOf(world, organization);
  return {
    loans: rows.map(d => ({
      id: Number(d._id),
      parentId: line && creditLoan(line),
      loanSubType: 'PAYMENT_ASSURANCE_BNPL',
      loanStatus: d.loanStatus,
      createdDate: d.submittedOn,
      submittedOnDate: day(d.submittedOn),
      closedOnDate: day(d.closedOn),
      proposedPrincipal: d.principal,
      approvedPrincipal: d.principal,
      netDisbursalAmount: d.principal,
      summary: {
        overDue: d.outstanding > 0 && !!d.due && new Date(d.due).getTime() < world.now(),
        expectedMaturityDate: day(d.due),
        totalOutstanding: d.outstanding,
      },
      additionalInfos: { PRE_PAYMENT_ENABLED: 'TRUE' },
    })),
    collateral: rows.map(d => ({
      payload: {
        externalReferenceId: d.contract.id,
        totalAmount: d.principal,
        paymentDueDate: new Date(d.due ?? world.at(30, 'd')).getTime(),
        approvals: [
          { role: 'SELLER', status: 'APPROVED' },
          { role: 'BUYER', status: d.contract.buyer },
        ],
        freeFlowEntityPartyDTOList: [
          { partyType: 1, name },
          { partyType: 2, name: organizations(world).get(d.contract.seller)?.organization_name },
        ],
        freeFlowEntityAdditionalInfoDTOList: [
          { infoType: 'bnpl_child_loan_id', value: d._id },
          { infoType: 'depriciation_subvention_days', value: String(d.contract.days) },
          { infoType: 'final_trade_accepted_at', value: d.submittedOn },
        ],
      },
    })),
  };
}

/** Loans that will pay a seller, as that seller sees them. */
export const viewSellerLoans = (world: World, seller: string) =>
  drawings(world)
    .filter(d => d.contract.seller === seller && ['DRAFT', 'SUBMITTED_AND_PENDING_APPROVAL', 'BLOCKED'].includes(d.loanStatus))
    .map(d => ({
      id: Number(d._id),
      roomId: `!loan-${d._id}:local`,
      buyerName: organizations(world).get(d.organization)?.organization_name,
      loanStatus: d.loanStatus,
      amount: d.principal,
      currencyCode: 'INR',
    }));

/** Lines of credit from which a business pays sellers; a line that still lacks papers can't be used. */
export function viewLines(world: World, organization: string) {
  const line = creditLineOf(world, organization);
  const { loans, collateral } = viewDrawings(world, organization);
  if (!line?.agreement || line.transactionStatus !== 'APPROVED')
    return { locLoans: [], childLoans: [], collateral: [], limits: { limits: [] } };
  const id = creditLoan(line);
  return {
    locLoans: [
      {
        loan: { id, additionalInfos: { LOAN_AGREEMENT_STATUS: line.agreement?.status } },
        loanProductDetails: { id: GUARANTEE_PRODUCT, lenderId: line.lender },
        childLoans: loans,
        mandate: { eligible: line.mandate?.status === 'REGISTER_SUCCESS' },
      },
    ],
    childLoans: loans,
    collateral,
    limits: {
      limits: [{ identifier: String(id), limitAtSubTypeLevel: [{ loanSubType: 'PAYMENT_ASSURANCE_BNPL', maxDrawingPowerPercentage: 80 }] }],
    },
  };
}
