import { Injectable } from '@angular/core';
import { path, query } from '@app/core/address';
import { appNameHeader, BackEnd, bases } from '@app/core/back-end';
import { storage } from '@app/core/storage';
import type { OmsOtpRequest } from '@app/records/orders';

const { baseurl, social_network_base_url, workflowKycUrl } = bases;

export interface PhoneToVerify {
  /** The two-letter country code. */
  country: string;
  /** The dialling code. */
  extension: string;
  phone_number: string;
}

interface TransferResponse {
  data?: { payment_made_response?: { data?: { id?: number | string } } };
}

/** Workflows report with this whether the code was sent. */
interface CodeSent {
  success?: boolean;
}

/** One-time codes: the requests that send them, and the waiting time between two codes. */
@Injectable({ providedIn: 'root' })
export class OtpService extends BackEnd {
  /** Whether a new code can be requested now, or when. */
  validateOTPTriggerAction(deliver_to: string): { can_create_otp: boolean; can_trigger_at: number } {
    const wait = this.wait(deliver_to);
    // `<=`: in the millisecond in which the countdown ends, a request is still refused.
    const refused = wait && wait.elapsed <= wait.duration;
    return { can_create_otp: !refused, can_trigger_at: refused ? wait.until : 0 };
  }
  /** When the countdown to the next code ends. */
  getMyNextOTPTriggerOpenTime(deliver_to: string): { has_limitation: boolean; next_trigger_time: number } {
    const wait = this.wait(deliver_to);
    const waits = wait && wait.elapsed < wait.duration;
    return { has_limitation: !!waits, next_trigger_time: waits ? wait.until : Date.now() };
  }
  incCounter(deliver_to: string): void {
    const sent = storage.record('otp_details') ?? {};
    sent[deliver_to] = { counter: (sent[deliver_to]?.counter ?? 0) + 1, last_triggered_at: new Date().toISOString() };
    storage.setRecord('otp_details', sent);
  }
  clearCounter(deliver_to: string): void {
    const sent = storage.record('otp_details') ?? {};
    delete sent[deliver_to];
    storage.setRecord('otp_details', sent);
  }

  readonly userPhonenoOtpTrigger = (type: 'sign-up' | 'login', body: PhoneToVerify) =>
    this.post<unknown>(baseurl, '/otp/send-otp-through-sms' + query({ actionType: type }), body);
  readonly omsOtpTrigger = (body: OmsOtpRequest) => this.sendOrderCode(body);

  readonly triggerLoanRepaymentOtp = (body: { input: { contactNumber: string; amount: string; resend: boolean } }) =>
    this.runForApp<CodeSent>('repayment-loan-otp-notification', body);
  readonly singlePayOTPTrigger = (body: {
    input: { accountId: string; amount: number | string; receiver: string; contactNumber: string };
  }) => this.runForApp<CodeSent>('trigger-transfer-otp', body);
  readonly bulkPayOTPTrigger = (body: { input: { contactNumber: string; receiver: string; amount: number | string } }) =>
    this.runForApp<CodeSent>('transfer-otp-notification-service-config', body);
  readonly withdrawnOtpTrigger = (body: {
    input: { contactNumber: string; accountNumSuffix: string; amount: number | string; resend: boolean };
  }) => this.runForApp<CodeSent>('withdrawal-otp-notification-service-config', body);
  /** Pays one payment request, confirmed by the one-time code that the user has typed. */
  readonly singlePayTransferMoney = (body: {
    input: {
      contactNumber: string;
      amount: number | string;
      payeeUserId: string;
      payeeUserName: string;
      /** Missing when the payment belongs to no order. */
      orderId?: number | string;
      paymentId: number | string;
      otp: string;
    };
  }) => this.runForApp<TransferResponse>('vemo-bank-transfer', body);

  readonly triggerAadharOtp = (body: {
    aadhaarNo: string;
    consent: 'Y';
    consentId: number | string;
    traderKyc: true;
    userTypeActionId: number;
  }) =>
    this.post<{ data: { requestId: string } }>(
      workflowKycUrl,
      path`/realm/${this.realm_identifier}/user/${this.user_id}/karza/aadhaar/trigger-aadhaar-otp`,
      body,
    );
  readonly verifyAadharOtp = <T>(body: {
    aadhaarNo: string;
    accessKey: string;
    consent: 'Y';
    consentId: number | string;
    otp: string;
    traderKyc: true;
    userTypeActionId: number;
    type: string;
    proof_type: string;
    proof_document_number: null;
    proof_id: number | string;
  }) => this.post<T>(social_network_base_url, '/kyc-request/submit-aadhar-detail-by-otp', body);

  private readonly runForApp = <T>(service: string, body: unknown) => this.run<T>(service, body, { headers: appNameHeader });

  private wait(deliver_to: string): { elapsed: number; duration: number; until: number } | undefined {
    const sent = storage.record('otp_details')?.[deliver_to];
    if (!sent?.counter) return undefined;
    const duration = sent.counter > 10 ? 300_000 : sent.counter > 5 ? 60_000 : 30_000;
    const last = Date.parse(sent.last_triggered_at);
    const elapsed = Date.now() - last;
    // A negative time means that the phone's clock was set back. Without this check, the user would be locked out until the old date.
    return elapsed >= 0 ? { elapsed, duration, until: last + duration } : undefined;
  }
}
