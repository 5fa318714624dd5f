/*
 * Lets a business ask for finance for a purchase, look through its own requests and change one
 * that is still undecided. Sending and changing take the same path: the form is checked and
 * rebuilt from known fields, compared with what colleagues have open, and only then written to the
 * shared table together with a history entry. That order matters, since the comparison reads the
 * rows as they stood before the write.
 */
import type { FinanceRequestRecord } from '@app/records/credit';
import { type Area, type Call, once, one, page } from '../area';
import { businessOf } from '../callers';
import { deed } from '../heard';
import { tellNamesake } from '../partners';
import { currencies } from '../seeds/currencies';
import { addressOf, files } from '../seeds/files';
import { financeRequests, type FinanceRequestRow, sellerOf } from '../seeds/finance-requests';
import { choices } from '../seeds/master-lists';
import { organizations } from '../seeds/organizations';
import { colleagueName } from '../seeds/people';
import { amountSent, numberOr, recordsSent } from '../sent';
import { Refusal, refuse } from '../world';

/**
 * The creation time isn't a field of the row: it comes from the first history entry, so a row
 * without any history would make this throw.
 */
function view(call: Call, row: FinanceRequestRow) {
  const {
    organization: _organization,
    audit: [{ createdAt }],
    ...request
  } = row;
  // The name stands after the spread and so replaces the one stored with the request.
  const vendorDetails = { ...request.vendorDetails, vendorOrganizationName: sellerOf(call.world, row) };
  const documents = request.documents.map(document => ({ ...document, mediaUrl: addressOf(call, document.mediaId) }));
  return { ...request, vendorDetails, documents, createdAt };
}

/**
 * An unknown id and a request of another business end in the same 404, so the answer doesn't give
 * away that the id exists.
 */
function own({ world, caller, params }: Call): FinanceRequestRow {
  const request = financeRequests(world).get(params['id']);
  if (request?.organization !== businessOf(caller)) throw new Refusal(404, 'This request is no longer there');
  return request;
}

/** What a form sent, if a lender could work with it. */
function read({ world, body, caller }: Call): FinanceRequestRecord {
  // The cast checks nothing at runtime, so any field may still be missing or of another type.
  const record = body as FinanceRequestRecord;
  const own = organizations(world).need(businessOf(caller));
  const seller = organizations(world).get(record.sellerOrganizationId);
  // Written as "not above zero" because a comparison with undefined or NaN is false: `NaN <= 0`
  // would let a missing amount through, `!(NaN > 0)` refuses it.
  if (!(numberOr(record.requestedAmount)! > 0)) refuse('Please enter a valid amount');
  const money = currencies(world).find(c => c.currency_code === record.currencyCode) ?? refuse('Please choose a currency');
  const amount = amountSent(record.requestedAmount, money.currency_code);
  // A business can't be its own seller. The `return` also tells the compiler that `seller` is
  // there from here on.
  if (!seller || seller === own) return refuse('Please select a seller');
  if (!(Number(record.productsDetails?.[0]?.quantity) > 0)) refuse('Please select a product');
  // The trade type picks the list of papers by its name in small letters: `Export` would look for
  // `finance-request-export`.
  const asked = choices(world).filter(c => c.list === `finance-request-${String(record.tradeType).toLowerCase()}`);
  const papers = recordsSent<FinanceRequestRecord['documents'][number]>(record.documents);
  // A paper counts only if its file is really stored; naming a type with an unknown `mediaId`
  // isn't enough.
  const isThere = (type: string) => papers.some(d => d.documentType === type && files(world).get(d.mediaId));
  // `every` is true for an empty list, so without the length check an unknown trade type would
  // need no papers at all.
  if (!asked.length || !asked.every(c => isThere(c.category_name))) refuse('Please upload all required documents');
  // Nothing else: its state and its history are not the form's to say.
  const { customerDetails, vendorDetails, productsDetails, tradeType, currencyCode, currency, remarks } = record;
  // A lender goes by who owes the money and who gets it: nobody asks in the name of another business.
  const { _id: organizationId, organization_name: customerOrganizationName, realm_identifier: realmIdentifier } = own;
  const [userId, systemUserId] = [caller.userId, caller.user.registry_user_id];
  const customer = { customerOrganizationId: organizationId, customerOrganizationName, customerRealmIdentifier: realmIdentifier };
  const vendor = {
    vendorOrganizationId: seller._id,
    vendorOrganizationName: seller.organization_name,
    vendorRealmIdentifier: seller.realm_identifier,
  };
  // In both details the looked-up values are spread last and win over whatever the form says about
  // the same fields.
  return {
    customerDetails: { ...customerDetails, ...customer, customerSystemUserId: systemUserId, userId },
    vendorDetails: { ...vendorDetails, ...vendor },
    productsDetails,
    documents: papers,
    systemUserId,
    realmIdentifier,
    userId,
    organizationId,
    sellerOrganizationId: seller._id,
    tradeType,
    currencyCode,
    currency,
    remarks,
    requestedAmount: amount,
  };
}

/**
 * Two colleagues may ask for the money of one purchase, which the business would then owe twice: be it at once, or by putting right what
 * they have asked for. `before`: what stood there until now.
 */
function checkColleagues({ world, caller }: Call, asked: FinanceRequestRecord, before?: FinanceRequestRow): void {
  // A row without a `userId` counts as nobody's, and the caller's own requests never stand in
  // their way.
  const isTheirs = ({ userId }: FinanceRequestRow) => !!userId && userId !== caller.userId;
  // Products, papers and remarks don't count: 5000 twice for the same seller, trade type and
  // currency clashes, 5000 and 5001 don't.
  const isSame = (request: FinanceRequestRecord) =>
    (['organizationId', 'sellerOrganizationId', 'tradeType', 'currencyCode', 'requestedAmount'] as const).every(
      what => request[what] === asked[what],
    );
  // Whoever changes only remarks or papers isn't stopped by a clash that was there before.
  if (before && isSame(before)) return;
  if (financeRequests(world).find(request => request.status === 'Requested' && isTheirs(request) && isSame(request)))
    refuse('A colleague has asked for this already, and the lender has yet to answer');
}

const entry = ({ world, caller }: Call, action: string) => ({
  action,
  userName: colleagueName(caller.user),
  createdAt: new Date(world.now()).toISOString(),
});

/** Only a lender decides on a request; here that is the development control `set`. */
const area: Area = {
  'GET NET/finance-requests': call => {
    const { world, caller, query } = call;
    const status = one(query['status']);
    // Newest first. The times are ISO strings of one format, so comparing them as text orders them
    // by time.
    const rows = financeRequests(world)
      .filter(r => r.organization === businessOf(caller) && (!status || r.status === status))
      .sort((a, b) => b.audit[0].createdAt.localeCompare(a.audit[0].createdAt));
    const { data, count } = page(rows, query);
    return { data: data.map(r => view(call, r)), count };
  },
  'GET NET/finance-requests/:id': call => ({ data: view(call, own(call)) }),
  'GET NET/finance-requests/audits/:id': call => ({ data: own(call).audit }),
  'POST NET/finance-requests': once(
    deed(
      () => ({ own: 'purchase' }),
      call => {
        const organization = businessOf(call.caller);
        const asked = read(call);
        checkColleagues(call, asked);
        financeRequests(call.world).add({ ...asked, organization, status: 'Requested', audit: [entry(call, 'Requested')] });
        // The lender would pay whoever is only called like the seller.
        tellNamesake(call.world, organization, asked.sellerOrganizationId!);
        call.done = 'has asked for';
        return { message: 'Your request has been sent' };
      },
    ),
  ),
  'PATCH NET/finance-requests/:id': once(
    deed(
      () => ({ own: 'purchase' }),
      call => {
        const request = own(call);
        if (request.status !== 'Requested') refuse('This request was decided already');
        // Has to be kept before `Object.assign` overwrites it, or a change of seller would go
        // unnoticed below.
        const { sellerOrganizationId: before } = request;
        const asked = read(call);
        // Must run while `request` still holds the old values: after the assignment it would equal
        // `asked`, and the check would end at once.
        checkColleagues(call, asked, request);
        // Id, status, business and history stay, as `read` returns none of them. Remarks left out
        // of the form are cleared, since undefined is copied too.
        Object.assign(request, asked);
        if (request.sellerOrganizationId !== before) tellNamesake(call.world, request.organization, request.sellerOrganizationId!);
        // Added at the end, so the first entry goes on giving the time of creation and the place
        // in the list.
        request.audit.push(entry(call, 'Changed'));
        call.done = 'has asked for';
        return { message: 'Your request has been changed' };
      },
    ),
  ),
};
export default area;
