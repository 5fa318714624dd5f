import type { LoanConsentRecord } from '@app/records/credit';
import { buyerApprovalOf, decisionRequest, isComplete, penaltyOf } from './consent';

const record = {
  contractDetails: {
    approvals: [
      { role: 'SELLER', status: 'APPROVED' },
      { role: 'BUYER', status: 'PENDING' },
    ],
    payment_due_date: '2027-02-03T12:00:00.000Z',
    subvention_base_fee: 0,
    depriciation_subvention_factor: 1.5,
    depriciation_subvention_days: 30,
    seller: { name: 'Deccan', phone: '91' },
    buyer: { name: 'Palar', phone: '92' },
    total_amount: 164000,
  },
  loanDetails: {
    data: {
      id: 9101,
      loanProductId: 7,
      parentId: 8,
      loanDisbursementAccount: { accountNumber: '40', bankName: 'Musi' },
      terms: { charges: [] },
    },
  },
} satisfies LoanConsentRecord;
const by = { contractId: 'CT 1', actionUserId: 'u1' };

it('creates the request that accepts or rejects a contract, with the data of the message to the seller', () => {
  const shared = {
    contractId: 'CT 1',
    seller_bank_details: '{"accountNumber":"40","vpa":null,"bankName":"Musi"}',
    payment_due_date: '2027-02-03T12:00:00.000Z',
    subvention_base_fee: 0,
    depriciation_subvention_factor: 1.5,
    depriciation_subvention_days: 30,
    loanId: 9101,
    loanProductId: 7,
    parentLoanId: 8,
    actionUserId: 'u1',
  };
  const notification = { phone: '91', role: 'BUYER', dynamicUrlInput: '/seller/payment-status?loanId=9101&contractId=CT%201&buyerId=u1' };
  expect(decisionRequest(record, { ...by, consent: { kfsId: 'K1', otp: '012345' } })).toEqual({
    ...shared,
    action: 'APPROVED',
    notification: { ...notification, templatePlaceholders: { 1: 'Deccan', 2: 'Palar', 3: 164000 } },
    kfsId: 'K1',
    otp: '012345',
  });
  expect(decisionRequest(record, by)).toEqual({
    ...shared,
    action: 'REJECTED',
    notification: { ...notification, templatePlaceholders: { 1: 'Deccan', 2: 164000, 3: 'Palar' } },
  });
});

it('finds the buyer’s approval and the overdue penalty, which a contract may lack', () => {
  expect(buyerApprovalOf(record)?.status).toBe('PENDING');
  expect(buyerApprovalOf({ ...record, contractDetails: { ...record.contractDetails, approvals: [] } })).toBeUndefined();
  expect(penaltyOf([{ name: 'Overdue penalty', rate: 1 }])).toBeUndefined();
  expect(penaltyOf([{ name: 'Interest' }, { name: 'overdue penalty', rate: 2 }])?.rate).toBe(2);
});

it.each<[string, object, boolean]>([
  ['is complete', {}, true],
  ['has its amount as a text', { contractDetails: { ...record.contractDetails, total_amount: '1,64,000' } }, true],
  ['has no amount that can be read', { contractDetails: { ...record.contractDetails, total_amount: '?' } }, false],
  ['doesn’t say who gets the money', { contractDetails: { ...record.contractDetails, seller: null } }, false],
  ['doesn’t say until when it is repaid', { contractDetails: { ...record.contractDetails, payment_due_date: undefined } }, false],
  ['has no loan yet', { loanDetails: undefined }, false],
])('knows whether the buyer can decide on a contract that %s', (_, more, expected) =>
  expect(isComplete({ ...record, ...more })).toBe(expected),
);
