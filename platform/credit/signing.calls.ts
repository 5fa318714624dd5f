import { routingURL } from '@app/services/routing-navigation.modal';
import { type Area, type Call, open, run } from '../area';
import { profileOf } from '../businesses/profiles';
import { moneyText } from '../lists/currencies';
import { settleNotices } from '../notices/notices';
import { speakTo } from '../partner-pages/partner-words';
import { recordSent } from '../sent';
import { notFound, refuse, world } from '../world';
import { type Agreement, creditLines, isSigned, type Mandate, newSignature } from './credit-lines';
import { viewMandate } from './credit-lines.view';
import { LATE } from './lender';
import { checkSigner, lineOf } from './signers';
import { signingPage, type ToSign } from './signing.page';

/** A new link to sign the agreement; the old one no longer works. One that was just signed stays. */
function renewAgreement(call: Call<'lspRetriggerLoanAgreement'>): Agreement {
  checkSigner(call);
  const line = lineOf(call, call.body.loanId);
  if (!line.agreement) refuse('The lender has not written the agreement yet');
  if (line.agreement?.status === 'COMPLETED') refuse('The agreement is signed already');
  if (line.agreement?.isOnItsWay) return line.agreement;
  return (line.agreement = { ...newSignature('DID'), status: 'REQUESTED' });
}
function renewMandate(call: Call<'lspRetriggerMandate'>) {
  checkSigner(call);
  const line = lineOf(call, call.body.loanId);
  const { mandate } = line;
  if (!mandate) return refuse('The lender has not asked for the direct debit yet');
  if (mandate.status === 'REGISTER_SUCCESS') return refuse('The direct debit is signed already');
  if (!mandate.isOnItsWay) line.mandate = { ...newSignature('ENA'), status: 'PARTIAL', amount: mandate.amount };
  return viewMandate(line, line.mandate!);
}

/** What the partner knows by this number: an agreement or a direct debit, and whose it is. */
function document(id: unknown) {
  for (const line of creditLines.all())
    for (const paper of [line.agreement, line.mandate]) if (paper && paper.documentId === id) return { paper, line };
  notFound('This document does not exist');
}
const isDone = ({ status, isOnItsWay }: Agreement | Mandate) => isOnItsWay || status === 'COMPLETED' || status === 'REGISTER_SUCCESS';

const area: Area = {
  'GET PARTNER/sign/:document/:transaction/:contact': signingPage,
  'GET PARTNER/digio/': signingPage,
  // The partner tells the lender of the signature a little later.
  'POST PARTNER/signatures/:document': open<{ outcome: string }>((call): ToSign => {
    const { params, body } = call;
    const { paper, line } = document(params['document']);
    const isMandate = 'amount' in paper;
    const isExpired = Date.parse(paper.expiry) < world.now();
    if (body.outcome === 'success' && !isExpired && !isDone(paper)) {
      paper.isOnItsWay = true;
      world.later(5, () => {
        Object.assign(paper, { status: isMandate ? 'REGISTER_SUCCESS' : 'COMPLETED' });
        // With both papers signed the lender stands for what the business buys.
        if (!isSigned(line)) return;
        profileOf(line.organization).payment_assured = true;
        settleNotices(line.organization, routingURL.PgLandingPage);
      });
    }
    const t = speakTo(call);
    const limit = moneyText(line.limit, 'INR');
    return {
      title: t(isMandate ? 'direct-debit-for-repayments' : 'the-loan-agreement'),
      about: isMandate
        ? // Nobody waits for it to repay by itself, while being late costs more with each day.
          t('You repay in the app by the due date. What is late the lender may collect, at most {limit}, from your business account.', {
            limit,
          })
        : t(
            'A credit line of {limit} from Verdalis Capital. You owe only what the lender has paid for you. What you repay late costs {rate}% a month.',
            { limit, rate: LATE },
          ),
      isDone: isDone(paper),
      isExpired,
      language: world.languages.get(line.organization) ?? 'en',
    };
  }),

  // The app reports how the signer came back. That alone signs nothing.
  [run('create-loan-additional-info')]: (call: Call<'updateLoanAdditionalInfo'>) => {
    checkSigner(call);
    const { loanId, refType, refId } = call.body;
    const { agreement } = lineOf(call, loanId);
    if (agreement && refType === 'LOAN_AGREEMENT_REDIRECTION_STATUS') agreement.redirection = String(refId ?? '');
    if (agreement && refType === 'LOAN_AGREEMENT_REDIRECTION_MESSAGE') agreement.message = String(refId ?? '');
    return { data: {} };
  },
  [run('lsp-create-loan-agreement')]: (call: Call<'triggerESignDigio'>) => {
    const { documentId, transactionId } = renewAgreement(call);
    return { data: { data: { LOAN_AGREEMENT_DOCUMENT_ID: documentId, LOAN_AGREEMENT_TRANSACTION_ID: transactionId } } };
  },
  [run('lsp-retrigger-loan-agreement')]: (call: Call<'lspRetriggerLoanAgreement'>) => ({
    data: { documentId: renewAgreement(call).documentId },
  }),
  [run('lsp-user-lender-mandate-save')]: renewMandate,
  [run('lsp-retrigger-user-lender-mandate')]: (call: Call<'lspRetriggerMandate'>) => ({
    data: { mandateId: renewMandate(call).mandateId },
  }),
  [run('lsp-user-lender-mandate-update')]: (call: Call<'tryUpdateEnachRedirectionStatus'>) => {
    checkSigner(call);
    const { id, mandateRedirectionStatus } = recordSent(call.body.body);
    const { mandate } = lineOf(call, Math.floor(Number(id) / 10));
    if (mandate) mandate.redirection = String(mandateRedirectionStatus ?? '');
    return { data: { id } };
  },
};
export default area;
