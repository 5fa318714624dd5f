import type { IncomingHttpHeaders } from 'node:http';
import type { HTTPMethods } from 'fastify';
import { matchesSearch as matchesText } from '@app/core/search-match';
import type { BodyOf } from './clients';
import type { UserRow } from './people/people';
import { LANGUAGE_CODES } from './words';

/** The URL prefix of each service in the app's local settings, most with their name in `bases` of the app's `core/back-end.ts`. */
const BASES = {
  ACC: '/accounts', // baseurl
  NET: '/network', // social_network_base_url
  OMS: '/oms', // omsBaseUrl
  TRADE: '/trade', // tradeBaseUrl
  LOAN: '/loans', // loansServiceUrl
  LMS: '/lms/loans', // loanBaseUrl
  WF: '/workflow/engine', // workflowBaseUrl
  KYC: '/workflow/kyc', // workflowKycUrl
  IAM: '/workflow', // iamBaseUrl, without its "/iam"
  PAYWF: '/pay/engine', // payment_url
  PAY: '/pay/wallet', // payment_base_url
  VAN: '/pay/van', // payment_van_base_url
  FIN: '/pay/transactions', // payment_fin_trans_base_url
  DAM: '/dam', // damBaseUrl
  HOST: '/hosted/zoltra-language-xtnwq/endpoint',
  HOSTHELP: '/hosted/qindral-help-djiwd/endpoint',
  REPAY: '/repay', // repayBaseUrl, without its "/tqpay"
  GATEWAY: '/gateway',
  MATRIX: '/matrix',
  EVENTS: '/events',
  PARTNER: '/partner',
} as const;

/** The caller of a request: the signed-in user and the business in use. */
export interface Caller {
  user: UserRow;
  userId: string;
  organizationId?: string;
  realm: string;
}

export interface SentFile {
  name: string;
  mime: string;
  bytes: Buffer;
}

/** A request as handlers get it. `Call<'createReview'>` takes the type of the body from the app's method that sends it. */
export interface Call<Sender = never> {
  params: Record<string, string>;
  /** A key that occurs once is a string, a repeated one an array: read them through `firstValue` and `allValues`. */
  query: Record<string, string | string[] | undefined>;
  body: BodyOf<Sender>;
  files: SentFile[];
  headers: IncomingHttpHeaders;
  origin: string;
  /** Undefined only for guests, in a handler that `allowGuests` marks. */
  caller: Caller;
}

/** The platform's own origin, with which the URLs of its files and pages begin. */
export type PlatformOrigin = Pick<Call, 'origin'>;
/** The user who reads a record, if signed in: other businesses' contacts and drafts are left out. */
export type Reader = PlatformOrigin & Pick<Partial<Call>, 'caller'>;

export type Handler = (call: Call) => unknown;

/** Routes of one area: "GET ACC/countries", "PATCH NET/sn-org-profile/:id". Literal segments win over parameters. */
export type Area = Record<string, Handler>;

const guestHandlers = new WeakSet<Handler>();
/** Marks a route that guests may call too; `caller` is undefined for them. */
export function allowGuests<Sender>(handler: (call: Omit<Call<Sender>, 'caller'> & { caller?: Caller }) => unknown): Handler {
  const marked: Handler = call => handler(call);
  guestHandlers.add(marked);
  return marked;
}
export const isOpenToGuests = (handler: Handler): boolean => guestHandlers.has(handler);

const appCredentialHandlers = new WeakSet<Handler>();
/** Marks a route that the app calls with its own credential, on behalf of the user in the path. Other routes ignore that credential. */
export function allowAppCredential(handler: Handler): Handler {
  const marked: Handler = call => handler(call);
  appCredentialHandlers.add(marked);
  return marked;
}
export const acceptsAppCredential = (handler: Handler): boolean => appCredentialHandlers.has(handler);

/** The route that runs a workflow. The user in the path may be a colleague of the caller. */
export const workflowRoute = (service: string, base: 'WF' | 'PAYWF' = 'WF'): string =>
  `POST ${base}/:realm/:user/v1/execution/service/run/${service}`;

/** A response that isn't JSON, or that sets its own headers or status. */
export class RawResponse {
  constructor(
    readonly body: string | Buffer | object,
    readonly headers: Record<string, string> = {},
    readonly status = 200,
  ) {}
}
export const html = (body: string): RawResponse => new RawResponse(body, { 'content-type': 'text/html; charset=utf-8' });

/** Partner pages get another origin than the app. */
export const partnerOrigin = (origin: string): string => origin.replace('localhost', '127.0.0.1');

export const firstValue = (value: string | string[] | undefined): string => (Array.isArray(value) ? (value[0] ?? '') : (value ?? ''));
/** The language of a request: `lang` in the URL of partner pages, otherwise the app's `Accept-Language`. */
export function languageOf({ headers, query }: Pick<Call, 'headers'> & Partial<Call>): string {
  const asked = firstValue(query?.['lang']) || headers['accept-language'];
  return LANGUAGE_CODES.find(language => asked?.startsWith(language)) ?? 'en';
}
export const allValues = (value: string | string[] | undefined): string[] => [value ?? []].flat().filter(v => v !== '');

/** One page of a list, each row mapped by `view`, with the total count. `limit` -1 returns all rows. */
export function pageOf<T, V = T>(
  rows: T[],
  query: { skip?: unknown; limit?: unknown },
  view: (row: T) => V = row => row as unknown as V,
): { data: V[]; count: number } {
  const skip = Number(query.skip) || 0;
  const limit = query.limit === undefined || query.limit === '' ? 10 : Number(query.limit);
  const part = limit < 0 ? rows.slice(skip) : rows.slice(skip, skip + limit);
  return { data: part.map(row => view(row)), count: rows.length };
}

/** Whether a text contains the search term, compared in the same way as in the app. */
export const matchesSearch = (text: string | undefined, search: string | string[] | undefined): boolean =>
  matchesText(text, firstValue(search));

/** The HTTP method and URL of a route: "GET ACC/countries" is GET /accounts/countries. */
export function fullPath(route: string): { method: HTTPMethods; url: string } {
  const [method, path] = route.split(' ');
  const [base, ...rest] = path.split('/');
  if (!(base in BASES)) throw new Error(`No base ${base} in "${route}"`);
  return { method, url: [BASES[base as keyof typeof BASES], ...rest].join('/') };
}
