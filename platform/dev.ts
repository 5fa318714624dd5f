import type { FastifyInstance, FastifyRequest } from 'fastify';
import { organizations } from './businesses/organizations';
import { profiles } from './businesses/profiles';
import { tierRecord } from './businesses/tiers';
import { asCaller, endSessions, newToken } from './callers';
import { RawResponse, fullPath, type PlatformOrigin } from './endpoint';
import { countryOf } from './lists/places';
import { accountOf } from './people/people';
import { signInResponse, userData } from './people/sign-in';
import { idOf, Refusal, rowsOf, world } from './world';

/** How the next response of a call is manipulated. */
interface ResponseOverride {
  /** Fails without any effect: `true`, or the error message. */
  fail?: boolean | string;
  /** The HTTP status of the failure, 500 by default; 0 cuts the connection. */
  status?: number;
  /** The delay of the response in milliseconds. */
  delay?: number;
  /** Makes all lists in the response empty. */
  empty?: boolean;
  /** How many responses are manipulated, 1 by default. */
  times?: number;
}

interface PendingOverride extends ResponseOverride {
  call: string;
  left: number;
  until?: Promise<void>;
}

/** The controls for development and tests. Those in `CONTROLS` are also served as `POST /dev/<method>`, with an array of arguments. */
export class Dev {
  private pendingOverrides: PendingOverride[] = [];

  constructor(
    private readonly platform: PlatformOrigin & { unhandledRequests: string[] },
    private readonly server: FastifyInstance,
    private readonly routes: string[],
    private readonly startTime?: number,
    private readonly delay = 0,
  ) {}

  /** Restarts the same world. Sessions of seeded accounts stay valid. */
  reset(now = this.startTime): void {
    world.begin(now);
    this.platform.unhandledRequests.length = 0;
    this.pendingOverrides = [];
  }

  /**
   * Everything that the app stores when this account signs in, to be written to the local storage. Accounts are named by their e-mail
   * address or the part before its "@"; "guest" is a visitor without an account.
   */
  signIn(account: string): Record<string, string> {
    if (account === 'guest') {
      const country = countryOf('IN');
      return { userMode: 'Guest', guestConfiguration: JSON.stringify({ country }), trader_type: 'Importer' };
    }
    const user = accountOf(account);
    const session = signInResponse(this.platform, user);
    const caller = asCaller(user);
    const records = userData(this.platform, caller);
    const several = session.userOrganizations.length > 1 || session.userOrganizations.some(o => !!o.invitation);
    const stored = {
      accessToken: session.access_token,
      sign_up: user.user_email.email,
      userMode: 'Direct',
      systemUserId: user.registry_user_id,
      realmIdentifier: session.realm_identifier,
      userRealmIdentifier: user.default_realm_identifier,
      ownerUserId: session.owner_user_id,
      user_cred: records.user,
      organization: records.organization,
      'sn-org-profile': records.snOrgProfile,
      defaultCurrency: records.organization?.organization_currency,
      BucketDetails: caller.organizationId && tierRecord(caller.organizationId),
      userOrganizations: several ? session.userOrganizations : undefined,
      userSelectedOrganization: several ? 'false' : undefined,
    };
    return Object.fromEntries(
      Object.entries(stored)
        .filter(([, value]) => value !== undefined)
        .map(([key, value]) => [key, typeof value === 'string' ? value : JSON.stringify(value)]),
    );
  }

  /** The stored records of an account, to read or to change. */
  account(account: string) {
    const user = accountOf(account);
    const [id] = user.organizations;
    return { user, organization: organizations.get(id), profile: profiles.find(p => p.organization === id) };
  }

  /** Ends all sessions of an account, as if its tokens had expired. */
  endSession(account: string): void {
    endSessions(accountOf(account));
  }

  /**
   * Manipulates the next response of a call, named by its route ("GET NET/sn-org-profile/:id", `workflowRoute('vemo-create-order')`) or
   * with a value in place of a parameter ("GET ACC/global/get-system-config/show-crif").
   */
  next(call: string, options: ResponseOverride): void {
    this.overrideResponse(call, options);
  }

  /** Fails the next response of a call, with this error message if one is given. */
  failNext(call: string, message?: string): void {
    this.next(call, { fail: message ?? true });
  }

  /** Holds back the next response of a call until the returned function is called, however slow the machine is. */
  hold(call: string, options: ResponseOverride = {}): () => void {
    let release!: () => void;
    this.overrideResponse(call, options, new Promise(resolve => (release = resolve)));
    return release;
  }

  /** Whether every override for this call has been used, which means that its requests have arrived. */
  hasArrived(call: string): boolean {
    return !this.pendingOverrides.some(one => one.call === call && one.left > 0);
  }

  /** Changes fields of a stored record. `id` is its id, or its number among the seeded records of its kind. */
  set(kind: string, id: string | number, fields: Record<string, unknown>): void {
    Object.assign(rowsOf(kind).need(typeof id === 'number' ? idOf(kind, id) : id), fields);
  }

  /** Moves the platform's clock to a date or by some seconds, and runs everything that was due by then. */
  clock(change: { to?: string | number | Date; by?: number }): void {
    world.moveClock(change.to === undefined ? world.now() + (change.by ?? 0) * 1000 : new Date(change.to).getTime());
  }

  /**
   * Sends a request as another account's app would: `sendAs('omar', 'PATCH NET/sn-connections/5eed…', { status: 'Connected' })`. A
   * workflow route gets its realm and user from the account. A refusal is thrown with the service's message.
   */
  async sendAs<T = unknown>(account: string, call: string, body?: object, headers: Record<string, string> = {}): Promise<T> {
    const { method, url } = fullPath(call);
    const user = accountOf(account);
    const response = await this.server.inject({
      method: method as 'GET',
      url: url.replace(':realm', user.default_realm_identifier).replace(':user', user.registry_user_id),
      headers: { ...headers, authorization: `Bearer ${newToken(user)}` },
      payload: body,
    });
    const data = JSON.parse(response.payload || '{}') as T & { message?: string };
    if (response.statusCode >= 400) throw new Error(`${response.statusCode} ${data.message}`);
    return data;
  }

  /** Runs a call's handler and returns its response, manipulated if a test asked for that. */
  async respond(route: string, req: FastifyRequest, handle: () => unknown): Promise<unknown> {
    const request = `${req.method} ${req.url.split('?')[0]}`;
    const pending = this.pendingOverrides.find(w => w.left > 0 && (w.call === route || requestLine(w.call) === request));
    if (!pending && !this.delay) return handle();
    if (pending) pending.left--;
    const { fail, status, delay = this.delay, empty, until }: Partial<PendingOverride> = pending ?? {};
    const refused = fail || status !== undefined;
    // The handler runs before the delay, so a late response shows the state at the time of the request.
    const response = refused ? undefined : await handle();
    await (until ?? new Promise(done => setTimeout(done, delay)));
    // Browsers silently retry a request unless its response has begun.
    if (status === 0) req.raw.socket.end('HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\n');
    if (refused) throw new Refusal(status || 500, typeof fail === 'string' ? fail : 'Something went wrong');
    return empty ? emptied(response) : response;
  }

  private overrideResponse(call: string, options: ResponseOverride, until?: Promise<void>): void {
    if (!this.routes.some(route => matches(route, call))) throw new Error(`No such call: ${call}`);
    this.pendingOverrides.push({ ...options, call, left: options.times ?? 1, until });
  }

  /** Serves the controls over HTTP, and a page that signs the browser in: /dev/as/meena, or /dev/as/meena?to=/tabs/requirements. */
  serve(): void {
    this.server.post<{ Params: { control: string }; Body: unknown[] }>('/dev/:control', async (req, reply) => {
      const control = CONTROLS.find(c => c === req.params.control);
      if (!control) return reply.callNotFound();
      try {
        const run = this[control] as (...args: unknown[]) => unknown;
        return (await run.apply(this, [req.body ?? []].flat())) ?? {};
      } catch (error) {
        return reply.code(400).send({ message: String(error) });
      }
    });
    this.server.get<{ Params: { account: string }; Querystring: { to?: string } }>('/dev/as/:account', async (req, reply) => {
      const entries = JSON.stringify([this.signIn(req.params.account), req.query.to ?? '/']).replaceAll('<', '\\u003c');
      return reply.type('text/html; charset=utf-8').send(`<!doctype html><title>Signing in</title><script>
        const [entries, to] = ${entries};
        localStorage.clear();
        for (const key in entries) localStorage.setItem(key, entries[key]);
        const { pathname, search } = new URL(to, location.origin);
        location.replace(pathname + search);
      </script>`);
    });
  }
}

const CONTROLS = ['reset', 'signIn', 'endSession', 'next', 'failNext', 'set', 'clock', 'sendAs'] as const;

const requestLine = (call: string): string => {
  const { method, url } = fullPath(call);
  return `${method} ${url}`;
};

/** Whether a call belongs to a route. It may have a value where the route has a parameter. */
function matches(route: string, call: string): boolean {
  const parts = call.split('/');
  const routeParts = route.split('/');
  return parts.length === routeParts.length && routeParts.every((part, i) => part === parts[i] || part.startsWith(':'));
}

/** The same response with empty lists, and with every count at 0. */
function emptied(response: unknown): unknown {
  if (Array.isArray(response)) return [];
  if (!response || typeof response !== 'object' || response instanceof RawResponse) return response;
  return Object.fromEntries(
    Object.entries(response).map(([name, value]) => [name, /count|total/.test(name) && typeof value === 'number' ? 0 : emptied(value)]),
  );
}
