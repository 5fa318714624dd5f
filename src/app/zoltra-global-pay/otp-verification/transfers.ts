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
import { noteOf } from '../movement/movement';
import { RUPEES } from '../wallet-state';
import { type WithdrawalRequest, Withdrawals } from '../withdrawn/withdrawal';

type Body<T> = { input: T };
type First<F extends (...args: never[]) => unknown> = Parameters<F>[0];
type SinglePayment = First<OtpService['singlePayTransferMoney']>['input'];

interface PhoneRequest {
  sourcePage: 'phoneNumberConfirmation' | 'phoneNumberEdit';
  phoneNumberValue: PhoneOfWallet;
  phoneNumberOtpBody: PhoneToVerify;
}
interface PaymentRequest {
  sourcePage: 'payPaymentDetail';
  phoneNumberValue: PhoneOfWallet;
  singlePayOtpBody: First<OtpService['singlePayOTPTrigger']>;
  singlePayData: Body<Omit<SinglePayment, 'otp'>>;
}
interface PaymentsRequest {
  sourcePage: 'bulkPaymentDetail';
  phoneNumberValue: PhoneOfWallet;
  bulkOtpTrigger: First<OtpService['bulkPayOTPTrigger']>;
  bulkPayBody: Body<{ payeeUserId: string; paymentIds: number[] }>;
  /** Who gets how much. */
  payees: readonly Fact[];
}
/** What a code confirms in the wallet. Its opener has had the first code sent. */
export type WalletOtpRequest = PhoneRequest | WithdrawalRequest | PaymentRequest | PaymentsRequest;

/** One kind of thing that a code confirms, from the words on its page to what follows. */
export interface Transfer {
  digits: 4 | 6;
  title: string;
  yes: string;
  /** How much, and from where to where. */
  amount?: number;
  whom: string;
  facts?: readonly Fact[];
  /** What is asked as long as nobody knows. */
  unknown: string;
  /** What is reported: the code was typed, or asked for again, each with its page. */
  reports: readonly [TraderEventType, string, TraderEventType, string];
  send(): Observable<unknown>;
  /** Answers the number of the movement, if it has one. */
  confirm(otp: string): Observable<number | string>;
  /** The same for what was done although its answer got lost; nothing as long as it isn't done. */
  find(): Observable<number | string | undefined>;
  next(id: number | string): void;
}

/** A request can be settled elsewhere, too. Only what has left the wallet has a reference of its bank. */
const isPaid = (request: CashTransaction): boolean =>
  request.currentStatus?.cashTransactionStatusType === 'COMPLETED' && !!noteOf(request, 'BANK_REFERENCE_NUMBER');

/** What was refused and is paid all the same somebody else has paid: only after a lost answer it may be this user's own. */
function own({ confirm, find, ...transfer }: Transfer): Transfer {
  let isLost = false;
  return {
    ...transfer,
    confirm: otp =>
      confirm(otp).pipe(
        tap({
          error: (failure: unknown) => (isLost ||= !isRefused(failure)),
          // Nobody waits for it any longer.
          unsubscribe: () => (isLost = true),
        }),
      ),
    find: () => defer(() => (isLost ? find() : of(undefined))),
  };
}

/** The one table behind the code page. */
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
        return own(this.payment(data));
      case 'bulkPaymentDetail':
        return own(this.payments(data));
      default:
        return this.phone(data);
    }
  }
  sumsOf({ amount }: Transfer): Sum[] {
    return amount === undefined ? [] : [{ amount, currency: RUPEES }];
  }

  private phone({ phoneNumberValue: phone, phoneNumberOtpBody }: PhoneRequest): Transfer {
    const { ext = '', phone_number, country = '' } = phone;
    const page = 'Phone Number Verify OTP Page';
    const done = '';
    return {
      digits: 4,
      title: 'confirm-wallet-phone',
      yes: 'confirm',
      whom: '',
      unknown: translate('finding-out-phone'),
      reports: [TraderEventType.Payments_OTP_phone, page, TraderEventType.Payments_resend_OTP_phone, page],
      send: () => this.otp.userPhonenoOtpTrigger('login', phoneNumberOtpBody),
      confirm: input_otp => {
        const input = {
          extension: ext,
          otp_channel: 'Phone',
          action_type: 'login',
          delivered_to: ext + phone_number,
          input_otp,
          country,
        } as const;
        return this.pay.updateUserPhoneNo({ input }, storage.text('realmIdentifier'), storage.text('systemUserId')).pipe(map(() => done));
      },
      find: () =>
        this.pay.userPhoneNoStatus().pipe(
          map(({ organization }) => {
            const now = organization?.organization_transaction_phone_number;
            return now?.verification && now.phone_number === phone_number ? done : undefined;
          }),
        ),
      next: () => void this.nav.navigateForward(`/${routingURL.VanConsentVerifyPage}`, { replaceUrl: true, skipLocationChange: true }),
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
      unknown: translate('finding-out-payment', { name: receiver }),
      reports: [
        TraderEventType.Payments_OTP_single_pay,
        'Singlge Pay OTP Page',
        TraderEventType.Payments_resend_OTP_single_pay,
        'Single Pay OTP Page',
      ],
      send: () => this.otp.singlePayOTPTrigger(singlePayOtpBody),
      confirm: otp =>
        this.otp
          .singlePayTransferMoney({ input: { ...input, otp } })
          .pipe(map(({ data }) => data?.payment_made_response?.data?.id ?? input.paymentId)),
      find: () => this.paidOf([Number(input.paymentId)]).pipe(map(paid => (paid.length ? paid[0].id : undefined))),
      next: refId => void this.overlays.modal('PaymentSuccessPopupPage', { amount: input.amount, receiver, refId }),
    };
  }

  private payments({ bulkOtpTrigger, bulkPayBody, payees }: PaymentsRequest): Transfer {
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
      unknown: translate('finding-out-payments'),
      reports: [
        TraderEventType.Payments_OTP_bulk_pay,
        'Bulk Pay OTP Page',
        TraderEventType.Payments_resend_OTP_bulk_pay,
        'Bulk Pay OTP Page',
      ],
      send: () => this.otp.bulkPayOTPTrigger(bulkOtpTrigger),
      confirm: otp => this.pay.bulkPayTransferMoney({ input: { ...input, otp } }).pipe(map(() => '')),
      // They are paid together or not at all.
      find: () => this.paidOf(input.paymentIds).pipe(map(paid => (paid.length === count ? '' : undefined))),
      next: () => void this.overlays.modal('PaymentSuccessPopupPage', { amount, receiver }),
    };
  }

  private paidOf(Ids: number[]): Observable<CashTransaction[]> {
    return this.pay.getPaymentDetail({ Ids, orgId: storage.record('organization')?._id }).pipe(map(({ data }) => data.filter(isPaid)));
  }
}
