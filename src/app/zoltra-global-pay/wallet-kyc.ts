import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { WalletKyc } from '@app/records/wallet';
import type { Profile } from '@app/records/people';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';

/** How the bank's check of the identity stands: done, under way, or not begun. */
export type KycStatus = 'ALLOWED' | 'PENDING' | 'NULL';

export function kycStatusOf(kyc: readonly WalletKyc[] | null | undefined): KycStatus {
  const found = (kyc ?? []).flatMap(entry => entry.actionSummary ?? []).map(action => action.status);
  return (['ALLOWED', 'PENDING'] as const).find(status => found.includes(status)) ?? 'NULL';
}

/** What calls for that check while nothing of it is under way. */
export const kycCall = () =>
  storage.record('user_cred')?.user_kyc_status === 'Rejected'
    ? { title: 'kyc-was-refused', content: 'kyc-was-refused-text', button: 'send-kyc-again' }
    : { title: 'kyc-verification-is-required', content: 'kyc-required-text', button: 'start' };

/** Starts the check of the identity, which the bank wants before money moves. */
@Injectable({ providedIn: 'root' })
export class KycStart {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);

  /** Ends when the user is back; true once the documents are handed in. A business of no kind yet says first what it is. */
  async begin(): Promise<boolean> {
    let isSubmitted = false;
    await this.util.once('wallet KYC', async () => {
      const { data } = await firstValueFrom(this.web.getProfileDetail(storage.record('sn-org-profile')?._id ?? ''));
      isSubmitted = await this.open(data);
    });
    return isSubmitted;
  }
  async open({ legalTypeId: legalType, kycStatus }: Profile, asksFirst = !legalType?._id): Promise<boolean> {
    const businessTypeId = legalType?._id;
    const inputs = { task_key: legalType?.legal_type_key, businessTypeId, fromPage: 'zoltraPayments' };
    // Once the papers are handed in nobody chooses the kind of business any more.
    const isAsked = asksFirst && !['Pending', 'Approved'].includes(kycStatus ?? '');
    const result = await (isAsked
      ? this.overlays.modal<{ isKycSubmitted?: boolean }>('BusinessTypeModalPage', { businessTypeId })
      : this.overlays.modal<{ isKycSubmitted?: boolean }>('PaymentGuaranteeFormPage', inputs));
    return !!result?.isKycSubmitted;
  }
}
