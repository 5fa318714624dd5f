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
import { entriesOf, normalizeResponse } from './entries';
import { Failure } from './server-message';
import { primaryUser, realmInUse } from './session';
import { storage } from './storage';

type Headers = Record<string, string>;

/** The base URLs of the platform's services. */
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

/** Whether an address belongs to the platform's services, which get the session's token. */
export const isPlatformUrl = (url: string): boolean => Object.values(bases).some(base => url.startsWith(`${base}/`));

/** Headers that tell a service which app sends the request. Some services require them. */
export const appNameHeader: Headers = { 'x-tq-app-name': 'ZoltraGlobal', 'x-tq-tool-id': 'zoltra-global' };

interface RunOptions {
  realm?: string;
  /** The id of the user for whom the service runs, by default the signed-in one. */
  user?: string;
  headers?: Headers;
  base?: string;
}

/** Normalises the response to a change. An empty one means success. */
const changeResponse = <T>(answer: T): T => normalizeResponse(answer ?? ({} as T));

/** For a request that only reads data, where an empty response is a failure. */
export const failIfEmpty = <T extends object>(request: Observable<T>): Observable<T> =>
  request.pipe(
    tap(answer => {
      if (!Object.keys(answer).length) throw new Failure(500);
    }),
  );

/** The base class of the services that send requests to the platform: the user and realm of a request, and how it is built. */
export abstract class BackEnd {
  protected readonly http = inject(HttpClient);

  // Read for each request, so that a sign-in or another choice of business applies from the next one on.
  protected get realm_identifier(): string {
    return storage.text('realmIdentifier');
  }
  protected get user_id(): string {
    return storage.text('systemUserId');
  }
  /** Authorises a request as the app itself, in place of the session. */
  protected get credential(): Headers {
    return { Authorization: `Basic ${env.service_credential}` };
  }

  protected get<T>(base: string, endpoint: string, filter: Query = {}, headers?: Headers): Observable<T> {
    return this.http.get<T>(base + endpoint + query(filter), { headers }).pipe(map(normalizeResponse));
  }
  /** Loads a single record. An empty response becomes a 404, so that the page reports a missing record instead of waiting for it. */
  protected getRecord<T extends object>(base: string, endpoint: string): Observable<T> {
    return this.get<T | null>(base, endpoint).pipe(
      map(answer => {
        const record = answer && 'data' in answer ? answer.data : answer;
        if (!answer || !Object.keys(record ?? {}).length) throw new Failure(404);
        return answer;
      }),
    );
  }
  private readonly sharedRequests = new Map<string, Observable<unknown>>();
  /** Shares one request between callers that need the same data at the same time, such as several parts of a page. */
  protected getOnce<T>(base: string, endpoint: string, filter: Query = {}): Observable<T> {
    const address = base + endpoint + query(filter);
    const key = [storage.text('accessToken'), realmInUse(), address].join(' ');
    const request =
      this.sharedRequests.get(key) ??
      this.http.get<T>(address).pipe(
        map(normalizeResponse),
        finalize(() => this.sharedRequests.delete(key)),
        share(),
      );
    this.sharedRequests.set(key, request);
    return request as Observable<T>;
  }
  protected post<T>(base: string, endpoint: string, body: unknown = {}, headers?: Headers): Observable<T> {
    return this.http.post<T>(base + endpoint, body, { headers }).pipe(map(changeResponse));
  }
  protected patch<T>(base: string, endpoint: string, body: unknown = {}): Observable<T> {
    return this.http.patch<T>(base + endpoint, body).pipe(map(changeResponse));
  }
  protected delete<T>(base: string, endpoint: string, filter: Query = {}): Observable<T> {
    return this.http.delete<T>(base + endpoint + query(filter)).pipe(map(changeResponse));
  }

  /** Runs a service of the workflow engine. */
  protected run<T>(service: string, body: unknown, options: RunOptions = {}): Observable<T> {
    const { realm = this.realm_identifier, user = this.user_id, headers, base = bases.workflowBaseUrl } = options;
    return this.post(base, path`/${realm}/${user}/v1/execution/service/run/${service}`, body, headers);
  }

  // Requests that several areas need

  /** A setting that the platform's operators maintain. */
  protected systemConfig<T>(key: string): Observable<SystemConfig<T>> {
    return this.get(bases.baseurl, path`/global/get-system-config/${key}`);
  }
  /** The platform's settings for what the app shows and hides. */
  protected displayConfig<T>(key: string, filter?: Query, headers?: Headers): Observable<DisplayConfig<T>> {
    return this.get(bases.baseurl, path`/displayConfig/${key}`, filter, headers);
  }
  /** Whether a feature is available to this business, and how. */
  protected featurePermission(feature: string): Observable<FeaturePermission> {
    return this.get(bases.baseurl, path`/featurePermission/${feature}`);
  }
  /** A form that the platform's operators maintain. */
  protected formFields(key: string): Observable<FormDefinition[]> {
    return this.get(bases.social_network_base_url, path`/dynamic-forms/field-configs/${key}`);
  }
  /** Sends the one-time code that confirms an action on an order or a delivery note. */
  protected sendOrderCode(request: OmsOtpRequest): Observable<unknown> {
    return this.post(bases.omsBaseUrl, '/otp/create-otp', request);
  }
  /** The options of a field that a form can't do without. An empty list therefore counts as a failure. */
  protected masterList(key: string): Observable<Choice[]> {
    return this.get<Choice[] | null>(bases.baseurl, path`/global/master-lists/${key}`).pipe(map(entriesOf), failIfEmpty);
  }
  protected cashTransactions(filter: Query): Observable<Data<CashTransaction[]>> {
    const own = path`/${this.realm_identifier}/${primaryUser('_id')}/cashTransactions`;
    return this.get<Partial<Data<CashTransaction[]>>>(bases.payment_fin_trans_base_url, own, filter).pipe(
      // Services may leave out an empty list, and the `id` of everything but payment requests.
      map(({ data }) => ({ data: entriesOf(data).map(entry => ({ ...entry, id: entry.id ?? entry.cashTransactionId })) })),
    );
  }
  /** The credit available to the business. Two services answer this request. */
  protected financialProducts<T>(base: string): Observable<T> {
    return this.get(base, '/lending-limit/financial-meta-data', {
      organizationId: storage.record('organization')?._id,
      systemUserId: this.user_id,
      realmIdentifier: this.realm_identifier,
      userId: storage.record('user_cred')?._id,
    });
  }
}
