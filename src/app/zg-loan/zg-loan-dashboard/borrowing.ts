import { inject } from '@angular/core';
import { catchError, forkJoin, map, type Observable, of, shareReplay, switchMap, throwError } from 'rxjs';
import { INDIA, MALAYSIA } from '@app/core/ids';
import { roundAmount } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { orElse } from '@app/core/pending-request';
import { isRefused } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import type { FinancialProductEntry, LenderApplication, LoanProduct } from '@app/records/credit';
import type { CreditProgram } from '@app/records/hosted';
import { LoansService } from '@app/services/loans.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { unsignedOf } from '@app/zoltra-payment-guarantee/credit-line/signatures';
import { type NextLoan, nextLoan, totalOf } from '../loans/loan-cost';
import { storeProgrammeId, mainProgramme } from '../loans/programmes';

/** What a business can borrow, and from which lenders. */
export interface Borrowing {
  currency: string;
  /** The status of the credit application. */
  status?: string;
  /** Whether the business can apply for credit at all. */
  isOffered: boolean;
  /** The credit line. Missing when it is unknown, which is not the same as 0. */
  limit?: { free: number; used: number; all: number };
  /** The share of the limit for trade loans, in India only. */
  indianAvailableLimit: number;
  next?: NextLoan;
  products: LoanProduct[];
  lenders: LenderApplication[];
  /** The limit of each programme, for Malaysian businesses only. */
  programmes: { name: string; amount: number }[];
  /** The ID of the loan behind the credit line, once its agreement is signed. */
  loanParentId?: number;
  /** The number of documents to sign before the credit line can be used. */
  toSign?: number;
  program?: CreditProgram;
  /** Some parts failed to load, so a retry makes sense. */
  isPartial: boolean;
}

/** A refusal means that the business has no credit line. Other failures must not look like that. */
const unlessRefused = <T>(request: Observable<T>): Observable<T | undefined> =>
  request.pipe(catchError((failure: unknown) => (isRefused(failure) ? of(undefined) : throwError(() => failure))));

function limitOf(freeAmount: unknown, wholeAmount: unknown): Borrowing['limit'] {
  const free = numberOf(freeAmount);
  const all = numberOf(wholeAmount);
  if (free === undefined || all === undefined) return undefined;
  return { free, used: roundAmount(all - free), all };
}

const FAILED = Symbol('no answer');

/** Loads what a business can borrow. Malaysia has its own calculation of limits. */
export class BorrowingReader {
  private readonly loans = inject(LoansService);
  private readonly web = inject(WebService);
  private readonly voriz = inject(VorizApiService);

  private readonly country_id = storage.record('organization')?.organization_country?._id ?? '';
  // These don't change while the page is open, so they load once. `isRangeShown`: whether the page shows loan types and the next loan.
  private readonly isRangeShown = this.loans.getLoanRangeBarHide('loan-range-bar').pipe(
    map(({ configValue }) => !!configValue[0]?.fieldValue[0]?.flag),
    shareReplay(1),
  );
  private readonly program = this.voriz
    .getPaymentGuaranteePrograms<CreditProgram>({ type: 'Zoltra_Global_One', country_id: this.country_id })
    .pipe(shareReplay(1));
  private readonly families = this.loans.getLoanProductList().pipe(shareReplay(1));
  private isPartial = false;

  /** Loads an optional part. A failure sets `isPartial`, except for a refusal: the business has no such part then. */
  private loadOptional<T>(request: Observable<T>): Observable<T | undefined> {
    return orElse(unlessRefused(request), FAILED).pipe(
      map(answer => {
        if (answer !== FAILED) return answer;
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
    // Starts loading now, although only a business without credit needs the result.
    this.program.subscribe({ error: () => undefined });
    return forkJoin({
      isRangeShown: this.isMalaysia ? of(false) : this.loadOptional(this.isRangeShown),
      line: this.isMalaysia ? this.loadOptional(line) : unlessRefused(line),
    }).pipe(
      switchMap(({ isRangeShown, line }) => {
        storage.setText('loanParentId', line?.loanParentId);
        const known = { loanParentId: line?.loanParentId ?? undefined };
        if (this.isMalaysia) return this.inMalaysia().pipe(map(limits => ({ ...limits, ...known })));
        const limit = limitOf(line?.allowedLimit, line?.approvedLimit);
        return this.outsideMalaysia(!!isRangeShown).pipe(map(limits => ({ ...limits, ...known, limit })));
      }),
      switchMap(borrowing =>
        borrowing.status === 'APPROVED'
          ? of(borrowing)
          : this.loadOptional(this.program).pipe(map(program => ({ ...borrowing, program: program?.value }))),
      ),
      map(borrowing => ({ ...borrowing, isPartial: this.isPartial })),
    );
  }

  private inMalaysia(): Observable<Borrowing> {
    return forkJoin({ money: this.loans.getMalaysiaLimit(), lenders: this.loadOptional(this.loans.getLendersList()) }).pipe(
      map(({ money, lenders }) => {
        const [credit] = money.data;
        const limits = credit?.limit ?? [];
        const currency = this.currencyOf(credit);
        const sumOf = (amounts: unknown[]) => {
          const isKnown = amounts.length && amounts.every(amount => numberOf(amount) !== undefined);
          return isKnown ? totalOf(amounts.map(numberOf), currency) : undefined;
        };
        return {
          ...this.emptyBorrowing(credit),
          limit: limitOf(sumOf(limits.map(limit => limit.amount)), sumOf(limits.map(limit => limit.overAllAmount))),
          programmes: limits.map(({ loanProductId, amount }) => ({ name: loanProductId?.name ?? '', amount })),
          lenders: lenders?.data ?? [],
        };
      }),
    );
  }

  private outsideMalaysia(isRangeShown: boolean): Observable<Borrowing> {
    return forkJoin({
      money: this.web.getFinancialMetaDataRes(),
      count: isRangeShown ? this.loadOptional(this.loans.getLoanStatusAndCount()) : of(undefined),
      families: isRangeShown ? this.loadOptional(this.families) : of(undefined),
    }).pipe(
      map(({ money, count, families = [] }) => {
        const [credit] = money.data;
        const { limit = 0, percentage = 0 } = credit?.transcationDetail ?? {};
        const isIndia = this.country_id === INDIA;
        if (families.length) storeProgrammeId(families);
        return {
          ...this.emptyBorrowing(credit),
          toSign: unsignedOf(credit?.transcationDetail?.pgData).length,
          indianAvailableLimit: isIndia ? ((numberOf(limit) ?? 0) * (numberOf(percentage) ?? 0)) / 100 : 0,
          next: count && nextLoan(credit, count.loanCount),
          products: mainProgramme(families)?.products ?? [],
        };
      }),
    );
  }

  private currencyOf(credit: FinancialProductEntry | undefined): string {
    return credit?.currency_code ?? storage.record('defaultCurrency')?.currency_code ?? '';
  }
  private emptyBorrowing(credit: FinancialProductEntry | undefined): Borrowing {
    const none = { indianAvailableLimit: 0, products: [], lenders: [], programmes: [], isPartial: false };
    return { ...none, currency: this.currencyOf(credit), status: credit?.transactionStatus?.toUpperCase(), isOffered: !!credit?.show };
  }
}
