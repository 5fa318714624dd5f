import type { CreditLineLoan } from '@app/records/credit';
import { routingURL } from '@app/services/routing-navigation.modal';
import { type Area, byApp, type Call, once, run } from '../area';
import { INDIA } from '@app/core/ids';
import { businessOf } from '../callers';
import { deed, userBehind } from '../heard';
import { businessChecks, isStatementOpen } from '../seeds/credit-checks';
import {
  type CreditLineRow,
  creditLineOf,
  grantAbroad,
  grantCredit,
  GUARANTEE_PRODUCT,
  guaranteeLoan,
  isReady,
  viewMoney,
} from '../seeds/credit-lines';
import { useOf } from '../seeds/credit-use';
import { LENDERS_ABROAD } from '../seeds/lender';
import { notify } from '../seeds/notices';
import { organizations } from '../seeds/organizations';
import { staffOf, users } from '../seeds/people';
import { isNameChecked, profileOf } from '../seeds/profiles';
import { checkOwnerFirst, hasOwnPapers, hasShownPapers, ownerBefore, standFor } from '../seeds/proofs';
import { Refusal, refuse } from '../world';

const moneyOf = (call: Call) => viewMoney(call.world, businessOf(call.caller), isSigner(call));

/** Whoever stands for the business towards its lenders. */
const isPrimary = ({ world, caller }: Call): boolean => profileOf(world, businessOf(caller)).kycRequestedBy === caller.userId;
/** The app's own credential speaks for nobody. */
export const isSigner = (call: Call): boolean => isPrimary(call) && !!call.headers.authorization?.startsWith('Bearer ');
/** Only that person signs, hands in papers, and borrows. */
export function checkSigner(call: Call): void {
  if (!isSigner(call)) throw new Refusal(403, 'Only the person who signs for your business can do this');
}
/** A loan for a trade is between that person and the lender until it is repaid. The app asks for its checkout by its own credential. */
export function checkBorrower(call: Call): void {
  if (!isPrimary(call)) throw new Refusal(403, 'Only the person who signs for your business can do this');
}
export const ownLine = ({ world, caller }: Call): CreditLineRow =>
  creditLineOf(world, businessOf(caller)) ?? refuse('Credit is not offered to your business yet');

/** The line of a business that may apply, at the lender in India or at the partner abroad. */
function lineToApplyFor(call: Call, isAbroad: boolean): CreditLineRow {
  const line = ownLine(call);
  const isThere = (organizations(call.world).need(line.organization).organization_country !== INDIA) === isAbroad;
  return line.offers === 'everything' && isThere ? line : refuse('Credit is not offered to your business yet');
}

const NO_CODES = 'Your lender sends codes to your phone, and no code has reached it yet. Please write to us about your number';
/** Somebody applies for the business. A lender who has said no can be asked again. */
function apply(call: Call) {
  const { world, caller } = call;
  const line = lineToApplyFor(call, false);
  const profile = profileOf(world, line.organization);
  checkOwnerFirst(world, profile, caller.userId);
  if (!['Pending', 'Approved'].includes(caller.user.user_kyc_status ?? '')) refuse('Please verify your identity first');
  // Whoever has only typed a number could be anybody, and borrow once more under each of their addresses.
  if (caller.user.typed_phone || !caller.user.user_phone_number) refuse(NO_CODES);
  if (line.pgStatus && line.pgStatus !== 'REJECTED') refuse('You have applied already');
  // Whoever is known from another business has shown nothing of this one yet, and papers of another name speak for somebody else than the
  // one who would owe the money.
  if (!hasShownPapers(world, profile, isNameChecked(world, profile) ? ['Pending', 'Accepted'] : ['Pending']))
    refuse('Please add the documents of your business first');
  // What the lender grants takes the place of a line that is in use, and lends nothing before it is signed.
  if (isReady(line)) checkSigner(call);
  line.pgStatus = 'PENDING';
  if (line.transactionStatus !== 'APPROVED') line.transactionStatus = 'PENDING';
  profile.pgRequestedBy = caller.userId;
  const check = businessChecks(world).add({
    organization: line.organization,
    status: 'PENDING',
    createdAt: new Date(world.now()).toISOString(),
  });
  const answer = () => {
    if (line.pgStatus !== 'PENDING') return;
    // A colleague may have applied, and may have left since.
    const staff = staffOf(world, line.organization);
    const signer = [profile.kycRequestedBy, caller.userId].find(id => !!id && staff.includes(id) && !ownerBefore(world, profile, id));
    // Nobody is lent anything before it is known who signs. Papers that were refused can be sent again, so the lender waits.
    const isKnown = users(world).get(signer)?.user_kyc_status === 'Approved' && hasOwnPapers(world, profile);
    if (!signer || !isKnown || isStatementOpen(world, line.organization)) return world.later(10, answer);
    check.status = 'COMPLETED';
    // Else a colleague whom nobody knows could still hand in the KYC, and sign and borrow at once.
    if (!profile.kycRequestedBy) standFor(world, profile, users(world).need(signer));
    line.certificate ??= profile.checked_as?.ie_number;
    grantCredit(world, line);
    const [title, text] = ['Your credit line is approved', 'Sign the agreement and the direct debit, then you can use it.'];
    notify(world, [signer], title, text, routingURL.PgLandingPage, line.organization);
  };
  world.later(30, answer);
  call.done = 'has applied for';
  const loans = { data: [{ loanId: guaranteeLoan(line) }] };
  return { data: { 'pg-program-approve-data': { data: { 'update-loan-additional-info': loans } } } };
}

/** The credit line behind a business's orders, and what a business has in money at all. */
const area: Area = {
  'GET LMS/lending-limit/financial-meta-data': moneyOf,
  'GET LOAN/lending-limit/financial-meta-data': moneyOf,
  'GET NET/sn-org-profile/get-pg-details/:id': call => {
    const { organization } = profileOf(call.world, call.params['id']);
    if (organization !== businessOf(call.caller)) refuse('You do not belong to this business');
    const line = creditLineOf(call.world, organization);
    return { pgConsumed: line ? useOf(call.world, line).used : 0 };
  },

  [run('pg-products-fetch-apply')]: byApp(call => {
    const product = { id: GUARANTEE_PRODUCT, name: 'Payment guarantee', loanType: 1, maxPrincipal: 5000000 };
    const pgData = moneyOf(call).data[0]?.transcationDetail.pgData as { loans?: CreditLineLoan[] } | undefined;
    // Who hasn't logged in there doesn't learn whether a lender has said no. Nor does anybody which colleague has applied, and with which phone.
    const isTheirs = !!users(call.world).get(userBehind(call))?.organizations.includes(businessOf(call.caller));
    const loans = (isTheirs ? (pgData?.loans ?? []) : []).map(({ id, loanProductId, status, product: { name } = {} }) => ({
      ...{ id, loanProductId, status },
      product: { name },
    }));
    return { success: true, data: { pgEnabledLoanProducts: [product], loans } };
  }),
  [run('vemo-pg-program-approve')]: once(deed(() => ({ own: 'line' }), apply)),
  [run('loan-scan-eligibility-ticket-creation')]: () => ({ data: {} }),

  // The partner that lends outside India. Its own form says what became of an application.
  'GET NET/funding-societies': call => {
    const line = ownLine(call);
    return { applicationStatus: line.transactionStatus === 'NA' ? (line.isDraft ? 'DRAFT' : undefined) : line.transactionStatus };
  },
  'GET NET/credit-application': call => {
    const { transactionStatus, programmes } = ownLine(call);
    const lenders = programmes.length ? LENDERS_ABROAD : [];
    return { data: lenders.map((providerName, i) => ({ providerId: 41 + i, providerName, applicationStatus: transactionStatus })) };
  },
  'POST PARTNER/funding': call => {
    const { world, caller, body } = call;
    const line = lineToApplyFor(call, true);
    // What was left open in a second window takes nothing back that was sent.
    if (line.transactionStatus === 'APPROVED' || line.transactionStatus === 'PENDING') return {};
    line.isDraft = body.isSent !== true;
    line.transactionStatus = line.isDraft ? 'NA' : 'PENDING';
    if (line.isDraft) return {};
    const answer = (): void => {
      if (line.transactionStatus !== 'PENDING') return;
      // Abroad, too, nobody is lent anything before it is known who directs the business.
      if (profileOf(world, line.organization).kycStatus !== 'Approved') return world.later(10, answer);
      grantAbroad(world, line);
      const [title, text] = ['Your credit line is approved', 'You can now borrow for your trade.'];
      notify(world, [caller.userId], title, text, routingURL.ZgLoanDashboardPage, line.organization);
    };
    world.later(30, answer);
    return {};
  },
};
export default area;
