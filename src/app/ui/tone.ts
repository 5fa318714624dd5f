import type { Tone } from './status.component';

/** The states that the services return, by colour. "BLOCKED": the lender has set the money aside. */
const STATES: Partial<Record<Tone, string>> = {
  good: 'ACCEPTED APPROVED BLOCKED CLOSED_OBLIGATIONS_MET COMPLETED ORDER_CONFIRMED ORDERED PAID SUCCESS',
  wait: `AMENDMENT_PENDING CLOSURE_PENDING CONSENT_PENDING DOCUMENT_REJECTED_AND_PENDING_ACTION DRAFT ORDER_PENDING PARTIALLY_PAID
    PAYMENT_SENT REQUESTED UNPAID`,
  info: `APPLICATION_VERIFIED_PENDING_APPROVAL AUTHORISED CLOSURE_INITIATED DOCUMENT_COLLECTED_AND_PENDING_VERIFICATION
    DOCUMENT_TAGGED_AND_PENDING_VERIFICATION DOCUMENT_VERIFIED_AND_PENDING_APPROVAL HELD IN_PROGRESS INITIATED
    MANUAL_VERIFICATION_REQUIRED ORDER_INITIATED PENDING SUBMITTED SUBMITTED_AND_PENDING_APPROVAL UPLOADED`,
  bad: 'DECLINED FAILED ORDER_REJECTED REJECTED REVERSED',
};
const TONES = Object.keys(STATES) as Tone[];

/** The colour of a state, written as "Order Pending" or "ORDER_PENDING". Unknown states are grey. */
export function toneOf(state: string | null | undefined): Tone {
  const key = (state ?? '').toUpperCase().replaceAll(' ', '_');
  return TONES.find(tone => STATES[tone]?.split(/\s+/).includes(key)) ?? 'off';
}
