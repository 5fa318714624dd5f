import { inject, Injectable } from '@angular/core';
import { map } from 'rxjs';
import { isAnother, STILL_UNHEARD } from '@app/core/colleagues';
import { momentText } from '@app/core/dates';
import { isSameAmount, sumText } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import type { Patience } from '@app/core/patience';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { CashTransaction } from '@app/records/wallet';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { historyQuery } from './history-query';
import { movementOf } from './movement/movement';

/** Money that is about to move, as its history will tell of it. */
export type Going = Pick<CashTransaction, 'amount'> &
  Partial<Pick<CashTransaction, 'transactionRefId' | 'createdOrgName' | 'docNumber'>> & {
    transactionRefType: 'PARTY' | 'PAYMENT' | 'TOP_UP';
  };

const OFF = ['FAILED', 'REJECTED'];

/** Whether as much has just moved the same way: to the same account or business, or into the wallet. */
export function isAlike(moved: CashTransaction, going: Going): boolean {
  const { transactionRefType, transactionType, transactionDate, currentStatus, currencyCode, docNumber } = moved;
  const isRecent = Date.now() - Date.parse(transactionDate ?? '') < STILL_UNHEARD;
  if (!isRecent || OFF.includes(currentStatus?.cashTransactionStatusType) || !isSameAmount(moved.amount, going.amount, currencyCode))
    return false;
  if (going.transactionRefType !== 'PAYMENT')
    return (
      transactionRefType === going.transactionRefType &&
      (going.transactionRefType === 'TOP_UP' || String(moved.transactionRefId) === String(going.transactionRefId))
    );
  // Two orders may cost the same.
  const isOfOther = !!docNumber && !!going.docNumber && docNumber !== going.docNumber;
  const isPayment = transactionType === 'DEBIT' && ['PAYMENT', 'Record_Cash'].includes(transactionRefType ?? '');
  return isPayment && !isOfOther && moved.createdOrgName === going.createdOrgName;
}

/** Nothing says that money needn't leave or enter a wallet a second time: only its users know, if they hear of the first. */
@Injectable({ providedIn: 'root' })
export class SentAlike {
  private readonly pay = inject(ZoltraPayService);
  private readonly overlays = inject(Overlays);

  /**
   * Asks whether money is meant besides as much that has just moved the same way, in another window or by a colleague. Answers what the
   * platform needs to know of it: since when its user has known what was there. Nothing when they would rather not.
   */
  async knownSince(waiting: Patience, going: readonly Going[], yes: string): Promise<number | undefined> {
    const since = Date.now();
    const alike = this.pay
      .getTransactionHistory(historyQuery())
      .pipe(map(({ data }) => [data.filter(moved => going.some(one => isAlike(moved, one)))]));
    const isMeant = await isAnother(
      this.overlays,
      waiting,
      alike,
      found => found.length > 0,
      found => ({
        title: translate('as-much-has-moved'),
        text: translate('as-much-has-moved-text'),
        facts: found.map(moved => ({ label: momentText(moved.transactionDate), value: this.tell(moved) })),
        yes,
        no: translate('cancel'),
      }),
    );
    return isMeant ? since : undefined;
  }
  private tell(moved: CashTransaction): string {
    const { systemUserId, name } = moved.userCreds ?? {};
    const by = systemUserId && systemUserId === storage.text('systemUserId') ? translate('step-you') : name;
    return [sumText({ amount: moved.amount, currency: moved.currencyCode ?? '' }), movementOf(moved).name, by].filter(Boolean).join(' · ');
  }
}
