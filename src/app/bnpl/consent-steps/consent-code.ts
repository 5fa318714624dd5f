import type { WorkflowRunRequest } from '@app/records/app';
import type { ConsentCodeRequest } from '@app/records/credit';
import type { ConsentStep } from './consent-step';

type About = Pick<ConsentStep, 'loanConsent' | 'loanConsentKfs' | 'contractId'>;

/** Asks for the code of exactly this contract, on the phone of its buyer. */
export const consentCode = (
  { loanConsent, loanConsentKfs, contractId }: About,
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
