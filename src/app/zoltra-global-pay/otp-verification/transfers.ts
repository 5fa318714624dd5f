import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { defer, map, type Observable, of, tap } from 'rxjs';
import type { Sum } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import { isRefused } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { CashTransaction, PhoneOfWallet } from '@app/records/wallet';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OtpService, type PhoneToVerify } from '@app/services/otp.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import type { Fact } from '@app/ui/facts.component';
import { RUPEES } from '../wallet-state';
import { type WithdrawalRequest, Withdrawals } from '../withdrawn/withdrawal';

type Body<T> = { input: T };
type FirstParameter<F extends (...args: never[]) => unknown> = Parameters<F>[0];
type SinglePayment = FirstParameter<OtpService['singlePayTransferMoney']>['input'];

interface PhoneRequest {
  sourcePage: 'phoneNumberConfirmation' | 'phoneNumberEdit';
  phoneNumberValue: PhoneOfWallet;
  phoneNumberOtpBody: PhoneToVerify;
}
interface PaymentRequest {
  sourcePage: 'payPaymentDetail';
  phoneNumberValue: PhoneOfWallet;
  singlePayOtpBody: FirstParameter<OtpService['singlePayOTPTrigger']>;
  singlePayData: Body<Omit<SinglePayment, 'otp'>>;
}
interface BulkPaymentRequest {
  sourcePage: 'bulkPaymentDetail';
  phoneNumberValue: PhoneOfWallet;
  bulkOtpTrigger: FirstParameter<OtpService['bulkPayOTPTrigger']>;
  bulkPayBody: Body<{ payeeUserId: string; paymentIds: number[] }>;
  /** The payees with their amounts. */
  payees: readonly Fact[];
}
/** The actions that `OtpVerificationPage` confirms. The page before has already requested the first code. */
export type WalletOtpRequest = PhoneRequest | WithdrawalRequest | PaymentRequest | BulkPaymentRequest;

/** One kind of action that a code confirms, with its texts, its requests and the next page. */
export interface Transfer {
  digits: 4 | 6;
  title: string;
  yes: string;
  /** The amount; `whom` names the source and the recipient. */
  amount?: number;
  whom: string;
  facts?: readonly Fact[];
  /** The text shown while the result is unknown. */
  unknownText: string;
  /** The event types for a typed code and for a resent one, each followed by the page name to report. */
  reports: readonly [TraderEventType, string, TraderEventType, string];
  sendCode(): Observable<unknown>;
  /** Emits the ID of the transaction, or '' if it has none. */
  confirm(otp: string): Observable<number | string>;
  /** Finds the transaction after a lost response. Emits `undefined` as long as it isn't completed. */
  find(): Observable<number | string | undefined>;
  openNextPage(id: number | string): void;
}

/** While the bank is still transferring the money, a request is pending. Without a status this throws, because the result is unknown. */
const isPaid = ({ currentStatus }: CashTransaction): boolean => ['PENDING', 'COMPLETED'].includes(currentStatus.cashTransactionStatusType);

/** Makes `find` work only after a lost response: a request that is paid after a refusal was paid by a colleague. */
function findOnlyIfLost({ confirm, find, ...transfer }: Transfer): Transfer {
  let isLost = false;
  return {
    ...transfer,
    confirm: otp =>
      confirm(otp).pipe(
        tap({
          error: (failure: unknown) => (isLost ||= !isRefused(failure)),
          // The page has stopped waiting for the response, so the result is unknown.
          unsubscribe: () => (isLost = true),
        }),
      ),
    find: () => defer(() => (isLost ? find() : of(undefined))),
  };
}

/** Creates the `Transfer` for each kind of action of the code page. */
@Injectable({ providedIn: 'root' })
export class Transfers {
  private readonly pay = inject(ZoltraPayService);
  private readonly otp = inject(OtpService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly withdrawals = inject(Withdrawals);

  of(data: WalletOtpRequest): Transfer {
    switch (data.sourcePage) {
      case 'amntWidthdrawnPage':
        return this.withdrawals.transfer(data);
      case 'payPaymentDetail':
        return findOnlyIfLost(this.payment(data));
      case 'bulkPaymentDetail':
        return findOnlyIfLost(this.bulkPayment(data));
      default:
        return this.phone(data);
    }
  }
  sumsOf({ amount }: Transfer): Sum[] {
    return amount === undefined ? [] : [{ amount, currency: RUPEES }];
  }

  private phone({ phoneNumberOtpBody }: PhoneRequest): Transfer {
    const { extension, phone_number, country } = phoneNumberOtpBody;
    const page = 'Phone Number Verify OTP Page';
    const noTransaction = '';
    return {
      digits: 4,
      title: 'confirm-wallet-phone',
      yes: 'confirm',
      whom: '',
      unknownText: translate('finding-out-phone'),
      reports: [TraderEventType.Payments_OTP_phone, page, TraderEventType.Payments_resend_OTP_phone, page],
      sendCode: () => this.otp.userPhonenoOtpTrigger('login', phoneNumberOtpBody),
      confirm: input_otp => {
        const input = {
          extension,
          otp_channel: 'Phone',
          action_type: 'login',
          delivered_to: extension + phone_number,
          input_otp,
          country,
        } as const;
        return this.pay
          .updateUserPhoneNo({ input }, storage.text('realmIdentifier'), storage.text('systemUserId'))
          .pipe(map(() => noTransaction));
      },
      find: () =>
        this.pay.userPhoneNoStatus().pipe(
          map(({ organization }) => {
            const now = organization?.organization_transaction_phone_number;
            return now?.verification && now.phone_number === phone_number ? noTransaction : undefined;
          }),
        ),
      openNextPage: () =>
        void this.nav.navigateForward(`/${routingURL.VanConsentVerifyPage}`, { replaceUrl: true, skipLocationChange: true }),
    };
  }

  private payment({ singlePayOtpBody, singlePayData }: PaymentRequest): Transfer {
    const { receiver, amount } = singlePayOtpBody.input;
    const { input } = singlePayData;
    return {
      digits: 6,
      title: 'pay-a-request',
      yes: 'pay',
      amount: Number(amount),
      whom: translate('from-wallet-to', { name: receiver }),
      unknownText: translate('finding-out-payment', { name: receiver }),
      reports: [
        TraderEventType.Payments_OTP_single_pay,
        'Singlge Pay OTP Page',
        TraderEventType.Payments_resend_OTP_single_pay,
        'Single Pay OTP Page',
      ],
      sendCode: () => this.otp.singlePayOTPTrigger(singlePayOtpBody),
      confirm: otp =>
        this.otp
          .singlePayTransferMoney({ input: { ...input, otp } })
          .pipe(map(({ data }) => data?.payment_made_response?.data?.id ?? input.paymentId)),
      find: () => this.paidRequests([Number(input.paymentId)]).pipe(map(paid => (paid.length ? paid[0].id : undefined))),
      openNextPage: refId => void this.overlays.modal('PaymentSuccessPopupPage', { amount: input.amount, receiver, refId }),
    };
  }

  private bulkPayment({ bulkOtpTrigger, bulkPayBody, payees }: BulkPaymentRequest): Transfer {
    const { receiver, amount } = bulkOtpTrigger.input;
    const { input } = bulkPayBody;
    const count = input.paymentIds.length;
    return {
      digits: 6,
      title: 'pay-several-requests',
      yes: 'pay',
      amount: Number(amount),
      whom: translate(count === 1 ? 'from-wallet-one-request' : 'from-wallet-requests', { count }),
      facts: payees,
      unknownText: translate('finding-out-payments'),
      reports: [
        TraderEventType.Payments_OTP_bulk_pay,
        'Bulk Pay OTP Page',
        TraderEventType.Payments_resend_OTP_bulk_pay,
        'Bulk Pay OTP Page',
      ],
      sendCode: () => this.otp.bulkPayOTPTrigger(bulkOtpTrigger),
      confirm: otp => this.pay.bulkPayTransferMoney({ input: { ...input, otp } }).pipe(map(() => '')),
      // The server pays either all requests or none.
      find: () => this.paidRequests(input.paymentIds).pipe(map(paid => (paid.length === count ? '' : undefined))),
      openNextPage: () => void this.overlays.modal('PaymentSuccessPopupPage', { amount, receiver }),
    };
  }

  private paidRequests(Ids: number[]): Observable<CashTransaction[]> {
    return this.pay.getPaymentDetail({ Ids, orgId: storage.record('organization')?._id }).pipe(map(({ data }) => data.filter(isPaid)));
  }
}
