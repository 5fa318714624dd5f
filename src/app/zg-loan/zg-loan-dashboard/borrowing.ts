import { inject } from '@angular/core';
import { catchError, forkJoin, map, type Observable, of, shareReplay, switchMap, throwError } from 'rxjs';
import { INDIA, MALAYSIA } from '@app/core/ids';
import { toCoins } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { orElse } from '@app/core/patience';
import { isRefused } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import type { FinancialProductEntry, LenderApplication, LoanProduct } from '@app/records/credit';
import type { CreditProgram } from '@app/records/hosted';
import { LoansService } from '@app/services/loans.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { unsignedOf } from '@app/zoltra-payment-guarantee/credit-line/signatures';
import { type NextLoan, nextLoan, totalOf } from '../loans/loan-cost';
import { keepProgramme, mainProgramme } from '../loans/programmes';

/** What a business may borrow, and from whom. */
export interface Borrowing {
  currency: string;
  /** How the application for credit stands. */
  status?: string;
  /** The business may apply for credit at all. */
  isOffered: boolean;
  /** How far the credit line goes. Missing when that can't be read: it is never taken for nothing. */
  limit?: { free: number; used: number; all: number };
  /** The share for trade loans, in India. */
  indianAvailableLimit: number;
  next?: NextLoan;
  products: LoanProduct[];
  lenders: LenderApplication[];
  /** What each programme of a Malaysian business lends. */
  programmes: { name: string; amount: number }[];
  /** The loan behind the credit line, once its agreement is signed. */
  loanParentId?: number;
  /** How many papers have to be signed before the credit line can be used. */
  toSign?: number;
  program?: CreditProgram;
  /** Something of it did not load, and could be asked for again. */
  isPartial: boolean;
}

/** Who has no credit line may be refused. But a limit that didn't load must not read as none. */
const unlessRefused = <T>(request: Observable<T>): Observable<T | undefined> =>
  request.pipe(catchError((failure: unknown) => (isRefused(failure) ? of(undefined) : throwError(() => failure))));

function limitOf(free: unknown, all: unknown): Borrowing['limit'] {
  const [known, whole] = [numberOf(free), numberOf(all)];
  return known === undefined || whole === undefined ? undefined : { free: known, used: toCoins(whole - known), all: whole };
}

const LOST = Symbol('no answer');

/** Reads what a business may borrow. Limits are counted in one way in Malaysia, and in another everywhere else. */
export class BorrowingReader {
  private readonly loans = inject(LoansService);
  private readonly web = inject(WebService);
  private readonly voriz = inject(VorizApiService);

  private readonly country_id = storage.record('organization')?.organization_country?._id ?? '';
  // These stay the same while the page is there.
  private readonly isRangeShown = this.loans.getLoanRangeBarHide('loan-range-bar').pipe(
    map(({ configValue }) => !!configValue[0]?.fieldValue[0]?.flag),
    shareReplay(1),
  );
  private readonly program = this.voriz
    .getPaymentGuaranteePrograms<CreditProgram>({ type: 'Zoltra_Global_One', country_id: this.country_id })
    .pipe(shareReplay(1));
  private readonly families = this.loans.getLoanProductList().pipe(shareReplay(1));
  private isPartial = false;

  /** The rest shows without it. Who has no such thing may be refused, and misses nothing. */
  private quietly<T>(request: Observable<T>): Observable<T | undefined> {
    return orElse(unlessRefused(request), LOST).pipe(
      map(answer => {
        if (answer !== LOST) return answer;
        this.isPartial = true;
        return undefined;
      }),
    );
  }

  get isMalaysia(): boolean {
    return storage.record('sn-org-profile')?.organization_id?.organization_country?._id === MALAYSIA;
  }

  read(): Observable<Borrowing> {
    const line = this.loans.getAvailableLimitDetail().pipe(map(({ data }) => data));
    this.isPartial = false;
    // Asked for at once, but only a business without credit waits for it.
    this.program.subscribe({ error: () => undefined });
    return forkJoin({
      isRangeShown: this.isMalaysia ? of(false) : this.quietly(this.isRangeShown),
      line: this.isMalaysia ? this.quietly(line) : unlessRefused(line),
    }).pipe(
      switchMap(({ isRangeShown, line }) => {
        storage.setText('loanParentId', line?.loanParentId);
        const known = { loanParentId: line?.loanParentId ?? undefined };
        if (this.isMalaysia) return this.inMalaysia().pipe(map(limits => ({ ...limits, ...known })));
        const limit = limitOf(line?.allowedLimit, line?.approvedLimit);
        return this.elsewhere(!!isRangeShown).pipe(map(limits => ({ ...limits, ...known, limit })));
      }),
      switchMap(borrowing =>
        borrowing.status === 'APPROVED'
          ? of(borrowing)
          : this.quietly(this.program).pipe(map(program => ({ ...borrowing, program: program?.value }))),
      ),
      map(borrowing => ({ ...borrowing, isPartial: this.isPartial })),
    );
  }

  private inMalaysia(): Observable<Borrowing> {
    return forkJoin({ money: this.loans.getMalaysiaLimit(), lenders: this.quietly(this.loans.getLendersList()) }).pipe(
      map(({ money, lenders }) => {
        const [entry] = money.data;
        const limits = entry?.limit ?? [];
        const currency = this.currencyOf(entry);
        const sumOf = (amounts: unknown[]) =>
          amounts.length && amounts.every(amount => numberOf(amount) !== undefined) ? totalOf(amounts.map(numberOf), currency) : undefined;
        return {
          ...this.nothing(entry),
          limit: limitOf(sumOf(limits.map(limit => limit.amount)), sumOf(limits.map(limit => limit.overAllAmount))),
          programmes: limits.map(({ loanProductId, amount }) => ({ name: loanProductId?.name ?? '', amount })),
          lenders: lenders?.data ?? [],
        };
      }),
    );
  }

  private elsewhere(isRangeShown: boolean): Observable<Borrowing> {
    return forkJoin({
      money: this.web.getFinancialMetaDataRes(),
      count: isRangeShown ? this.quietly(this.loans.getLoanStatusAndCount()) : of(undefined),
      families: isRangeShown ? this.quietly(this.families) : of(undefined),
    }).pipe(
      map(({ money, count, families: all }) => {
        const families = all ?? [];
        const [entry] = money.data;
        const { limit = 0, percentage = 0 } = entry?.transcationDetail ?? {};
        const isIndia = this.country_id === INDIA;
        if (families.length) keepProgramme(families);
        return {
          ...this.nothing(entry),
          toSign: unsignedOf(entry?.transcationDetail?.pgData).length,
          indianAvailableLimit: isIndia ? ((numberOf(limit) ?? 0) * (numberOf(percentage) ?? 0)) / 100 : 0,
          next: count && nextLoan(entry, count.loanCount),
          products: mainProgramme(families)?.products ?? [],
        };
      }),
    );
  }

  private currencyOf(entry: FinancialProductEntry | undefined): string {
    return entry?.currency_code ?? storage.record('defaultCurrency')?.currency_code ?? '';
  }
  private nothing(entry: FinancialProductEntry | undefined): Borrowing {
    const none = { indianAvailableLimit: 0, products: [], lenders: [], programmes: [], isPartial: false };
    return { ...none, currency: this.currencyOf(entry), status: entry?.transactionStatus?.toUpperCase(), isOffered: !!entry?.show };
  }
}
