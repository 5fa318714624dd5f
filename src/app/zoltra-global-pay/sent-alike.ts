import { inject, Injectable } from '@angular/core';
import { catchError, forkJoin, map, type Observable, of, throwError } from 'rxjs';
import { environment } from '@env';
import { isAnother, mayBeUnheard, NEWEST, STILL_MEANT, STILL_UNNAMED } from '@app/core/colleagues';
import { momentText } from '@app/core/dates';
import { isSameAmount, sumText } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import type { Patience } from '@app/core/patience';
import { isDropped } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { MadePayment } from '@app/records/orders';
import type { CashTransaction } from '@app/records/wallet';
import { PaymentService } from '@app/services/payment.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { paymentStanding } from '../vemo/payments/payment-status';
import { historyQuery } from './history-query';
import { movementOf } from './movement/movement';
import { RUPEES } from './wallet-state';

/** Money that is about to move, as its history will tell of it. */
export type Going = Pick<CashTransaction, 'amount'> &
  Partial<Pick<CashTransaction, 'transactionRefId' | 'createdOrgName' | 'orderId' | 'remarks'>> & {
    transactionRefType: 'PARTY' | 'PAYMENT' | 'TOP_UP';
    /** It is what was left of its order after all that was paid for that. */
    isRest?: true;
  };

const OFF = ['FAILED', 'REJECTED'];

/** A bill with a number is paid once: whoever has sent it again weeks later may only have missed the money. */
const isSameBill = ({ remarks = '' }: CashTransaction, going: Going): boolean => /\d{3}/.test(remarks) && remarks === going.remarks;

/** Whether as much has just moved the same way: to the same account or business, or into the wallet. */
export function isAlike(moved: CashTransaction, going: Going): boolean {
  const { transactionRefType, transactionType, transactionDate, currentStatus, currencyCode, orderId } = moved;
  // Only one of the two says for which order it is.
  const within = !!orderId === !!going.orderId ? undefined : STILL_UNNAMED;
  if (
    !(mayBeUnheard(transactionDate, within) || isSameBill(moved, going)) ||
    OFF.includes(currentStatus?.cashTransactionStatusType) ||
    !isSameAmount(moved.amount, going.amount, currencyCode)
  )
    return false;
  if (going.transactionRefType !== 'PAYMENT')
    return (
      transactionRefType === going.transactionRefType &&
      (going.transactionRefType === 'TOP_UP' || String(moved.transactionRefId) === String(going.transactionRefId))
    );
  // Two orders may cost the same.
  const isOfOther = !!orderId && !!going.orderId && (!!going.isRest || orderId !== going.orderId);
  const isPayment = transactionType === 'DEBIT' && ['PAYMENT', 'Record_Cash'].includes(transactionRefType ?? '');
  // What was paid in advance names nobody, and may have been for this.
  const payees = [going.createdOrgName, environment.default_payee_organization_name];
  return isPayment && !isOfOther && payees.includes(moved.createdOrgName);
}

/** What was paid for an order at the gateway or elsewhere stands in no wallet, and may be the very thing that a request asks for. */
const purchase = ({ id, amount, currencyCode, orderId, paymentStatus, paymentDate, paidToOrgName = '' }: MadePayment): CashTransaction => ({
  ...{ id: Number(id), cashTransactionId: Number(id), amount, currencyCode, orderId, transactionDate: paymentDate },
  ...{ createdOrgName: paidToOrgName, transactionType: 'DEBIT', transactionRefType: 'PAYMENT' },
  currentStatus: { cashTransactionStatusType: paymentStanding(paymentStatus).tone === 'bad' ? 'FAILED' : 'COMPLETED' },
});

/** What its reader may not know of. Of all that was there when they moved as much themselves last they were told then. */
export function unheard(alike: readonly CashTransaction[], reader = storage.text('systemUserId')): CashTransaction[] {
  const at = ({ transactionDate }: CashTransaction) => Date.parse(transactionDate ?? '');
  const own = alike.filter(({ userCreds }) => !!reader && userCreds?.systemUserId === reader).map(at);
  const last = Math.max(0, ...own);
  return alike.filter(moved => at(moved) > last || (at(moved) === last && mayBeUnheard(moved.transactionDate, STILL_MEANT)));
}

/** What was moved before and may be the same, as far as its reader may not know of it. */
export function alikeOf(all: readonly CashTransaction[], going: Going): CashTransaction[] {
  const bills = all.filter(moved => isSameBill(moved, going) && isAlike(moved, going));
  // What has gone out under the same words again and again is no bill: "Rent, shop 204".
  const one = bills.length > 1 ? { ...going, remarks: undefined } : going;
  const found = all.filter(moved => isAlike(moved, one));
  return [...found.filter(moved => isSameBill(moved, one)), ...unheard(found)];
}

/** Nothing says that money needn't leave or enter a wallet a second time: only its users know, if they hear of the first. */
@Injectable({ providedIn: 'root' })
export class SentAlike {
  private readonly pay = inject(ZoltraPayService);
  private readonly purchases = inject(PaymentService);
  private readonly overlays = inject(Overlays);

  /**
   * Asks whether money is meant besides as much that has just moved the same way, in another window or by a colleague. Answers what the
   * platform needs to know of it: since when its user has known what was there. Nothing when they would rather not.
   */
  async knownSince(waiting: Patience, going: readonly Going[], yes: string): Promise<number | undefined> {
    const since = Date.now();
    const alike = this.moved(going).pipe(
      map(all => [...new Set(going.flatMap(one => alikeOf(all, one)))]),
      // They are the same, however they stand by now.
      map(found => [{ _id: found.map(({ id }) => id).join(), found }]),
    );
    const isMeant = await isAnother(
      this.overlays,
      waiting,
      alike,
      ({ found }) => found.length > 0,
      ({ found }) => ({
        title: translate('as-much-has-moved'),
        text: translate('as-much-has-moved-text'),
        facts: found.map(moved => ({ label: momentText(moved.transactionDate), value: this.tell(moved) })),
        yes,
        no: translate('cancel'),
      }),
    );
    return isMeant ? since : undefined;
  }
  private moved(going: readonly Going[]): Observable<CashTransaction[]> {
    const history = this.pay.getTransactionHistory(historyQuery()).pipe(map(({ data }) => data));
    if (going.every(({ transactionRefType }) => transactionRefType !== 'PAYMENT')) return history;
    const purchases = this.purchases.getPaymentReceivedList(NEWEST).pipe(
      map(({ data }) => data.map(purchase)),
      catchError((failure: unknown) => (isDropped(failure) ? throwError(() => failure) : of([]))),
    );
    return forkJoin([history, purchases]).pipe(
      map(([moved, paid]) => [
        ...moved,
        ...paid.filter(({ id, currencyCode }) => currencyCode === RUPEES && !moved.some(known => known.id === id)),
      ]),
    );
  }
  private tell(moved: CashTransaction): string {
    const { systemUserId, name } = moved.userCreds ?? {};
    const by = systemUserId && systemUserId === storage.text('systemUserId') ? translate('step-you') : name;
    return [sumText({ amount: moved.amount, currency: moved.currencyCode ?? '' }), movementOf(moved).name, by].filter(Boolean).join(' · ');
  }
}
