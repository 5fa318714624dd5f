// The documents that the lender of a credit line wants to see again.

import type { Data } from '@app/records/app';
import type { LocLoan } from '@app/records/credit';
import { organizations } from '../businesses/organizations';
import { type Area, type Call, languageOf, allowGuests, partnerOrigin, workflowRoute } from '../endpoint';
import { storeFile } from '../files';
import { translatorFor } from '../partner-pages/partner-words';
import { sealed, unsealed } from '../sealed';
import { refuse, world } from '../world';
import { type CreditLineRow, creditLoanId, guaranteeLoanId } from './credit-lines';
import { addAction, isToDo, isWithLender, lenderPapers, loanActions, lenderPapersOf } from './lender-papers';
import { type AskedPaper, lenderPapersPage, videoCallPage } from './lender-papers.page';
import { checkSigner, lineOf, ownLine } from './signers';

const lineOfLoan = (call: Call<{ loanId: number; id: number }>): CreditLineRow => lineOf(call, call.body.loanId ?? call.body.id);

/** The loan behind a line of credit, with the state of its agreement. */
const viewLoan = (call: Call<'getLoanDetailsById'>): Data<Pick<LocLoan, 'loan'>> => {
  const line = lineOfLoan(call);
  const { status, redirection, message, documentId, transactionId } = line.agreement ?? {};
  return {
    data: {
      loan: {
        id: creditLoanId(line),
        additionalInfos: {
          LOAN_AGREEMENT_STATUS: status,
          LOAN_AGREEMENT_REDIRECTION_STATUS: redirection,
          LOAN_AGREEMENT_REDIRECTION_MESSAGE: message,
          LOAN_AGREEMENT_DOCUMENT_ID: documentId,
          LOAN_AGREEMENT_TRANSACTION_ID: transactionId,
        },
      },
    },
  };
};

/** Sends the uploaded documents to the lender, who reviews them. If any are missing, it is the borrower's turn again. */
function submitPapers(call: Call<'submitRecollectedDocs'>) {
  checkSigner(call);
  const loan = creditLoanId(lineOfLoan(call));
  const sent = lenderPapersOf(loan).filter(p => p.status === 'SUBMITTED' && [call.body.assetNames].flat().includes(p.name));
  if (!sent.length) refuse('Nothing was handed in yet');
  addAction(loan, 'DOC_UPLOAD', 'DONE');
  addAction(loan, 'DOC_VERIFICATION', 'PENDING');
  world.later(10, () => {
    for (const paper of sent) paper.status = 'APPROVED';
    addAction(loan, 'DOC_VERIFICATION', 'DONE');
    if (lenderPapersOf(loan).some(isToDo)) addAction(loan, 'DOC_UPLOAD', 'PENDING');
  });
  return { data: {} };
}

const area: Area = {
  [workflowRoute('fetch-documents-to-recollect')]: (call: Call<'docRecollectionCheck'>) => {
    const ids = (call.body.loanIds ?? []) as unknown[];
    const lines = ids.filter(id => id !== null).map(id => lineOf(call, id));
    return {
      data: {
        recollectionDocs: lines.map(line => {
          const loan = creditLoanId(line);
          // Uploaded documents also count until they are sent to the lender.
          const left = lenderPapersOf(loan).filter(p => isToDo(p) || (p.status === 'SUBMITTED' && !isWithLender(loan)));
          const isAnyDocMandatory = left.some(p => p.isMandatory);
          return { lenderId: line.lender, isDocUploadNeeded: left.length > 0, isAnyDocMandatory, limitAcceptancePending: false };
        }),
      },
    };
  },
  [workflowRoute('search-loan-actions')]: (call: Call<'searchloanactions'>) => {
    const loan = creditLoanId(lineOfLoan(call));
    const actions = loanActions.filter(a => a.loan === loan);
    return { data: { actions: actions.map(({ _id, action, actionStatus }) => ({ id: Number(_id), action, actionStatus })) } };
  },
  [workflowRoute('lender-document-recollection-tasks')]: (call: Call<'lenderDocRecollectionTask'>) => {
    const { caller } = call;
    const line = lineOfLoan(call);
    const papers = lenderPapersOf(creditLoanId(line));
    return {
      data: {
        collectionRequest: { assets: papers.map(({ _id, isMandatory }) => ({ digitalAssetId: Number(_id), isMandatory, group: '' })) },
        digitalAssets: papers.map(({ _id, name, status }) => ({
          id: Number(_id),
          name,
          status,
          rejectionDetails:
            status === 'REJECTED' ? [{ timestamp: world.now(), classification: 'Unreadable', comment: 'Please take a sharper photo' }] : [],
          collectionRequestId: creditLoanId(line) * 10,
          userId: caller.user.registry_user_id,
          realmId: organizations.need(line.organization).realm_identifier,
        })),
        loanDetails: { loanSubType: 'PAYMENT_ASSURANCE_BNPL' },
      },
    };
  },
  [workflowRoute('get-loan-details-by-id-v2')]: viewLoan,
  [workflowRoute('recollect-get-loan-details-by-id')]: viewLoan,
  [workflowRoute('lsp-user-lender-mandate-get-v2')]: (call: Call<'getMandateStatuses'>) => {
    const { body } = call;
    const line = ownLine(call);
    const ids = ((body.lenderIds ?? []) as unknown[]).map(Number);
    const { mandate } = line;
    const eligible = mandate?.status === 'REGISTER_SUCCESS';
    const mandates = mandate
      ? [
          {
            id: guaranteeLoanId(line) * 10,
            mandateId: mandate.documentId,
            umrn: eligible ? `ZGWB${mandate.transactionId}` : undefined,
            status: eligible ? 'AUTH_SUCCESS' : 'AUTH_PENDING',
            active: true,
            mandatory: true,
            mandateType: 'API_MANDATE',
            transactionId: mandate.transactionId,
          },
        ]
      : [];
    const mandatesOf = (lenderId: number) => (lenderId === line.lender ? mandates : []);
    return {
      data: {
        lenderWiseMandates: ids.map(lenderId => {
          const [first] = mandatesOf(lenderId);
          const isEligible = eligible && !!first;
          return { lenderId, eligible: isEligible, finalValidatedNachMandates: isEligible ? first : undefined, data: mandatesOf(lenderId) };
        }),
      },
    };
  },
  [workflowRoute('recollect-tasks-submit')]: submitPapers,
  [workflowRoute('recollect-get-video-kyc-url')]: (call: Call<'recollectGetVideoKycUrl'>) => {
    checkSigner(call);
    const paper = lenderPapers.need(call.body.digitalAssetId);
    if (paper.loan !== creditLoanId(lineOfLoan(call))) refuse('This document belongs to another loan');
    return {
      data: { url: `${partnerOrigin(call.origin)}/partner/video-check/${sealed(paper._id)}?lang=${languageOf(call)}` },
    };
  },
  [workflowRoute('loan-send-event-to-state-machine')]: (call: Call<'pushEventToStateMachine'>) => {
    lineOfLoan(call);
    return { data: {} };
  },
  // The page of the papers signs in to the lender's chat.
  [workflowRoute('get-my-matrix-credentials')]: ({ caller }) => ({
    data: { token: `matrix.${caller.organizationId ?? ''}`, mUserId: caller.userId },
  }),

  'GET PARTNER/video-check/:paper': videoCallPage,
  'POST PARTNER/video-check/:paper': allowGuests(({ params }) => {
    const paper = lenderPapers.need(unsealed(params['paper']));
    if (isToDo(paper)) paper.status = 'SUBMITTED';
    return {};
  }),

  'GET PARTNER/loan-sdk/': lenderPapersPage,
  'GET PARTNER/loan-sdk/:loan': call => listPapers(call),
  'POST PARTNER/loan-sdk/:loan': (call: Call<{ paper: string }>) => {
    checkSigner(call);
    const loan = creditLoanId(lineOf(call, call.params['loan']));
    const paper = lenderPapersOf(loan).find(p => p._id === String(call.body.paper));
    if (!paper || !call.files.length) return refuse('Documents are missing');
    Object.assign(paper, { status: 'SUBMITTED', file: storeFile(call, call.files[0]).mediaId });
    return listPapers(call);
  },
};
export default area;

const listPapers = (call: Call): AskedPaper[] =>
  lenderPapersOf(creditLoanId(lineOf(call, call.params['loan']))).map(p => ({
    id: p._id,
    // A photo replaces the visit to the business here.
    name: translatorFor(call)(p.name === 'CPV_BUSINESS' ? 'A photo of your business address' : p.name),
    isToDo: isToDo(p),
  }));
