import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { environment } from '@env';
import { leaveForPartner } from '@app/core/detour';
import { storage } from '@app/core/storage';
import { Outside } from '@app/device/outside';
import { isPhone } from '@app/device/phone';
import { CodePhone } from '@app/services/code-phone';
import { routingURL } from '@app/services/routing-navigation.modal';

export type Signed = 'AGREEMENT' | 'MANDATE';
const DIGIO_SUB_DOMAIN_MAPPER: Record<Signed, string> = { MANDATE: '#/enach-mandate-direct', AGREEMENT: '#/gateway/login' };

/** What this phone has opened to sign, and whether the user came back from there with a signature. */
interface Opened {
  digioDocId: string;
  signedAt?: number;
}
const KEYS = { AGREEMENT: 'eSignDigioDocInfo', MANDATE: 'eNachDigioDocInfo' } as const;
const openedFor = (type: Signed): Partial<Opened> => JSON.parse(storage.text(KEYS[type]) || '{}') as Partial<Opened>;
const keep = (type: Signed, opened: Opened): void => storage.setText(KEYS[type], JSON.stringify(opened));

/** The word of the address counts only for what was opened here: anybody can write an address. */
export function takeSignature(type: Signed, digioDocId: string | null): boolean {
  if (!digioDocId || openedFor(type).digioDocId !== digioDocId) return false;
  keep(type, { digioDocId, signedAt: Date.now() });
  return true;
}
/** It was signed on this phone a moment ago, and the lender may not have heard of it yet. */
export const wasJustSigned = (type: Signed): boolean => Date.now() - (openedFor(type).signedAt ?? 0) < 60_000;

/** Where one paper is signed, and where that leads back to. */
function generateDigioURL(loanId: number | string, documentId: string, transactionId: string | undefined, type: Signed): string {
  const signer = storage.record('organization')?.organization_phone_number?.phone_number ?? '';
  const transaction = transactionId || Math.random().toString(36).slice(2);
  const back = isPhone() ? environment.digio_phone_return_url : environment.digio_redirection_url;
  const parts = [documentId, transaction, signer].map(encodeURIComponent).join('/');
  const returnTo = encodeURIComponent(`${back}?loanId=${loanId}&type=${type}`);
  return `${environment.DIGIO_BASE_URL}/${DIGIO_SUB_DOMAIN_MAPPER[type]}/${parts}?redirect_url=${returnTo}`;
}

/** Opens a partner's signing page. In a browser it takes the place of the app, which begins anew with the address that leads back. */
export class HostedSigning {
  private readonly outside = inject(Outside);
  private readonly nav = inject(NavController);
  private readonly phone = inject(CodePhone);

  async open(loanId: number | string, digioDocId: string, transactionId: string | undefined, type: Signed): Promise<void> {
    if (!(await this.phone.isKnown())) return;
    keep(type, { digioDocId });
    const address = generateDigioURL(loanId, digioDocId, transactionId, type);
    if (!isPhone()) return leaveForPartner(address);
    await this.outside.inApp(address, page => {
      const { searchParams } = new URL(page);
      if (!searchParams.has('digio_doc_id')) return;
      void this.outside.closeInApp();
      // In place of the papers, to which it leads back.
      const options = { queryParams: Object.fromEntries(searchParams), replaceUrl: true };
      void this.nav.navigateForward(`/${routingURL.DigioProcessingPage}`, options);
    });
  }
}
