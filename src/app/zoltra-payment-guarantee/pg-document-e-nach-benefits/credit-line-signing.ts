import { inject } from '@angular/core';
import { map, type Observable, of, retry } from 'rxjs';
import { environment } from '@env';
import { leaveForPartner } from '@app/core/detour';
import { storage } from '@app/core/storage';
import { Outside } from '@app/device/outside';
import { isNativeApp } from '@app/device/phone';
import type { CreditLine, Mandate } from '@app/records/credit';
import { PgService } from '@app/services/pg.service';
import { agreementIds, agreementOf, loanOf, mandateOf } from '../credit-line/signatures';

/** The document that is open on the partner's page, to match it when the user comes back. */
interface OpenDocument {
  digioDocId: string;
  loanId?: number;
  /** The ID of the mandate to register. */
  id?: number;
  lenderId?: number;
}
type SigningPage = Pick<OpenDocument, 'digioDocId'> & { transactionId?: string };

/** Retries a failed report once. Without the report, the page would ask again for a signature that was just given. */
const RETRY_ONCE = { count: 1, delay: 1000 };

const storedDocument = (key: 'eSignDigioDocInfo' | 'eNachDigioDocInfo'): OpenDocument | undefined => {
  const text = storage.text(key);
  return text ? (JSON.parse(text) as OpenDocument) : undefined;
};

/** Opens the partner's pages for signing the loan agreement and the direct debit mandate, and reports the result to the server. */
export class CreditLineSigning {
  private readonly pg = inject(PgService);
  private readonly outside = inject(Outside);

  /**
   * `onReturn` is called when the user comes back to the running app: with the URL that contains the result, or without one if they have
   * closed the partner's page.
   */
  constructor(private readonly onReturn: (address?: string) => void) {}

  // The pages to open; `undefined` where the server has none.

  agreement(line: CreditLine): Observable<SigningPage | undefined> {
    const loan = loanOf(line)!;
    const { document, transaction } = agreementIds(line);
    const pageOf = (digioDocId?: string, transactionId?: string) => {
      if (!digioDocId) return undefined;
      storage.setText('eSignDigioDocInfo', JSON.stringify({ digioDocId, loanId: loan.id } satisfies OpenDocument));
      return { digioDocId, transactionId };
    };
    if (!agreementOf(line).isExpired) return of(pageOf(document, transaction));

    // The link has expired, so this asks for a new one.
    const organization = storage.record('organization');
    const userId = storage.text('systemUserId');
    const template = loan.loanAdditionalInfos?.find(({ refType }) => refType === 'LOAN_AGREEMENT_TEMPLATE_DETAILS')?.refId;
    const signer = (identifier = '', name = '') => ({ identifier, name, sign_type: 'electronic' as const });
    const others = (loan.applicants ?? []).filter(applicant => String(applicant.userId) !== userId);
    const input = {
      userId,
      loanId: loan.id,
      partner: 'digio' as const,
      retrigger: true as const,
      signers: [
        signer(organization?.organization_phone_number?.phone_number, organization?.organization_name),
        ...others.map(({ phoneNumber, name }) => signer(phoneNumber, name)),
      ],
      templateValues: JSON.parse(template ?? '{}') as object,
    };
    return this.pg
      .triggerESignDigio({ input })
      .pipe(map(({ data: { data } }) => pageOf(data?.LOAN_AGREEMENT_DOCUMENT_ID, data?.LOAN_AGREEMENT_TRANSACTION_ID)));
  }

  mandate(line: CreditLine): Observable<SigningPage | undefined> {
    const { mandate, isExpired } = mandateOf(line);
    if (!mandate) return of(undefined);
    const pageOf = ({ mandateId, transactionId, id, lenderId }: Pick<Mandate, 'id' | 'mandateId' | 'transactionId' | 'lenderId'>) => {
      if (!mandateId) return undefined;
      storage.setText('eNachDigioDocInfo', JSON.stringify({ digioDocId: mandateId, id, lenderId } satisfies OpenDocument));
      return { digioDocId: mandateId, transactionId };
    };
    if (!isExpired) return of(pageOf(mandate));
    if (!mandate.mandateDetails) return of(undefined);
    const mandateInfo = JSON.parse(mandate.mandateDetails) as object;
    const input = { lenderId: mandate.lenderId, partner: 'digio' as const, loanId: mandate.loanId, mandateInfo, retrigger: true as const };
    return this.pg.tryRetriggerEnach({ input }).pipe(map(pageOf));
  }

  /** In a browser, the partner's page replaces the app, which starts again when that page returns to it. */
  async open({ digioDocId, transactionId }: SigningPage): Promise<void> {
    const contact = storage.record('organization')?.organization_phone_number?.phone_number ?? '';
    const back = isNativeApp() ? environment.digio_phone_return_url : location.origin + location.pathname;
    const transaction = transactionId || Math.random().toString(36).slice(2);
    const page = [environment.digioBaseUrl, ...[digioDocId, transaction, contact].map(encodeURIComponent)].join('/');
    const address = `${page}?redirect_url=${encodeURIComponent(back)}&logo=${encodeURIComponent(environment.app_logo_url)}`;
    if (!isNativeApp()) return this.leaveFor(address);
    let isBack = false;
    await this.outside.openInApp(address, current => {
      if (!current.includes('digio_doc_id')) return;
      isBack = true;
      this.onReturn(current);
      setTimeout(() => void this.outside.closeInApp(), 10);
    });
    // The user has closed the page, so it is unknown whether they signed.
    if (!isBack) this.onReturn();
  }
  /** Resolves when the page can be used again: after the browser's Back button, or if the partner's page doesn't open. */
  private async leaveFor(address: string): Promise<void> {
    const isBack = new Promise<boolean>(done => {
      addEventListener('pageshow', () => done(true), { once: true });
      setTimeout(() => done(false), 10_000);
    });
    leaveForPartner(address);
    if (await isBack) this.onReturn();
  }

  /** Reports the result in the URL to the server, then forgets the open documents. */
  report(address?: string): Observable<unknown> {
    const params = address ? new URL(address, location.origin).searchParams : undefined;
    const document = params?.get('digio_doc_id');
    const status = params?.get('status') ?? '';
    const agreement = storedDocument('eSignDigioDocInfo');
    const mandate = storedDocument('eNachDigioDocInfo');
    if (document && agreement?.digioDocId === document) {
      const input = {
        loanId: agreement.loanId!,
        refType: 'LOAN_AGREEMENT_REDIRECTION_STATUS',
        refId: status,
        providerName: 'vemo' as const,
      };
      return this.pg.updateLoanAdditionalInfo({ input }).pipe(
        retry(RETRY_ONCE),
        map(() => storage.remove('eSignDigioDocInfo', 'eNachDigioDocInfo')),
      );
    }
    if (document && mandate?.digioDocId === document) {
      const body = { id: mandate.id!, mandateRedirectionStatus: status };
      const input = { lenderId: mandate.lenderId!, partner: 'digio' as const, body };
      return this.pg.tryUpdateEnachRedirectionStatus({ input }).pipe(
        retry(RETRY_ONCE),
        map(() => storage.remove('eNachDigioDocInfo')),
      );
    }
    if (!document) storage.remove('eSignDigioDocInfo', 'eNachDigioDocInfo');
    return of(undefined);
  }
}
