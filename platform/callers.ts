import type { IncomingHttpHeaders } from 'node:http';
import { environment } from '@env';
import { organizations } from './businesses/organizations';
import type { Caller } from './endpoint';
import { type UserRow, users } from './people/people';
import { idIfSealed, sealed } from './sealed';
import { Refusal, refuse, world } from './world';

/** The app's own credential. Requests that carry it name their user in the path. */
const SERVICE_CREDENTIAL = `Basic ${environment.service_credential}`;

/** A session token holds the user's number and a serial number. `endSessions` ends all sessions up to a serial number. */
export const newToken = (user: UserRow): string => sealed(`${user.registry_user_id}-${world.nextNumber('token')}`);
export function endSessions(user: UserRow): void {
  user.ended_token = world.nextNumber('token');
}

function userOfToken(token: string): UserRow | undefined {
  const [registryId, number] = idIfSealed(token)?.split('-') ?? [];
  const user = users.find(u => u.registry_user_id === registryId);
  return user && Number(number) > (user.ended_token ?? 0) ? user : undefined;
}

/** The user as the caller for the business with that realm identifier, or for their default business if none is given. */
export function asCaller(user: UserRow, realm = ''): Caller {
  const wanted = realm || user.default_realm_identifier;
  const business = organizations.find(o => o.realm_identifier === wanted);
  // Users without a business have a realm too.
  const isTheirs = business ? user.organizations.includes(business._id) : wanted === user.default_realm_identifier;
  if (!isTheirs) refuse('You do not belong to this business');
  return { user, userId: user._id, organizationId: business?._id, realm: wanted };
}

/** Undefined if the user no longer works for the business that the phone shows, which signs them out there. */
export function callerOfToken(token: string, realm = ''): Caller | undefined {
  const user = userOfToken(token);
  const named = organizations.find(({ realm_identifier }) => realm_identifier === realm);
  return user && (!named || user.organizations.includes(named._id)) ? asCaller(user, realm) : undefined;
}

/** Whether a request carries the app's own credential instead of a session token. */
export const isAppItself = ({ authorization }: IncomingHttpHeaders): boolean => authorization === SERVICE_CREDENTIAL;

/** The caller of a request; undefined for a guest or an ended session. */
export function callerOf(headers: IncomingHttpHeaders, params: Record<string, string>): Caller | undefined {
  const authorization = headers.authorization ?? '';
  if (isAppItself(headers)) {
    const user = users.find(u => u.registry_user_id === params['user']);
    return user && asCaller(user, params['realm']);
  }
  if (!authorization.startsWith('Bearer ')) return undefined;
  const caller = callerOfToken(authorization.slice(7), String(headers['x-realm-identifier'] ?? params['realm'] ?? ''));
  // The path of credit and wallet calls names the primary user of the business, who may be a colleague of the caller.
  const named = params['realm'] && users.find(u => u.registry_user_id === params['user']);
  if (caller && named && named !== caller.user && !named.organizations.includes(caller.organizationId ?? ''))
    refuse('You do not belong to this business');
  return caller;
}

/** The caller's current business; refuses users who have none. */
export function businessOf(caller: Caller): string {
  return caller.organizationId ?? refuse('Add your business first');
}

/** Responds with 401 if there is no session. */
export function requireSignIn(caller: Caller | undefined): void {
  if (!caller) throw new Refusal(401, 'Please sign in again');
}
