import { inject } from '@angular/core';
import { HttpClient } from '@angular/common/http';
import { finalize, map, type Observable, share, tap } from 'rxjs';
import { environment as env } from '@env';
import type { Data, DisplayConfig, FeaturePermission, SystemConfig } from '@app/records/app';
import type { Choice } from '@app/records/lists';
import type { OmsOtpRequest } from '@app/records/orders';
import type { FormDefinition } from '@app/records/services';
import type { CashTransaction } from '@app/records/wallet';
import { path, query, type Query } from './address';
import { entriesOf, tidied } from './entries';
import { Failure } from './server-message';
import { primaryUser, realmInUse } from './session';
import { storage } from './storage';

type Headers = Record<string, string>;

/** Where each area of the platform answers. The session goes to these addresses and to no other. */
export const bases = {
  /** Sign-in, users, organisations, configuration, lists, notifications. */
  baseurl: `${env.accounts_base_url}/${env.accounts_prefix}`,
  /** Profiles, requirements, products, posts, chat, verification. */
  social_network_base_url: `${env.accounts_base_url}/${env.social_network_prefix}`,
  /** Orders and what is due for them. */
  omsBaseUrl: `${env.accounts_base_url}/${env.oms_prefix}`,
  tradeBaseUrl: `${env.accounts_base_url}/${env.trade_prefix}`,
  loansServiceUrl: `${env.accounts_base_url}/${env.loan_prefix}`,
  loanBaseUrl: `${env.lms_base_url}/${env.loan_prefix}`,
  workflowBaseUrl: `${env.workflow_base_url}/${env.workflow_prefix}`,
  workflowKycUrl: `${env.workflow_base_url}/${env.workflow_kyc_Prefix}`,
  iamBaseUrl: `${env.workflow_base_url}/iam`,
  /** The wallet's own workflow engine. */
  payment_url: `${env.zoltra_pay_base_url}/${env.workflow_prefix}`,
  payment_base_url: `${env.zoltra_pay_base_url}/${env.payment_prefix}`,
  payment_van_base_url: `${env.zoltra_pay_base_url}/${env.payment_prefix_van}`,
  payment_fin_trans_base_url: `${env.zoltra_pay_base_url}/${env.payment_prefix_fin_trans}`,
  damBaseUrl: `${env.dam_service_url}/${env.dam_service_prefix}`,
  repayBaseUrl: `${env.loan_repay_base_url}/tqpay`,
} as const;

/** Whether an address belongs to the platform's services. Hosted texts, stored files and event reports don't. */
export const isPlatform = (url: string): boolean => Object.values(bases).some(base => url.startsWith(`${base}/`));

/** Some services must be told which app asks. */
export const appNameHeader: Headers = { 'x-tq-app-name': 'ZoltraGlobal', 'x-tq-tool-id': 'zoltra-global' };

interface RunOptions {
  realm?: string;
  /** In whose name, when it isn't the signed-in user's. */
  user?: string;
  headers?: Headers;
  base?: string;
}

/** A service that has nothing to say of a deed has done it. */
const told = <T>(answer: T): T => tidied(answer ?? ({} as T));

/** Behind a POST that only asks something: there an empty answer is none. */
export const said = <T extends object>(request: Observable<T>): Observable<T> =>
  request.pipe(
    tap(answer => {
      if (!Object.keys(answer).length) throw new Failure(500);
    }),
  );

/** What the clients of all areas share: whom a call speaks for, and how its request is written. */
export abstract class BackEnd {
  protected readonly http = inject(HttpClient);

  // Read anew for each call: a sign-in or another choice of organisation counts from the next call on.
  protected get realm_identifier(): string {
    return storage.text('realmIdentifier');
  }
  protected get user_id(): string {
    return storage.text('systemUserId');
  }
  /** Lets a call through without a session. Only for the workflow and payment services. */
  protected get credential(): Headers {
    return { Authorization: `Basic ${env.service_credential}` };
  }

  protected get<T>(base: string, at: string, filter: Query = {}, headers?: Headers): Observable<T> {
    return this.http.get<T>(base + at + query(filter), { headers }).pipe(map(tidied));
  }
  /** A single record. An answer that holds none means one that isn't there, and its page says so instead of waiting for it. */
  protected getRecord<T extends object>(base: string, at: string): Observable<T> {
    return this.get<T | null>(base, at).pipe(
      map(answer => {
        const record = answer && 'data' in answer ? answer.data : answer;
        if (!answer || !Object.keys(record ?? {}).length) throw new Failure(404);
        return answer;
      }),
    );
  }
  private readonly asked = new Map<string, Observable<unknown>>();
  /** For what several parts of a page ask at once: while an answer is on its way, whoever asks the same gets it too. */
  protected getOnce<T>(base: string, at: string, filter: Query = {}): Observable<T> {
    const address = base + at + query(filter);
    const key = [storage.text('accessToken'), realmInUse(), address].join(' ');
    const request =
      this.asked.get(key) ??
      this.http.get<T>(address).pipe(
        map(tidied),
        finalize(() => this.asked.delete(key)),
        share(),
      );
    this.asked.set(key, request);
    return request as Observable<T>;
  }
  protected post<T>(base: string, at: string, body: unknown = {}, headers?: Headers): Observable<T> {
    return this.http.post<T>(base + at, body, { headers }).pipe(map(told));
  }
  protected patch<T>(base: string, at: string, body: unknown = {}): Observable<T> {
    return this.http.patch<T>(base + at, body).pipe(map(told));
  }
  protected delete<T>(base: string, at: string, filter: Query = {}): Observable<T> {
    return this.http.delete<T>(base + at + query(filter)).pipe(map(told));
  }

  /** Has the workflow engine run one of its services. What the service is told usually lies under `input`. */
  protected run<T>(service: string, body: unknown, options: RunOptions = {}): Observable<T> {
    const { realm = this.realm_identifier, user = this.user_id, headers, base = bases.workflowBaseUrl } = options;
    return this.post(base, path`/${realm}/${user}/v1/execution/service/run/${service}`, body, headers);
  }

  // Questions that several areas ask

  /** A setting that the platform's operators keep. */
  protected systemConfig<T>(key: string): Observable<SystemConfig<T>> {
    return this.get(bases.baseurl, path`/global/get-system-config/${key}`);
  }
  /** What the platform wants shown, or not. */
  protected displayConfig<T>(key: string, filter?: Query, headers?: Headers): Observable<DisplayConfig<T>> {
    return this.get(bases.baseurl, path`/displayConfig/${key}`, filter, headers);
  }
  /** Whether the platform offers something to this business, and how. */
  protected featurePermission(feature: string): Observable<FeaturePermission> {
    return this.get(bases.baseurl, path`/featurePermission/${feature}`);
  }
  /** A form that the platform's operators keep. */
  protected formFields(key: string): Observable<FormDefinition[]> {
    return this.get(bases.social_network_base_url, path`/dynamic-forms/field-configs/${key}`);
  }
  /** Sends the code that confirms something about an order. */
  protected orderCode(request: OmsOtpRequest): Observable<unknown> {
    return this.post(bases.omsBaseUrl, '/otp/create-otp', request);
  }
  /** What can be chosen, in a form that can't go on without: where nothing came, it didn't load. */
  protected masterList(key: string): Observable<Choice[]> {
    return this.get<Choice[]>(bases.baseurl, path`/global/master-lists/${key}`).pipe(
      tap(choices => {
        if (!entriesOf(choices).length) throw new Failure(500);
      }),
    );
  }
  protected cashTransactions(filter: Query): Observable<Data<CashTransaction[]>> {
    const own = path`/${this.realm_identifier}/${primaryUser('_id')}/cashTransactions`;
    return this.get<Partial<Data<CashTransaction[]>>>(bases.payment_fin_trans_base_url, own, filter).pipe(
      // A business without any movement has no list.
      map(({ data }) => ({ data: entriesOf(data) })),
    );
  }
  /** What the business can borrow. Two services answer it. */
  protected financialProducts<T>(base: string): Observable<T> {
    return this.get(base, '/lending-limit/financial-meta-data', {
      organizationId: storage.record('organization')?._id,
      systemUserId: this.user_id,
      realmIdentifier: this.realm_identifier,
      userId: storage.record('user_cred')?._id,
    });
  }
}
