import { TestBed } from '@angular/core/testing';
import type { Approval, ChildLoan, LoanCollateral } from '@app/records/credit';
import { ContractService } from './contract.service';

const loan = (more: Partial<ChildLoan>): ChildLoan => ({
  id: 123,
  parentId: 9,
  loanSubType: 'PAYMENT_ASSURANCE_BNPL',
  loanStatus: 'ACTIVE',
  ...more,
});
const contract = (value: string, ...approvals: Approval[]): LoanCollateral => ({
  payload: {
    externalReferenceId: 'CT-1',
    totalAmount: 900,
    approvals,
    freeFlowEntityPartyDTOList: [
      { partyType: 1, name: 'Palar Dry Fruit' },
      { partyType: 2, name: 'Deccan Harvest' },
    ],
    freeFlowEntityAdditionalInfoDTOList: [{ infoType: 'bnpl_child_loan_id', value }],
  },
});
const buyer = (status: string): Approval => ({ role: 'BUYER', status });
const rows = (loans: ChildLoan[], ...collateral: LoanCollateral[]) =>
  TestBed.inject(ContractService).getActiveLoanList({ loans, collateral, transactions: [], etms: [] });

it.each<[string, Partial<ChildLoan>, LoanCollateral[], object]>([
  [
    'a trade loan that is paid out',
    { loanSubType: 'TRADE_FINANCE', netDisbursalAmount: 0, approvedPrincipal: 5000 },
    [],
    { transactionType: 'CREDIT', transactionName: 'Trade Loan', amount: 5000, transactionStatus: 'SUCCESS', contractId: false },
  ],
  [
    'a purchase that its buyer must agree to',
    { loanStatus: 'BLOCKED' },
    [contract('7'), contract('123', buyer('PENDING'))],
    {
      transactionType: 'DEBIT',
      transactionStatus: 'AUTHORISED',
      amount: 900,
      transactionName: 'Deccan Harvest',
      contractId: 'CT-1',
      buyerContractStatus: 'PENDING',
    },
  ],
  ['an unused loan', { loanStatus: 'NOT_UTILISED' }, [], { transactionStatus: 'SUCCESS', amount: undefined }],
  [
    'an unused loan whose contract was rejected',
    { loanStatus: 'NOT_UTILISED' },
    [contract('123', buyer('rejected'))],
    { transactionStatus: 'FAILED' },
  ],
  ['a loan that is still being checked', { loanStatus: 'DOCUMENT_VERIFIED_AND_PENDING_APPROVAL' }, [], { transactionStatus: undefined }],
  [
    'a loan whose contract writes its id with a leading zero',
    {},
    [contract('0123', buyer('APPROVED'))],
    { contractId: 'CT-1', amount: undefined },
  ],
])('lists %s', (_, more, collateral, row) => {
  expect(rows([loan(more)], ...collateral)).toEqual([expect.objectContaining(row)]);
});

it('returns one row for each loan, and nothing without a history', () => {
  expect(rows([loan({ id: 1 }), loan({ id: 2 })])).toHaveLength(2);
  expect(rows([loan({ id: 1 })])).toHaveLength(1);
  expect(TestBed.inject(ContractService).getActiveLoanList(undefined)).toBeUndefined();
});
