import type { FastifyInstance, FastifyRequest } from 'fastify';
import { Answer, fullPath, type Here } from './area';
import { organizations } from './businesses/organizations';
import { profiles } from './businesses/profiles';
import { tierRecord } from './businesses/tiers';
import { asCaller, endSessions, newToken } from './callers';
import { countryOf } from './lists/places';
import { accountOf } from './people/people';
import { signedInAs, userData } from './people/sign-in';
import { idOf, Refusal, rowsOf, world } from './world';

/** What is to happen to the next answer of a call. */
interface Spoiled {
  /** Refused without any effect: `true`, or the text that the service says. */
  fail?: boolean | string;
  /** The status of the refusal, 500 unless given; 0 cuts the connection. */
  status?: number;
  /** Milliseconds until the answer arrives. */
  late?: number;
  /** All lists come empty. */
  empty?: boolean;
  /** For how many answers, 1 unless given. */
  times?: number;
}

interface Waiting extends Spoiled {
  call: string;
  left: number;
  until?: Promise<void>;
}

/** What development and tests may do to this platform, as methods here and as `POST /dev/<method>` with a list of arguments. */
export class Dev {
  private waiting: Waiting[] = [];

  constructor(
    private readonly platform: Here & { unserved: string[] },
    private readonly server: FastifyInstance,
    private readonly routes: string[],
    private readonly begin?: number,
    private readonly late = 0,
  ) {}

  /** Starts the same world anew. Whoever is signed in must sign in again. */
  reset(now = this.begin): void {
    world.begin(now);
    this.platform.unserved.length = 0;
    this.waiting = [];
  }

  /**
   * Everything that the app would have stored after this account's sign-in, to be written into the local storage. Accounts
   * are named by their address or by what stands before its "@"; "guest" is a visitor without an account.
   */
  signIn(account: string, guestCountry = 'IN'): Record<string, string> {
    if (account === 'guest') {
      const country = countryOf(guestCountry);
      return { userMode: 'Guest', guestConfiguration: JSON.stringify({ country }), trader_type: 'Importer' };
    }
    const user = accountOf(account);
    const answer = signedInAs(this.platform, user);
    const caller = asCaller(user);
    const records = userData(this.platform, caller);
    const several = answer.userOrganizations.length > 1 || answer.userOrganizations.some(o => !!o.invitation);
    const stored = {
      accessToken: answer.access_token,
      sign_up: user.user_email.email,
      userMode: 'Direct',
      systemUserId: user.registry_user_id,
      realmIdentifier: answer.realm_identifier,
      userRealmIdentifier: user.default_realm_identifier,
      ownerUserId: answer.owner_user_id,
      user_cred: records.user,
      organization: records.organization,
      'sn-org-profile': records.snOrgProfile,
      defaultCurrency: records.organization?.organization_currency,
      BucketDetails: caller.organizationId && tierRecord(caller.organizationId),
      userOrganizations: several ? answer.userOrganizations : undefined,
      userSelectedOrganization: several ? 'false' : undefined,
    };
    return Object.fromEntries(
      Object.entries(stored)
        .filter(([, value]) => value !== undefined)
        .map(([key, value]) => [key, typeof value === 'string' ? value : JSON.stringify(value)]),
    );
  }

  /** The stored records of an account, to look at or to change. */
  account(account: string) {
    const user = accountOf(account);
    const [id] = user.organizations;
    return { user, organization: organizations.get(id), profile: profiles.find(p => p.organization === id) };
  }

  /** Ends all sessions of an account, as if its token had run out. */
  endSession(account: string): void {
    endSessions(accountOf(account));
  }

  /**
   * Spoils the next answer of a call, named by its route ("GET NET/sn-org-profile/:id", `run('vemo-create-order')`)
   * or with a value in place of a parameter ("GET ACC/global/get-system-config/show-crif").
   */
  next(call: string, spoiled: Spoiled = { fail: true }): void {
    this.spoil(call, spoiled);
  }

  /** Holds the next answer of a call back until the returned function is called, however slow the machine is. */
  hold(call: string, spoiled: Spoiled = {}): () => void {
    let release!: () => void;
    this.spoil(call, spoiled, new Promise(resolve => (release = resolve)));
    return release;
  }

  /** Whether all calls have come whose answers were to be spoiled or held back. */
  hasCome(call: string): boolean {
    return !this.waiting.some(one => one.call === call && one.left > 0);
  }

  /** Changes fields of a stored record. `id` is its id or its number among the seeded ones of its kind. */
  set(kind: string, id: string | number, fields: Record<string, unknown>): void {
    Object.assign(rowsOf(kind).need(typeof id === 'number' ? idOf(kind, id) : id), fields);
  }

  /** Moves the platform's clock to a moment, or by some seconds; what was to happen meanwhile happens. */
  clock(change: { to?: string | number | Date; by?: number }): void {
    world.moveClock(change.to === undefined ? world.now() + (change.by ?? 0) * 1000 : new Date(change.to).getTime());
  }

  /**
   * Lets another account do what its app would do: `asPartner('omar', 'PATCH NET/sn-connections/5eed…', { status: 'Connected' })`.
   * A run needs no realm and user. What the service refuses is thrown with its own words.
   */
  async asPartner<T = unknown>(account: string, call: string, body?: object): Promise<T> {
    const { method, url } = fullPath(call);
    const user = accountOf(account);
    const answer = await this.server.inject({
      method: method as 'GET',
      url: url.replace(':realm', user.default_realm_identifier).replace(':user', user.registry_user_id),
      headers: { authorization: `Bearer ${newToken(user)}` },
      payload: body,
    });
    const said = JSON.parse(answer.payload || '{}') as T & { message?: string };
    if (answer.statusCode >= 400) throw new Error(`${answer.statusCode} ${said.message}`);
    return said;
  }

  /** Gives a call's answer, spoiled if that was asked for. */
  async answer(route: string, req: FastifyRequest, handle: () => unknown): Promise<unknown> {
    const here = `${req.method} ${req.url.split('?')[0]}`;
    const spoiled = this.waiting.find(w => w.left > 0 && (w.call === route || served(w.call) === here));
    if (!spoiled && !this.late) return handle();
    if (spoiled) spoiled.left--;
    const { fail, status, late = this.late, empty, until }: Partial<Waiting> = spoiled ?? {};
    const refused = fail || status !== undefined;
    // What a late answer says was true when it was asked.
    const answer = refused ? undefined : await handle();
    await (until ?? new Promise(done => setTimeout(done, late)));
    // A browser quietly asks again unless an answer has begun.
    if (status === 0) req.raw.socket.end('HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\n');
    if (refused) throw new Refusal(status || 500, typeof fail === 'string' ? fail : 'Something went wrong');
    return empty ? emptied(answer) : answer;
  }

  private spoil(call: string, spoiled: Spoiled, until?: Promise<void>): void {
    if (!this.routes.some(route => matches(route, call))) throw new Error(`No such call: ${call}`);
    this.waiting.push({ ...spoiled, call, left: spoiled.times ?? 1, until });
  }

  /** The same over HTTP, and a page that signs the browser in: /dev/as/meena, or /dev/as/meena?to=/tabs/requirements. */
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

const CONTROLS = ['reset', 'signIn', 'endSession', 'next', 'set', 'clock', 'asPartner'] as const;

const served = (call: string): string => {
  const { method, url } = fullPath(call);
  return `${method} ${url}`;
};

function matches(route: string, call: string): boolean {
  const [asked, known] = [call.split('/'), route.split('/')];
  return asked.length === known.length && known.every((part, i) => part === asked[i] || part.startsWith(':'));
}

/** The same answer without any entries, and with every count at 0. */
function emptied(answer: unknown): unknown {
  if (Array.isArray(answer)) return [];
  if (!answer || typeof answer !== 'object' || answer instanceof Answer) return answer;
  return Object.fromEntries(
    Object.entries(answer).map(([name, value]) => [name, /count|total/.test(name) && typeof value === 'number' ? 0 : emptied(value)]),
  );
}
