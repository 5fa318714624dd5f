import type { IncomingHttpHeaders } from 'node:http';
import { environment } from '@env';
import type { Caller } from './area';
import { organizations } from './businesses/organizations';
import { type UserRow, users } from './people/people';
import { idIn, sealed } from './sealed';
import { Refusal, refuse, world } from './world';

/** Calls that carry the credential of the app's local settings name their user in the path. */
const SERVICE_CREDENTIAL = `Basic ${environment.service_credential}`;

/** A session is a token with the number of its user and one of its own. `endSessions` ends all up to a number. */
export const newToken = (user: UserRow): string => sealed(`${user.registry_user_id}-${world.nextNumber('token')}`);
export function endSessions(user: UserRow): void {
  user.ended_token = world.nextNumber('token');
}

function userOfToken(token: string): UserRow | undefined {
  const [registryId, number] = idIn(token)?.split('-') ?? [];
  const user = users.find(u => u.registry_user_id === registryId);
  return user && Number(number) > (user.ended_token ?? 0) ? user : undefined;
}

/** The user with the business of that realm; without a realm, with the one that a sign-in gives. */
export function asCaller(user: UserRow, realm = ''): Caller {
  const wanted = realm || user.default_realm_identifier;
  const own = organizations.find(o => o.realm_identifier === wanted);
  if (own ? !user.organizations.includes(own._id) : wanted !== user.default_realm_identifier) refuse('You do not belong to this business');
  return { user, userId: user._id, organizationId: own?._id, realm: wanted };
}

/** Nobody, if the user no longer works for the business that the phone shows: they are signed out there. */
export function callerOfToken(token: string, realm = ''): Caller | undefined {
  const user = userOfToken(token);
  const named = organizations.find(({ realm_identifier }) => realm_identifier === realm);
  return user && (!named || user.organizations.includes(named._id)) ? asCaller(user, realm) : undefined;
}

/** Whether a call carries the app's own credential in place of a session. */
export const isAppItself = ({ authorization }: IncomingHttpHeaders): boolean => authorization === SERVICE_CREDENTIAL;

/** Who calls, or nobody: a guest, or a session that has ended. */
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

/** The business in use, for calls that make no sense without one. */
export function businessOf(caller: Caller): string {
  return caller.organizationId ?? refuse('Add your business first');
}

/** The one refusal that ends a session in the app. */
export function signedIn(caller: Caller | undefined): void {
  if (!caller) throw new Refusal(401, 'Please sign in again');
}
