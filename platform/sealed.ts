import { createHmac, randomBytes } from 'node:crypto';
import { notFound } from './world';

const KEY = process.env['SEAL'] ?? randomBytes(32);
const signatureOf = (id: string): string => createHmac('sha256', KEY).update(id).digest('hex').slice(0, 32);

/** An id with a signature, for links that work without a session and for session tokens. */
export const sealed = (id: string): string => `${id}.${signatureOf(id)}`;
/** The id, or undefined if the signature is wrong. */
export function idIfSealed(text: string): string | undefined {
  const [id] = text.split('.');
  return text === sealed(id) ? id : undefined;
}
/** The id; refuses a wrong signature. */
export function unsealed(text: string): string {
  const id = idIfSealed(text);
  if (id === undefined) notFound('This link does not work');
  return id;
}
