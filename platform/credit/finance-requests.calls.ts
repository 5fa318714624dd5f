// Requests to a lender to finance a purchase. Only a lender decides on them; here the development control `set` does that.

import type { FinanceRequest, FinanceRequestDocument, FinanceRequestRecord } from '@app/records/credit';
import { businessOf } from '../callers';
import { type Area, type Call, firstValue, pageOf } from '../endpoint';
import { fileUrl, files } from '../files';
import { choices } from '../lists/master-lists';
import { fullName } from '../people/people';
import { readAmount, UNREADABLE } from '../read-input';
import { notFound, refuse, world } from '../world';
import { type FinanceRequestRow, financeRequests } from './finance-requests';

function view(call: Call, { organization: _organization, audit: _audit, ...request }: FinanceRequestRow): FinanceRequest {
  const documents = request.documents.map((document): FinanceRequestDocument => ({
    ...document,
    mediaUrl: fileUrl(call, document.mediaId),
  }));
  return { ...request, documents };
}

function ownFinanceRequest({ caller, params }: Call): FinanceRequestRow {
  const request = financeRequests.get(params['id']);
  if (request?.organization !== businessOf(caller)) notFound('This request is no longer there');
  return request;
}

/** The finance request that a form sent; refuses it if a lender couldn't work with it. */
function readFinanceRequest({ body, caller }: Call<'createFinanceRequest'>, earlier?: FinanceRequestRow): FinanceRequestRecord {
  const record = body as FinanceRequestRecord;
  const organizationId = businessOf(caller);
  const amount = readAmount(record.requestedAmount, record.currencyCode ?? '');
  if (!record.sellerOrganizationId || record.sellerOrganizationId === organizationId) refuse('Please select a seller');
  if (!(Number(record.productsDetails?.[0]?.quantity) > 0)) refuse('Please select a product');
  // A request that was sent keeps its documents, even if others are required by now.
  const requiredDocuments =
    earlier && earlier.tradeType === record.tradeType
      ? earlier.documents.map(d => d.documentType)
      : choices.filter(c => c.list === `finance-request-${String(record.tradeType).toLowerCase()}`).map(c => c.category_name);
  const isUploaded = (type: string) => record.documents?.some(d => d.documentType === type && files.get(d.mediaId));
  if (!requiredDocuments.length || !requiredDocuments.every(isUploaded)) refuse('Please upload all required documents');
  for (const { mediaId, fileName } of record.documents)
    if (fileName !== (files.get(mediaId)?.localFileName ?? fileName)) refuse(UNREADABLE);
  const { customerDetails, vendorDetails, productsDetails, documents, systemUserId, realmIdentifier, userId } = record;
  const { sellerOrganizationId, tradeType, currencyCode, currency, remarks } = record;
  return {
    customerDetails,
    vendorDetails,
    productsDetails,
    documents,
    systemUserId,
    realmIdentifier,
    userId,
    organizationId,
    sellerOrganizationId,
    tradeType,
    currencyCode,
    currency,
    remarks,
    requestedAmount: amount,
  };
}

const auditEntry = ({ caller }: Call, action: string) => ({
  action,
  userName: fullName(caller.user),
  createdAt: world.isoNow(),
});

const area: Area = {
  'GET NET/finance-requests': call => {
    const { caller, query } = call;
    const status = firstValue(query['status']);
    const rows = financeRequests
      .filter(r => r.organization === businessOf(caller) && (!status || r.status === status))
      .sort((a, b) => b.audit[0].createdAt.localeCompare(a.audit[0].createdAt));
    return pageOf(rows, query, r => view(call, r));
  },
  'GET NET/finance-requests/:id': call => ({ data: view(call, ownFinanceRequest(call)) }),
  'GET NET/finance-requests/audits/:id': call => ({ data: ownFinanceRequest(call).audit }),
  'POST NET/finance-requests': call => {
    const organization = businessOf(call.caller);
    financeRequests.add({ ...readFinanceRequest(call), organization, status: 'Requested', audit: [auditEntry(call, 'Requested')] });
    return { message: 'Your request has been sent' };
  },
  'PATCH NET/finance-requests/:id': call => {
    const request = ownFinanceRequest(call);
    if (request.status !== 'Requested') refuse('This request was decided already');
    Object.assign(request, readFinanceRequest(call, request));
    request.audit.push(auditEntry(call, 'Changed'));
    return { message: 'Your request has been changed' };
  },
};
export default area;
