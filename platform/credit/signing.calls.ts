// Signing the loan agreement and the direct debit mandate of a credit line, on a partner's page.

import { routingURL } from '@app/services/routing-navigation.modal';
import { profileOf } from '../businesses/profiles';
import { type Area, type Call, allowGuests, workflowRoute } from '../endpoint';
import { moneyText } from '../lists/currencies';
import { settleNotices } from '../notices/notices';
import { translatorFor } from '../partner-pages/partner-words';
import { requireValues, readObject, readObjects, UNREADABLE } from '../read-input';
import { notFound, refuse, world } from '../world';
import { type Agreement, creditLines, isSigned, type Mandate, newSignature } from './credit-lines';
import { viewMandate } from './credit-lines.view';
import { MONTHLY_LATE_CHARGE } from './lender';
import { checkSigner, lineOf } from './signers';
import { signingPage, type DocumentToSign } from './signing.page';

/** Creates a new link to sign the agreement and invalidates the old one. An agreement that was just signed stays. */
function renewAgreement(call: Call<'lspRetriggerLoanAgreement'>): Agreement {
  checkSigner(call);
  const line = lineOf(call, call.body.loanId);
  if (!line.agreement) refuse('The lender has not written the agreement yet');
  if (line.agreement?.status === 'COMPLETED') refuse('The agreement is signed already');
  if (line.agreement?.isJustSigned) return line.agreement;
  return (line.agreement = { ...newSignature('DID'), status: 'REQUESTED' });
}
function renewMandate(call: Call<'lspRetriggerMandate' | 'tryRetriggerEnach'>) {
  checkSigner(call);
  const line = lineOf(call, call.body.loanId);
  const { mandate } = line;
  if (!mandate) return refuse('The lender has not asked for the direct debit yet');
  if (mandate.status === 'REGISTER_SUCCESS') return refuse('The direct debit is signed already');
  if (!mandate.isJustSigned) line.mandate = { ...newSignature('ENA'), status: 'PARTIAL', amount: mandate.amount };
  return viewMandate(line, line.mandate!);
}

/** The agreement or mandate with this document id, and the credit line it belongs to. */
function findDocument(id: unknown) {
  for (const line of creditLines.all())
    for (const paper of [line.agreement, line.mandate]) if (paper && paper.documentId === id) return { paper, line };
  notFound('This document does not exist');
}
const isDone = ({ status, isJustSigned }: Agreement | Mandate) => isJustSigned || status === 'COMPLETED' || status === 'REGISTER_SUCCESS';

const area: Area = {
  'GET PARTNER/sign/:document/:transaction/:contact': signingPage,
  'GET PARTNER/digio/': signingPage,
  // The partner tells the lender about the signature a little later.
  'POST PARTNER/signatures/:document': allowGuests<{ outcome: string }>((call): DocumentToSign => {
    const { params, body } = call;
    const { paper, line } = findDocument(params['document']);
    const isMandate = 'amount' in paper;
    const isExpired = Date.parse(paper.expiry) < world.now();
    if (body.outcome === 'success' && !isExpired && !isDone(paper)) {
      paper.isJustSigned = true;
      world.later(5, () => {
        Object.assign(paper, { status: isMandate ? 'REGISTER_SUCCESS' : 'COMPLETED' });
        // Once both documents are signed, the lender guarantees the purchases of the business.
        if (!isSigned(line)) return;
        profileOf(line.organization).payment_assured = true;
        settleNotices(line.organization, routingURL.PgLandingPage);
      });
    }
    const t = translatorFor(call);
    const limit = moneyText(line.limit, 'INR');
    return {
      title: t(isMandate ? 'direct-debit-for-repayments' : 'the-loan-agreement'),
      about: isMandate
        ? // Borrowers must not rely on the direct debit to repay, because a late repayment costs more with each day.
          t('You repay in the app by the due date. What is late the lender may collect, at most {limit}, from your business account.', {
            limit,
          })
        : t(
            'A credit line of {limit} from Verdalis Capital. You owe only what the lender has paid for you. What you repay late costs {rate}% a month.',
            { limit, rate: MONTHLY_LATE_CHARGE },
          ),
      isDone: isDone(paper),
      isExpired,
      language: world.languages.get(line.organization) ?? 'en',
    };
  }),

  // The app reports how the signer returned. This alone doesn't sign anything.
  [workflowRoute('create-loan-additional-info')]: (call: Call<'updateLoanAdditionalInfo'>) => {
    checkSigner(call);
    const { loanId, refType, refId } = call.body;
    const { agreement } = lineOf(call, loanId);
    if (agreement && refType === 'LOAN_AGREEMENT_REDIRECTION_STATUS') agreement.redirection = String(refId ?? '');
    if (agreement && refType === 'LOAN_AGREEMENT_REDIRECTION_MESSAGE') agreement.message = String(refId ?? '');
    return { data: {} };
  },
  [workflowRoute('lsp-create-loan-agreement')]: (call: Call<'triggerESignDigio'>) => {
    checkSigner(call);
    const { loanId, signers, templateValues } = call.body;
    requireValues(templateValues, { loanId, limit: lineOf(call, loanId).limit });
    if (!readObjects(signers)[0]?.['identifier']) refuse(UNREADABLE);
    const { documentId, transactionId } = renewAgreement(call);
    return { data: { data: { LOAN_AGREEMENT_DOCUMENT_ID: documentId, LOAN_AGREEMENT_TRANSACTION_ID: transactionId } } };
  },
  [workflowRoute('lsp-retrigger-loan-agreement')]: (call: Call<'lspRetriggerLoanAgreement'>) => ({
    data: { documentId: renewAgreement(call).documentId },
  }),
  [workflowRoute('lsp-user-lender-mandate-save')]: (call: Call<'tryRetriggerEnach'>) => {
    checkSigner(call);
    requireValues(call.body.mandateInfo, { amount: lineOf(call, call.body.loanId).mandate?.amount });
    return renewMandate(call);
  },
  [workflowRoute('lsp-retrigger-user-lender-mandate')]: (call: Call<'lspRetriggerMandate'>) => ({
    data: { mandateId: renewMandate(call).mandateId },
  }),
  [workflowRoute('lsp-user-lender-mandate-update')]: (call: Call<'tryUpdateEnachRedirectionStatus'>) => {
    checkSigner(call);
    const { id, mandateRedirectionStatus } = readObject(call.body.body);
    const { mandate } = lineOf(call, Math.floor(Number(id) / 10));
    if (mandate) mandate.redirection = String(mandateRedirectionStatus ?? '');
    return { data: { id } };
  },
};
export default area;
