import { inject } from '@angular/core';
import { delay, map, type Observable, of, retry } from 'rxjs';
import { environment } from '@env';
import { leaveForPartner } from '@app/core/detour';
import { storage } from '@app/core/storage';
import { uuid } from '@app/core/uuid';
import { Outside } from '@app/device/outside';
import { isPhone } from '@app/device/phone';
import type { CreditLine } from '@app/records/credit';
import { CodePhone } from '@app/services/code-phone';
import { PgService } from '@app/services/pg.service';
import { agreementIds, agreementOf, loanOf, mandateOf } from '../credit-line/signatures';

/** Which of the partner's pages is open, so that coming back from it can be matched. */
interface Open {
  digioDocId: string;
  loanId?: number;
  /** The mandate that is to be registered there. */
  id?: number;
  lenderId?: number;
}
type Page = Pick<Open, 'digioDocId'> & { transactionId?: string };

/** After so many milliseconds the report of the tap is gone, which the partner's page would cut off. */
const REPORTED = 500;

/** Without the report the page would ask for a signature that was just given. */
const ONCE_MORE = { count: 1, delay: 1000 };

const read = (key: 'eSignDigioDocInfo' | 'eNachDigioDocInfo'): Open | undefined => {
  const text = storage.text(key);
  return text ? (JSON.parse(text) as Open) : undefined;
};

/** Has the loan agreement and the direct debit signed on a partner's pages, and tells the platform how the user came back. */
export class Signing {
  private readonly pg = inject(PgService);
  private readonly outside = inject(Outside);
  private readonly phone = inject(CodePhone);

  /**
   * `returned` hears when the user comes back to the app as it stood, with the address that says how they fared, unless they
   * have just closed the partner's page.
   */
  constructor(private readonly returned: (address?: string) => void) {}

  // The way there. Nothing where the platform has no page to open.

  agreement(line: CreditLine): Observable<Page | undefined> {
    const loan = loanOf(line)!;
    const { document, transaction } = agreementIds(line);
    const open = (digioDocId?: string, transactionId?: string) => {
      if (!digioDocId) return undefined;
      storage.setText('eSignDigioDocInfo', JSON.stringify({ digioDocId, loanId: loan.id } satisfies Open));
      return { digioDocId, transactionId };
    };
    if (!agreementOf(line).isExpired) return of(open(document, transaction));

    const organization = storage.record('organization');
    const own = storage.text('systemUserId');
    const template = loan.loanAdditionalInfos?.find(({ refType }) => refType === 'LOAN_AGREEMENT_TEMPLATE_DETAILS')?.refId;
    const signer = (identifier = '', name = '') => ({ identifier, name, sign_type: 'electronic' as const });
    const others = (loan.applicants ?? []).filter(({ userId }) => String(userId) !== own);
    const input = {
      userId: own,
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
      .pipe(map(({ data: { data } }) => open(data?.LOAN_AGREEMENT_DOCUMENT_ID, data?.LOAN_AGREEMENT_TRANSACTION_ID)));
  }

  mandate(line: CreditLine): Observable<Page | undefined> {
    const { mandate, isExpired } = mandateOf(line);
    if (!mandate) return of(undefined);
    const open = ({ mandateId, transactionId, id, lenderId }: Pick<typeof mandate, 'id' | 'mandateId' | 'transactionId' | 'lenderId'>) => {
      if (!mandateId) return undefined;
      storage.setText('eNachDigioDocInfo', JSON.stringify({ digioDocId: mandateId, id, lenderId } satisfies Open));
      return { digioDocId: mandateId, transactionId };
    };
    if (!isExpired) return of(open(mandate)).pipe(delay(REPORTED));
    if (!mandate.mandateDetails) return of(undefined);
    const mandateInfo = JSON.parse(mandate.mandateDetails) as object;
    const input = { lenderId: mandate.lenderId, partner: 'digio' as const, loanId: mandate.loanId, mandateInfo, retrigger: true as const };
    return this.pg.tryRetriggerEnach({ input }).pipe(map(open));
  }

  /** In a browser the partner's page takes the place of the app, which begins anew with the address that leads back. */
  async open({ digioDocId, transactionId = uuid() }: Page): Promise<void> {
    if (!(await this.phone.isKnown())) return;
    const contact = storage.record('organization')?.organization_phone_number?.phone_number ?? '';
    const back = isPhone() ? environment.digio_phone_return_url : location.origin + location.pathname;
    const at = [environment.digioBaseUrl, ...[digioDocId, transactionId, contact].map(encodeURIComponent)].join('/');
    const address = `${at}?redirect_url=${encodeURIComponent(back)}&logo=${encodeURIComponent(environment.app_logo_url)}`;
    if (!isPhone()) return this.leaveFor(address);
    let isBack = false;
    await this.outside.inApp(address, page => {
      if (!page.includes('digio_doc_id')) return;
      isBack = true;
      this.returned(page);
      setTimeout(() => void this.outside.closeInApp(), 10);
    });
    // Closed by hand, which says nothing about what was signed there.
    if (!isBack) this.returned();
  }
  /** Ends when the page can be tapped again: the user came back with the browser's own button, or the partner doesn't answer. */
  private async leaveFor(address: string): Promise<void> {
    const isBack = new Promise<boolean>(done => {
      addEventListener('pageshow', () => done(true), { once: true });
      setTimeout(() => done(false), 10_000);
    });
    leaveForPartner(address);
    if (await isBack) this.returned();
  }

  /** Tells the platform how the user came back; what was outstanding is then forgotten. */
  report(address?: string): Observable<unknown> {
    const asked = address ? new URL(address, location.origin).searchParams : undefined;
    const [document, status] = [asked?.get('digio_doc_id'), asked?.get('status') ?? ''];
    const [agreement, mandate] = [read('eSignDigioDocInfo'), read('eNachDigioDocInfo')];
    if (document && agreement?.digioDocId === document) {
      const input = {
        loanId: agreement.loanId!,
        refType: 'LOAN_AGREEMENT_REDIRECTION_STATUS',
        refId: status,
        providerName: 'vemo' as const,
      };
      return this.pg.updateLoanAdditionalInfo({ input }).pipe(
        retry(ONCE_MORE),
        map(() => storage.remove('eSignDigioDocInfo', 'eNachDigioDocInfo')),
      );
    }
    if (document && mandate?.digioDocId === document) {
      const body = { id: mandate.id!, mandateRedirectionStatus: status };
      const input = { lenderId: mandate.lenderId!, partner: 'digio' as const, body };
      return this.pg.tryUpdateEnachRedirectionStatus({ input }).pipe(
        retry(ONCE_MORE),
        map(() => storage.remove('eNachDigioDocInfo')),
      );
    }
    if (!document) storage.remove('eSignDigioDocInfo', 'eNachDigioDocInfo');
    return of(undefined);
  }
}
