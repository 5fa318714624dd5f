import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { WalletKyc } from '@app/records/wallet';
import type { Profile } from '@app/records/people';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { WalletEvents } from './wallet-events';

/** The state of the bank's identity check: passed, in progress, or not started. */
export type KycStatus = 'ALLOWED' | 'PENDING' | 'NULL';

export function kycStatusOf(kyc: readonly WalletKyc[] | null | undefined): KycStatus {
  const statuses = (kyc ?? []).flatMap(entry => entry.actionSummary ?? []).map(action => action.status);
  if (statuses.includes('ALLOWED')) return 'ALLOWED';
  return statuses.includes('PENDING') ? 'PENDING' : 'NULL';
}

/** The texts that ask the user to start the identity check. */
export const kycPrompt = () =>
  storage.record('user_cred')?.user_kyc_status === 'Rejected'
    ? { title: 'kyc-was-refused', content: 'kyc-was-refused-text', button: 'send-kyc-again' }
    : { title: 'kyc-verification-is-required', content: 'kyc-required-text', button: 'start' };

/** Starts the identity check that the bank requires before money can leave the wallet. */
@Injectable({ providedIn: 'root' })
export class KycStart {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly events = inject(WalletEvents);

  /** Resolves to `true` if the user has submitted the documents. A business without a legal type selects it first. */
  async begin(): Promise<boolean> {
    this.events.report(TraderEventType.Payments_KYC_banner, 'Payments Homepage');
    let isSubmitted = false;
    await this.util.once('wallet KYC', async () => {
      const { data } = await firstValueFrom(this.web.getProfileDetail(storage.record('sn-org-profile')?._id ?? ''));
      isSubmitted = await this.open(data);
    });
    return isSubmitted;
  }
  /** Opens the form for the documents. If the legal type is missing, or with `asksLegalType`, the user first selects it. */
  async open({ legalTypeId: legalType, kycStatus }: Profile, asksLegalType = false): Promise<boolean> {
    const businessTypeId = legalType?._id;
    const inputs = { task_key: legalType?.legal_type_key, businessTypeId, fromPage: 'zoltraPayments' };
    // The legal type can't be changed once the documents are submitted.
    const isAsked = !businessTypeId || (asksLegalType && !['Pending', 'Approved'].includes(kycStatus ?? ''));
    const result = await (isAsked
      ? this.overlays.modal<{ isKycSubmitted?: boolean }>('BusinessTypeModalPage', { businessTypeId })
      : this.overlays.modal<{ isKycSubmitted?: boolean }>('PaymentGuaranteeFormPage', inputs));
    return !!result?.isKycSubmitted;
  }
}
