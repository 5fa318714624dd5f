import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { environment } from '@env';
import { leaveForPartner } from '@app/core/detour';
import { storage } from '@app/core/storage';
import { Outside } from '@app/device/outside';
import { isNativeApp } from '@app/device/phone';
import { routingURL } from '@app/services/routing-navigation.modal';

export type SignatureType = 'AGREEMENT' | 'MANDATE';
const DIGIO_SUB_DOMAIN_MAPPER: Record<SignatureType, string> = { MANDATE: '#/enach-mandate-direct', AGREEMENT: '#/gateway/login' };

/** A document that was opened for signing on this phone, and when the user came back with a signature. */
interface OpenedDocument {
  digioDocId: string;
  signedAt?: number;
}
const KEYS = { AGREEMENT: 'loanAgreementOpened', MANDATE: 'loanMandateOpened' } as const;
const openedFor = (type: SignatureType): Partial<OpenedDocument> => JSON.parse(storage.text(KEYS[type]) || '{}') as Partial<OpenedDocument>;
const storeOpened = (type: SignatureType, opened: OpenedDocument): void => storage.setText(KEYS[type], JSON.stringify(opened));

/** Stores a signature reported in the URL. It counts only for a document that was opened here, because anyone can forge a URL. */
export function acceptSignature(type: SignatureType, digioDocId: string | null): boolean {
  if (!digioDocId || openedFor(type).digioDocId !== digioDocId) return false;
  storeOpened(type, { digioDocId, signedAt: Date.now() });
  return true;
}
/** Whether the document was signed on this phone within the last minute, so that the lender may not know it yet. */
export const wasJustSigned = (type: SignatureType): boolean => Date.now() - (openedFor(type).signedAt ?? 0) < 60_000;

/** The URL for signing one document, including the URL to return to. */
function generateDigioURL(loanId: number | string, documentId: string, transactionId: string | undefined, type: SignatureType): string {
  const signer = storage.record('organization')?.organization_phone_number?.phone_number ?? '';
  const transaction = transactionId || Math.random().toString(36).slice(2);
  const back = isNativeApp() ? environment.digio_phone_return_url : environment.digio_redirection_url;
  const parts = [documentId, transaction, signer].map(encodeURIComponent).join('/');
  const returnTo = encodeURIComponent(`${back}?loanId=${loanId}&type=${type}`);
  return `${environment.DIGIO_BASE_URL}/${DIGIO_SUB_DOMAIN_MAPPER[type]}/${parts}?redirect_url=${returnTo}`;
}

/** Opens a partner's signing page. In a browser, it replaces the app, which starts again when the partner's page returns to it. */
export class LoanDocumentSigning {
  private readonly outside = inject(Outside);
  private readonly nav = inject(NavController);

  async open(loanId: number | string, digioDocId: string, transactionId: string | undefined, type: SignatureType): Promise<void> {
    storeOpened(type, { digioDocId });
    const address = generateDigioURL(loanId, digioDocId, transactionId, type);
    if (!isNativeApp()) return leaveForPartner(address);
    await this.outside.openInApp(address, page => {
      const { searchParams } = new URL(page);
      if (!searchParams.has('digio_doc_id')) return;
      void this.outside.closeInApp();
      // Replaces the list of documents, which the next page opens again.
      const options = { queryParams: Object.fromEntries(searchParams), replaceUrl: true };
      void this.nav.navigateForward(`/${routingURL.DigioProcessingPage}`, options);
    });
  }
}
