import type { IncomingHttpHeaders } from 'node:http';
import type { HTTPMethods } from 'fastify';
import { holds as isHeld } from '@app/core/holds';
import type { BodyOf } from './clients';
import type { UserRow } from './people/people';
import { LANGUAGES } from './words';

/** The services' bases, as the app's local settings name them. Beside them: what `bases` of the app's `core/back-end.ts` calls them. */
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
  RZP: '/gateway',
  MATRIX: '/matrix',
  EVENTS: '/events',
  PARTNER: '/partner',
} as const;

/** Who calls: the signed-in user and the business in use. */
export interface Caller {
  user: UserRow;
  userId: string;
  organizationId?: string;
  realm: string;
}

export interface SentFile {
  field: string;
  name: string;
  mime: string;
  bytes: Buffer;
}

/** A handler that reads the body names the method of the app that sends it: `Call<'createReview'>`. */
export interface Call<By = never> {
  params: Record<string, string>;
  /** A key that came once is a text, one that came again is a list: read it through `one` and `many`. */
  query: Record<string, string | string[] | undefined>;
  body: BodyOf<By>;
  files: SentFile[];
  headers: IncomingHttpHeaders;
  origin: string;
  /** Present in every handler that isn't `open`. */
  caller: Caller;
}

/** Where the platform answers: the addresses of its files and pages begin there. */
export type Here = Pick<Call, 'origin'>;
/** Who reads a record, if they are signed in: others' contacts and drafts are left out. */
export type Reader = Here & Pick<Partial<Call>, 'caller'>;

export type Handler = (call: Call) => unknown;

/** Routes of one area: "GET ACC/countries", "PATCH NET/sn-org-profile/:id". Literal segments win over parameters. */
export type Area = Record<string, Handler>;

const opened = new WeakSet<Handler>();
/** Marks a call that a guest may make too; `caller` may then be undefined. */
export function open<By>(handler: (call: Omit<Call<By>, 'caller'> & { caller?: Caller }) => unknown): Handler {
  const marked: Handler = call => handler(call);
  opened.add(marked);
  return marked;
}
export const isOpen = (handler: Handler): boolean => opened.has(handler);

const ofApp = new WeakSet<Handler>();
/** Marks a call that the app makes with its own credential, in the name of the user in the path. All others need a session. */
export function byApp(handler: Handler): Handler {
  const marked: Handler = call => handler(call);
  ofApp.add(marked);
  return marked;
}
export const isByApp = (handler: Handler): boolean => ofApp.has(handler);

/** The route of a workflow run. Its answer stands under `data`. The user in the path may be a colleague of the caller. */
export const run = (service: string, base: 'WF' | 'PAYWF' = 'WF'): string =>
  `POST ${base}/:realm/:user/v1/execution/service/run/${service}`;

/** An answer that is not JSON, or carries headers of its own. */
export class Answer {
  constructor(
    readonly body: string | Buffer | object,
    readonly headers: Record<string, string> = {},
    readonly status = 200,
  ) {}
}
export const html = (body: string): Answer => new Answer(body, { 'content-type': 'text/html; charset=utf-8' });

/** Partners' pages have another origin than the app, as they will outside. */
export const partnerOrigin = (origin: string): string => origin.replace('localhost', '127.0.0.1');

export const one = (value: string | string[] | undefined): string => (Array.isArray(value) ? (value[0] ?? '') : (value ?? ''));
/** The app says in which language it speaks, and asks for partners' pages in it. */
export function languageOf({ headers, query }: Pick<Call, 'headers'> & Partial<Call>): string {
  const asked = one(query?.['lang']) || headers['accept-language'];
  return LANGUAGES.find(language => asked?.startsWith(language)) ?? 'en';
}
export const many = (value: string | string[] | undefined): string[] => [value ?? []].flat().filter(v => v !== '');

/** The asked part of a list, each row as `view` shows it, and the whole count. `limit` -1 means all. */
export function page<T, V = T>(
  rows: T[],
  query: { skip?: unknown; limit?: unknown },
  view: (row: T) => V = row => row as unknown as V,
): { data: V[]; count: number } {
  const skip = Number(query.skip) || 0;
  const limit = query.limit === undefined || query.limit === '' ? 10 : Number(query.limit);
  const part = limit < 0 ? rows.slice(skip) : rows.slice(skip, skip + limit);
  return { data: part.map(row => view(row)), count: rows.length };
}

/** Whether a text holds what was typed, as the app compares it. */
export const holds = (text: string | undefined, search: string | string[] | undefined): boolean => isHeld(text, one(search));

/** The path that a route has on this machine: "GET ACC/countries" is GET /accounts/countries. */
export function fullPath(route: string): { method: HTTPMethods; url: string } {
  const [method, path] = route.split(' ');
  const [base, ...rest] = path.split('/');
  if (!(base in BASES)) throw new Error(`No base ${base} in "${route}"`);
  return { method, url: [BASES[base as keyof typeof BASES], ...rest].join('/') };
}
