import type { WorkflowRunRequest } from '@app/records/app';
import type { ConsentCodeRequest } from '@app/records/credit';
import type { ConsentStep } from './consent-step';

type ConsentData = Pick<ConsentStep, 'loanConsent' | 'loanConsentKfs' | 'contractId'>;

/** The request for a one-time code that is valid for this contract only and goes to the buyer's phone. */
export const consentCodeRequest = (
  { loanConsent, loanConsentKfs, contractId }: ConsentData,
  resend: boolean,
): WorkflowRunRequest<ConsentCodeRequest> => ({
  input: {
    contactNumber: loanConsent().contractDetails?.buyer?.phone,
    referenceType: 'ORDER_REQUEST_APPROVAL',
    external_reference_id: contractId(),
    resend,
    amount: loanConsentKfs().data?.loanDetails?.loanAmount,
  },
});
