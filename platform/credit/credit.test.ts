import { describe, expect, it } from 'vitest';
import { SIX_DIGITS } from '../codes';
import { workflowRoute } from '../endpoint';
import { GATEWAY_APP_ID } from '../hosted/payments';
import { addPayment, settle } from '../money/ledger';
import { activeLoans, checkout, history, payOnline, readLoan, repayAtGateway, repayFromWallet, requestLoan } from '../money/test-payer';
import { orders } from '../orders/orders';
import { newPepperOrder } from '../orders/sample-orders';
import { acceptGuaranteedOrder, type ResponseData, sendAs, platform } from '../test-platform';
import { creditLineOf } from './credit-lines';
import { drawdowns, drawdownDebt, paidToSeller } from './drawdowns';
import { lenderPapersOf } from './lender-papers';
import { dueDateOf, loanPrincipalLeft, loanDebt, tradeLoans } from './trade-loans';

describe('the credit line', () => {
  const line = async (account: string) => (await sendAs(account, 'GET LOAN/lending-limit/financial-meta-data')).data[0];
  const guarantee = async (account: string) => (await line(account)).transcationDetail.pgData;
  const sign = (id: string, outcome?: string) => sendAs('meena', `POST PARTNER/signatures/${id}`, { outcome });
  const apply = async (account: string) => {
    const [{ id: loanProductId, ...product }] = (await sendAs(account, workflowRoute('pg-products-fetch-apply'))).data
      .pgEnabledLoanProducts;
    const input = { contactNumber: '9000000001', loanProduct: { ...product, loanProductId } };
    return sendAs(account, workflowRoute('vemo-pg-program-approve'), { input });
  };

  it('cannot be requested in India from the partner that lends abroad', async () => {
    await expect(sendAs('start', 'POST PARTNER/funding', { isSent: true })).rejects.toThrow('not offered');
  });

  it('allows no loan before the agreement and the direct debit are signed', async () => {
    const line = creditLineOf(platform.dev.account('pg-sign').organization!._id)!;
    Object.assign(line, { limit: 500_000, loansLimit: { one: 50_000, two: 50_000, three: 50_000 } });
    const ask = () => requestLoan('pg-sign', 20_000);
    expect(await ask()).toMatchObject({ success: false, message: 'The agreement is not signed yet' });
    for (const paper of [line.agreement!, line.mandate!]) await sign(paper.documentId, 'success');
    platform.dev.clock({ by: 6 });
    expect(await ask()).toMatchObject({ success: true });
  });

  it('can be requested once, after the identity check, and again after a rejection', async () => {
    await expect(apply('start')).rejects.toThrow('identity');
    const { data } = await apply('pg-ready');
    const [{ loanId }] = data['pg-program-approve-data'].data['update-loan-additional-info'].data;
    expect((await guarantee('pg-ready')).loans).toMatchObject([{ id: loanId, status: 'SUBMITTED_AND_PENDING_APPROVAL' }]);
    await expect(apply('pg-ready')).rejects.toThrow('applied already');
    const { organization, user } = platform.dev.account('pg-ready');
    const primary = (id: string) => sendAs('pg-ready', `POST ACC/onboard-business-users/make-user-primary/${organization!._id}/${id}`);
    await expect(primary(platform.dev.account('meena').user._id)).rejects.toThrow('Only the person who');
    await primary(user._id);
    const own = creditLineOf(organization!._id)!;
    own.pgStatus = 'REJECTED';
    await apply('pg-ready');
    platform.dev.clock({ by: 30 });
    expect(own).toMatchObject({ pgStatus: 'APPROVED', agreement: { status: 'REQUESTED' }, mandate: { status: 'PARTIAL' } });
  });

  it('stays usable during a new application, which never lowers the limit', async () => {
    const own = creditLineOf(platform.dev.account('meena').organization!._id)!;
    const before = own.limit;
    await apply('meena');
    expect(await requestLoan('meena', 5000)).toMatchObject({ success: true });
    platform.dev.clock({ by: 30 });
    expect([own.pgStatus, own.limit]).toEqual(['APPROVED', before * 87.4]);
  });

  it('is granted abroad once the application is sent, and not while it is a draft', async () => {
    const apply = async (isSent: boolean) => {
      await sendAs('my-new', 'POST PARTNER/funding', { isSent });
      platform.dev.clock({ by: 40 });
      return (await sendAs('my-new', 'GET NET/funding-societies')).applicationStatus;
    };
    expect([await apply(false), await apply(true)]).toEqual(['DRAFT', 'APPROVED']);
    expect((await line('my-new')).limit).not.toHaveLength(0);
  });
  it('is signed once both documents are signed on the partner’s page, whatever the app reports', async () => {
    const { loanAgreementDocumentId, mandates, loans } = await guarantee('pg-sign');
    const refType = 'LOAN_AGREEMENT_REDIRECTION_STATUS';
    await sendAs('pg-sign', workflowRoute('create-loan-additional-info'), { input: { loanId: loans[0].id, refType, refId: 'success' } });
    platform.dev.clock({ by: 60 });
    expect((await guarantee('pg-sign')).loanAgreementStatus[0].refId).toBe('REQUESTED');
    for (const id of [loanAgreementDocumentId[0].refId, mandates[0].mandateId]) await sign(id, 'success');
    platform.dev.clock({ by: 5 });
    expect((await guarantee('pg-sign')).loanAgreementStatus[0].refId).toBe('COMPLETED');
    expect(await sign(mandates[0].mandateId, 'success')).toMatchObject({ isDone: true });
    await expect(sendAs('pg-sign', workflowRoute('lsp-retrigger-loan-agreement'), { input: { loanId: loans[0].id } })).rejects.toThrow(
      'signed already',
    );
  });

  it('gets a new link to sign after the old one has expired, which then no longer works', async () => {
    const { loanAgreementDocumentId, loans } = await guarantee('pg-expired');
    const [{ refId: old }] = loanAgreementDocumentId;
    expect(await sign(old, 'success')).toMatchObject({ isExpired: true });
    const [{ id: loanId, loanAdditionalInfos }] = loans;
    const input = { loanId, signers: [{ identifier: '9000000001' }], templateValues: JSON.parse(loanAdditionalInfos[0].refId) as object };
    const renew = (account: string) => sendAs(account, workflowRoute('lsp-create-loan-agreement'), { input });
    await expect(renew('meena')).rejects.toThrow('does not exist');
    const { data } = await renew('pg-expired');
    await expect(sign(old, 'success')).rejects.toThrow('404');
    expect(await sign(data.data.LOAN_AGREEMENT_DOCUMENT_ID)).toMatchObject({ isExpired: false, isDone: false });
  });
});

describe('trade loans', () => {
  it('show the same amounts in lists, details and summary, and close once they are fully repaid', async () => {
    const { activeLoansLimit: rows, count } = await activeLoans();
    expect([count, rows[0].loanId, rows[0].dueAmount, rows[1].dueAmount]).toEqual([7, 3107, 160500, 500.75]);
    const { data } = (await sendAs('divya', workflowRoute('loan-summary'), { input: { loanId: 3109 } })).data;
    expect(data).toMatchObject({ id: 3109, dueAmount: 500.75 });
    await expect(repayFromWallet(3109, '500.76')).rejects.toThrow('more than is due');
    await repayFromWallet(3109, '500.00');
    await repayFromWallet(3109, '0.75');
    expect(await readLoan(3109)).toMatchObject({ dueAmount: 0, internalStatus: 'CLOSED_OBLIGATIONS_MET' });
    expect((await activeLoans()).count).toBe(6);
    expect(await history('divya', '&transactionRefIdIn=3109&transactionRefType=LOAN&transactionType=DEBIT')).toHaveLength(3);
  });

  it('are repaid at the gateway, once, however often the app reports it', async () => {
    const { amount, ...order } = await repayAtGateway('divya', 3107, 60500.5);
    expect(amount).toBe(6050050);
    await checkout(order.partnerOrderId, 'paid');
    const query = new URLSearchParams({ ...order, appId: GATEWAY_APP_ID });
    const report = `${platform.origin}/gateway/tqpay/api/v1/bnpl/razorpay/transaction/repayments/action/success?${query}`;
    for (let i = 0; i < 2; i++) {
      const answer = await fetch(report, { method: 'POST', body: new URLSearchParams({ razorpay_payment_id: 'pay_1' }) });
      expect([answer.status, answer.headers.get('location')]).toEqual([200, expect.stringMatching(/^zg-loan\/.+stxnid=3107&txnid=\d+$/)]);
    }
    expect(await readLoan(3107)).toMatchObject({ dueAmount: 99999.5 });
  });

  it.each([
    ['above the limit of the first loan', 10000.01, 60, 'above your limit'],
    ['below the smallest loan', 499, 60, 'too small'],
    ['for longer than the product allows', 5000, 91, 'for how long'],
    ['for a part of a day', 5000, 60.5, 'for how long'],
    ['that fits', 10000, 90, undefined],
  ])('answer a request %s', async (_, loanAmount, tenureDays, message) => {
    const answer = await requestLoan('meena', loanAmount, tenureDays);
    expect(answer.success).toBe(!message);
    if (message) expect(answer.message).toContain(message);
    expect(await sendAs('meena', 'GET LOAN/loan-request?skip=0&limit=2')).toHaveLength(message ? 0 : 1);
  });
});

describe('contracts', () => {
  const consent = (more: object, contractId = 'CT-9101') =>
    sendAs('divya', workflowRoute('zoltra-one-contract-accept'), { input: { contractId, ...more } });
  const ask = async (contractId = 'CT-9101') => {
    const { data } = await sendAs('divya', workflowRoute('get-loan-and-contract-details-by-contractId-v2'), { input: { contractId } });
    const input = { contactNumber: data.contractDetails.buyer.phone, external_reference_id: contractId, resend: false, amount: 164000 };
    await sendAs('divya', workflowRoute('contract-accept-kfs-otp-notification'), { input });
  };
  const detail = async (loanId: number) =>
    (await sendAs('divya', workflowRoute('zoltra-one-loan-repayment-details'), { input: { loanId, calculateRepaymentDetails: true } }))
      .data;

  it('are accepted once, with the key fact statement that the buyer has read; then the lender pays', async () => {
    const { data } = await sendAs('divya', workflowRoute('calculate-save-kfs-data'), { input: { contractId: 'CT-9101' } });
    await ask();
    await expect(consent({ action: 'APPROVED', otp: SIX_DIGITS, kfsId: 'KFS-1' })).rejects.toThrow('statement');
    await expect(consent({ action: 'APPROVED', otp: '000000', kfsId: data.kfsId })).rejects.toThrow('not right');
    await consent({ action: 'APPROVED', otp: SIX_DIGITS, kfsId: data.kfsId });
    await expect(consent({ action: 'REJECTED' })).rejects.toThrow('decided already');
    expect(await detail(9101)).toMatchObject({ loan: { loanStatus: 'BLOCKED' }, payable: { totalAmount: 0 } });
    platform.dev.clock({ by: 10 });
    expect(await detail(9101)).toMatchObject({ loan: { loanStatus: 'ACTIVE' }, payable: { totalAmount: 164000 } });
    expect((await history('venkat'))[0]).toMatchObject({
      amount: 164000,
      transactionType: 'CREDIT',
      createdOrgName: 'Palar Dry Fruit Imports',
    });
    await expect(
      sendAs('meena', workflowRoute('get-loan-and-contract-details-by-contractId-v2'), { input: { contractId: 'CT-9101' } }),
    ).rejects.toThrow('404');
  });

  it('are offered for each guaranteed order, for the part that its buyer has not paid', async () => {
    await acceptGuaranteedOrder('divya', newPepperOrder);
    const offer = drawdowns.all().at(-1)!;
    const order = async () => (await sendAs('anila', `GET OMS/order/sale-orders/${newPepperOrder.saleId}`)).data;
    const contractId = offer.contract.id;
    const read = async () => (await sendAs('divya', workflowRoute('calculate-save-kfs-data'), { input: { contractId } })).data;
    expect(offer).toMatchObject({ principal: 1700000, contract: { buyerDecision: 'PENDING' } });
    const { kfsId } = await read();
    await sendAs('divya', 'POST OMS/payment-made', { orderId: newPepperOrder.orderId, amount: 200000.5, paymentDate: new Date() });
    // Otherwise the buyer would owe more than the lender pays.
    await expect(read()).rejects.toThrow('still in progress');
    await expect(consent({ action: 'APPROVED', otp: SIX_DIGITS, kfsId }, contractId)).rejects.toThrow('still in progress');
    await sendAs('anila', 'PATCH OMS/payment-statuses', { id: (await order()).payments[0].id, status: 'Accepted' });
    expect(offer.principal).toBe(1499999.5);
    await ask(contractId);
    // The buyer read the costs of another amount, so that statement no longer counts.
    await expect(consent({ action: 'APPROVED', otp: SIX_DIGITS, kfsId }, contractId)).rejects.toThrow('statement');
    await consent({ action: 'APPROVED', otp: SIX_DIGITS, kfsId: (await read()).kfsId }, contractId);
    expect((await order()).order_data.paymentDueAmount).toBe(1499999.5);
    platform.dev.clock({ by: 10 });
    expect((await order()).order_data.paymentDueAmount).toBe(0);
    expect(await detail(Number(offer._id))).toMatchObject({ payable: { totalAmount: 1499999.5 } });
  });

  it('pay no more than is still due when other money has arrived meanwhile', async () => {
    await acceptGuaranteedOrder('divya', newPepperOrder);
    const offer = drawdowns.all().at(-1)!;
    const contractId = offer.contract.id;
    const { data } = await sendAs('divya', workflowRoute('calculate-save-kfs-data'), { input: { contractId } });
    await ask(contractId);
    await consent({ action: 'APPROVED', otp: SIX_DIGITS, kfsId: data.kfsId }, contractId);
    const { buyer: payer, seller: receiver } = orders.need(newPepperOrder.id);
    const other = {
      channel: 'gateway',
      isMoneyTaken: true,
      paymentModeName: 'Payment Gateway',
      amount: 700_000,
      currencyCode: 'INR',
    } as const;
    settle(addPayment({ ...other, kind: 'order', order: newPepperOrder.id, payer, receiver }));
    platform.dev.clock({ by: 10 });
    expect(paidToSeller(offer).amount).toBe(1_000_000);
    expect(await detail(Number(offer._id))).toMatchObject({ payable: { totalAmount: 1_000_000 } });
  });

  it('pay a seller in the currency of the order, whatever the buyer borrows in', () => {
    const order = orders.find(o => o.currencyCode === 'USD' && o.state === 'created')!;
    const drawdown = { ...drawdowns.all()[0], order: order._id };
    expect(paidToSeller(drawdown)).toEqual({ amount: order.grandTotal, currency: 'USD' });
  });

  it('cannot be accepted while the buyer’s own payment is in progress, and end if that pays everything', async () => {
    await acceptGuaranteedOrder('divya', newPepperOrder);
    const offer = drawdowns.all().at(-1)!;
    const contractId = offer.contract.id;
    const read = async () => (await sendAs('divya', workflowRoute('calculate-save-kfs-data'), { input: { contractId } })).data;
    const { kfsId } = await read();
    await ask(contractId);
    const pay = async (amount: number) => (await payOnline('divya', amount, newPepperOrder.orderId)).tqPaymentOrder.data.partnerOrderId;
    const agree = async () => consent({ action: 'APPROVED', otp: SIX_DIGITS, kfsId }, contractId);
    // At first the checkout is only open; later the bank still has to confirm the payment.
    const order = await pay(1700000);
    await expect(agree()).rejects.toThrow('still in progress');
    const info = async () =>
      (await sendAs('divya', workflowRoute('get-loan-and-contract-details-by-contractId-v2'), { input: { contractId } })).data.loanDetails
        .data.additionalInfos.OWN_PAYMENT_UNDER_WAY;
    expect(await info()).toBe('TRUE');
    await checkout(order, 'later');
    await expect(agree()).rejects.toThrow('still in progress');
    platform.dev.clock({ by: 90 });
    await expect(agree()).rejects.toThrow('decided already');
    expect(await detail(Number(offer._id))).toMatchObject({ loan: { loanStatus: 'NOT_UTILISED' }, payable: { totalAmount: 0 } });
  });

  it.each([
    [9107, 100, 'still being processed'],
    [9108, 100, 'tomorrow'],
    [9104, 84500.01, 'more than is due'],
    [9104, 99.99, 'too small'],
    [9103, 100000.01, 'above your limit'],
  ])('refuse a repayment of loan %i by %f: %s', async (loanId, repaymentAmount, said) => {
    await expect(sendAs('divya', workflowRoute('tf-loan-repayment'), { input: { loanId, repaymentAmount } })).rejects.toThrow(said);
  });

  it('close once everything is repaid, late charges included', async () => {
    expect(await detail(9103)).toMatchObject({ summary: { overDue: true }, payable: { totalAmount: 140560, overdue: 560 } });
    for (const repaymentAmount of [100000, 40560]) {
      const { data } = await sendAs('divya', workflowRoute('tf-loan-repayment'), { input: { loanId: 9103, repaymentAmount } });
      await checkout(data.partnerOrderId, 'paid');
    }
    expect(await detail(9103)).toMatchObject({ loan: { loanStatus: 'CLOSED_OBLIGATIONS_MET' }, payable: { totalAmount: 0 } });
    expect((await detail(9103)).completedPayments).toHaveLength(2);
  });

  it('use no more of the credit line because of late charges', () => {
    const { dev } = platform;
    const loan = tradeLoans.need('3107');
    const before = loanPrincipalLeft(loan);
    dev.clock({ by: 60 * 86400 });
    expect([loan.penalty > 0, loanPrincipalLeft(loan)]).toEqual([true, before]);
    expect(before).toBeLessThan(loan.amount);
  });

  it('get a new due day if the buyer accepts them late', async () => {
    platform.dev.clock({ by: 60 * 86400 });
    const { data } = await sendAs('divya', workflowRoute('calculate-save-kfs-data'), { input: { contractId: 'CT-9101' } });
    await ask();
    await consent({ action: 'APPROVED', otp: SIX_DIGITS, kfsId: data.kfsId });
    platform.dev.clock({ by: 10 });
    expect(await detail(9101)).toMatchObject({ summary: { overDue: false }, payable: { totalAmount: 164000, overdue: 0 } });
  });

  it.each(['contract', 'loan'])(
    'a %s that is repaid on its due day gets no late charge, even if the bank confirms it after midnight',
    async kind => {
      const [drawdown, trade] = [drawdowns.need('9104'), tradeLoans.need('3118')];
      const last = kind === 'loan' ? dueDateOf(trade)! : drawdown.due;
      // Just before midnight in India, where the lender is.
      platform.dev.clock({ to: `${last.slice(0, 10)}T18:29:30Z` });
      const order =
        kind === 'loan'
          ? (await repayAtGateway('divya', 3118, 78750)).partnerOrderId
          : (await sendAs('divya', workflowRoute('tf-loan-repayment'), { input: { loanId: 9104, repaymentAmount: 84500 } })).data
              .partnerOrderId;
      await checkout(order, 'later');
      // A request after midnight, before the bank confirms the payment, must not add late charges for good.
      platform.dev.clock({ by: 40 });
      platform.dev.clock({ by: 86400 });
      const left = kind === 'loan' ? [trade.loanStatus, loanDebt(trade)] : [drawdown.loanStatus, drawdownDebt(drawdown)];
      expect(left).toEqual(['CLOSED_OBLIGATIONS_MET', 0]);
    },
  );

  it('cost more with each day that they are late', async () => {
    const days = (by: number) => platform.dev.clock({ by: by * 86400 });
    days(12);
    expect(await detail(9104)).toMatchObject({ summary: { overDue: false }, payable: { totalAmount: 84500, overdue: 0 } });
    days(15);
    expect(await detail(9104)).toMatchObject({ summary: { overDue: true }, payable: { principal: 84500, overdue: 845 } });
    const { data } = await sendAs('divya', workflowRoute('tf-loan-repayment'), { input: { loanId: 9104, repaymentAmount: 44500 } });
    await checkout(data.partnerOrderId, 'paid');
    days(15);
    expect(await detail(9104)).toMatchObject({ payable: { principal: 40000, overdue: 1245 } });
  });

  it('and trade loans are marked as late in the loan history', async () => {
    const isLate = async () => {
      const { data } = await sendAs('divya', workflowRoute('contract-transaction-history'));
      return data.loans.find(({ id }: { id: number }) => id === 3107).summary.overDue;
    };
    expect(await isLate()).toBe(false);
    platform.dev.clock({ by: 7 * 86400 });
    expect(await isLate()).toBe(true);
  });

  it('are late, and cost more, once their due day is over in India', async () => {
    const { dev } = platform;
    const [last] = drawdowns.need('9104').due.split('T');
    const look = async (time: string) => {
      dev.clock({ to: `${last}T${time}Z` });
      const { summary, payable } = await detail(9104);
      return [summary.overDue, payable.overdue > 0];
    };
    expect([await look('18:29'), await look('18:31')]).toEqual([
      [false, false],
      [true, true],
    ]);
  });
});

it('documents that a lender wants again are reviewed once they are submitted', async () => {
  const { id } = (await sendAs('docs', workflowRoute('get-multi-loc-loan-details-v2'), { input: {} })).data.locLoans[0].loan;
  const check = async () =>
    (await sendAs('docs', workflowRoute('fetch-documents-to-recollect'), { input: { loanIds: [id], flow: 'LOC' } })).data
      .recollectionDocs[0];
  const turn = async () => {
    const { actions } = (await sendAs('docs', workflowRoute('search-loan-actions'), { input: { loanId: id } })).data;
    return ['DOC_UPLOAD', 'DOC_VERIFICATION'].map(name => actions.findLast((a: ResponseData) => a.action === name)?.actionStatus);
  };
  expect(await check()).toMatchObject({ isDocUploadNeeded: true, isAnyDocMandatory: true });
  const assetNames = lenderPapersOf(id).map(({ name }) => name);
  const submit = () => sendAs('docs', workflowRoute('recollect-tasks-submit'), { input: { id, assetNames, loanSubType: '' } });
  await expect(submit()).rejects.toThrow('handed in');
  const [selfie, statement] = lenderPapersOf(id);
  selfie.status = 'SUBMITTED';
  await submit();
  expect(await turn()).toEqual(['DONE', 'PENDING']);
  platform.dev.clock({ by: 10 });
  expect([selfie.status, ...(await turn())]).toEqual(['APPROVED', 'PENDING', 'DONE']);
  statement.status = 'SUBMITTED';
  await submit();
  platform.dev.clock({ by: 10 });
  expect(await turn()).toEqual(['DONE', 'DONE']);
  expect(await check()).toMatchObject({ isDocUploadNeeded: false });
});
