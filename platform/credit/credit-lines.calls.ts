// The credit line behind a business's orders, how to apply for one, and the overview of its money.

import { INDIA } from '@app/core/ids';
import { routingURL } from '@app/services/routing-navigation.modal';
import { organizations } from '../businesses/organizations';
import { profileOf } from '../businesses/profiles';
import { businessOf } from '../callers';
import { type Area, allowAppCredential, type Call, workflowRoute } from '../endpoint';
import { notify } from '../notices/notices';
import { businessChecks } from '../verification/credit-checks';
import { requireValues, UNREADABLE } from '../read-input';
import { refuse, world } from '../world';
import { creditLineOf, type CreditLineRow, grantAbroad, grantCredit, GUARANTEE_PRODUCT, guaranteeLoanId } from './credit-lines';
import { viewFinancialProducts } from './credit-lines.view';
import { usageOf } from './credit-use';
import { ownLine } from './signers';

const ownFinancialProducts = (call: Call) => viewFinancialProducts(businessOf(call.caller));

/** The credit line of a business that may apply, either to the lender in India or to the partner abroad. */
function lineToApplyFor(call: Call, isAbroad: boolean): CreditLineRow {
  const line = ownLine(call);
  const isServed = (organizations.need(line.organization).organization_country !== INDIA) === isAbroad;
  return line.offers === 'everything' && isServed ? line : refuse('Credit is not offered to your business yet');
}

const PRODUCT = { name: 'Payment guarantee', loanType: 1, maxPrincipal: 5000000 };

/** Applies for credit on behalf of the business. After a rejection, it can apply again. */
function apply(call: Call<'applyForPg'>) {
  const { caller, body } = call;
  const line = lineToApplyFor(call, false);
  if (!['Pending', 'Approved'].includes(caller.user.user_kyc_status ?? '')) refuse('Please verify your identity first');
  if (line.pgStatus && line.pgStatus !== 'REJECTED') refuse('You have applied already');
  requireValues(body.loanProduct, { ...PRODUCT, loanProductId: GUARANTEE_PRODUCT });
  if (!body.contactNumber) refuse(UNREADABLE);
  line.pgStatus = 'PENDING';
  if (line.transactionStatus !== 'APPROVED') line.transactionStatus = 'PENDING';
  profileOf(line.organization).pgRequestedBy = caller.userId;
  const check = businessChecks.add({
    organization: line.organization,
    status: 'PENDING',
    createdAt: world.isoNow(),
  });
  world.later(30, () => {
    if (line.pgStatus !== 'PENDING') return;
    check.status = 'COMPLETED';
    grantCredit(line);
    const text = 'Sign the agreement and the direct debit, then you can use it.';
    notify(line.organization, 'Your credit line is approved', text, routingURL.PgLandingPage);
  });
  const loans = { data: [{ loanId: guaranteeLoanId(line) }] };
  return { data: { 'pg-program-approve-data': { data: { 'update-loan-additional-info': loans } } } };
}

const area: Area = {
  'GET LMS/lending-limit/financial-meta-data': ownFinancialProducts,
  'GET LOAN/lending-limit/financial-meta-data': ownFinancialProducts,
  'GET NET/sn-org-profile/get-pg-details/:id': call => {
    const { organization } = profileOf(call.params['id']);
    if (organization !== businessOf(call.caller)) refuse('You do not belong to this business');
    const line = creditLineOf(organization);
    return { pgConsumed: line ? usageOf(line).used : 0 };
  },

  [workflowRoute('pg-products-fetch-apply')]: allowAppCredential(call => {
    const line = ownFinancialProducts(call).data[0]?.transcationDetail?.pgData;
    const loans = line?.loans?.map(({ id, loanProductId, status, product }) => ({ id, loanProductId, status, product })) ?? [];
    return { success: true, data: { pgEnabledLoanProducts: [{ ...PRODUCT, id: GUARANTEE_PRODUCT }], loans } };
  }),
  [workflowRoute('vemo-pg-program-approve')]: apply,
  [workflowRoute('loan-scan-eligibility-ticket-creation')]: () => ({ data: {} }),

  // The partner that lends outside India. The status is set by the partner's own application form.
  'GET NET/funding-societies': call => {
    const { transactionStatus, isDraft } = ownLine(call);
    if (transactionStatus !== 'NA') return { applicationStatus: transactionStatus };
    return { applicationStatus: isDraft ? 'DRAFT' : undefined };
  },
  'GET NET/credit-application': call => {
    const { transactionStatus, programmes } = ownLine(call);
    const lenders = programmes.length ? ['Tarvex', 'Selendang Capital'] : [];
    return { data: lenders.map((providerName, i) => ({ providerId: 41 + i, providerName, applicationStatus: transactionStatus })) };
  },
  'POST PARTNER/funding': (call: Call<{ isSent: boolean }>) => {
    const { caller, body } = call;
    const line = lineToApplyFor(call, true);
    if (line.transactionStatus === 'APPROVED') return {};
    line.isDraft = body.isSent !== true;
    line.transactionStatus = line.isDraft ? 'NA' : 'PENDING';
    if (line.isDraft) return {};
    world.later(30, () => {
      if (line.transactionStatus !== 'PENDING') return;
      grantAbroad(line);
      notify([caller.userId], 'Your credit line is approved', 'You can now borrow for your trade.', routingURL.ZgLoanDashboardPage);
    });
    return {};
  },
};
export default area;
