import { randomBytes } from 'node:crypto';
import { fileURLToPath } from 'node:url';
import type { PaymentProof } from '@app/records/orders';
import type { Media } from '@app/records/people';
import type { Call, Here, SentFile } from './area';
import { pdf } from './pdf';
import { recordsSent } from './sent';
import { idOf, refuse, table } from './world';

/** The folder of the built app. */
export const APP = fileURLToPath(new URL(`../${process.env['APP'] ?? 'dist/app'}`, import.meta.url));

export interface StoredFile {
  _id: string;
  file_name: string;
  mime: string;
  size: number;
  /** What was uploaded; seeded files are read from the project instead. */
  bytes?: Buffer;
  path?: string;
  /** The name of a document that the platform itself has written. */
  writtenAs?: string;
}

/** Drawings that stand for goods, in the order of their ids. */
export const GOODS = [
  'cashew', 'cotton', 'cumin', 'general', 'oil', 'onion', 'pepper', 'rice', 'steel', 'turmeric', 'chilli', 'fruit', 'pulses', 'spices',
  'tea',
]; // prettier-ignore

export const files = table<StoredFile>('file', 42);

/** A document and a film for records that need one. */
export const SAMPLE_PDF = idOf('file', GOODS.length + 1);
export const SAMPLE_VIDEO = idOf('file', GOODS.length + 2);
export const PACKING_LIST_PDF = idOf('file', GOODS.length + 3);

/** The id of the drawing of a kind of goods. */
export const goodsPicture = (name: string): string => idOf('file', GOODS.indexOf(name) + 1);

/** A stored picture or document of some record. */
export interface StoredMedia {
  file: string;
  type: string;
  visibility?: string;
}

export const addressOf = ({ origin }: Here, id: string): string => {
  const file = files.get(id);
  return file ? `${origin}/dam/files/${id}/${encodeURIComponent(file.file_name)}` : '';
};

/** The address of a file that a form sends, as the other side can open it. */
export function addressHere(here: Here, sent: unknown): string {
  const [, id = ''] = /\/dam\/files\/([^/]+)\//.exec(String(sent)) ?? [];
  return addressOf(here, id) || refuse('This file does not exist');
}

export const proofsHere = (here: Here, sent: unknown): PaymentProof[] =>
  recordsSent<PaymentProof>(sent).map(({ mediaDetail, ...proof }) => ({
    ...proof,
    mediaDetail: { ...mediaDetail, mediaUrl: addressHere(here, mediaDetail.mediaUrl) },
  }));

/** The form in which most records show their media. */
export const viewMedia = (here: Here, media: readonly StoredMedia[] = []) =>
  media.map(({ file, type }): Media => {
    const location = addressOf(here, file);
    return { type, media_id: { _id: file, location, media_url: location } };
  });

/** Forms name an uploaded file in several ways; what counts is its id. Entries of files that nobody uploaded are dropped. */
export function takeMedia(sent: unknown): StoredMedia[] {
  return [sent ?? []].flat().flatMap(entry => {
    const { media_id, mediaId, file: stored, type = 'display_picture', visibility } = (entry ?? {}) as Record<string, unknown>;
    const id = media_id ?? mediaId ?? stored;
    const file = files.get(id && typeof id === 'object' ? (id as { _id?: string })._id : id);
    return file ? [{ file: file._id, type: String(type), visibility: visibility as string | undefined }] : [];
  });
}

/** Files are read without a session: whoever has the address may. */
const newId = (): string => randomBytes(12).toString('hex');

/** A document that is written when somebody asks for it, and again under the same address. */
export function writeDocument(call: Call, writtenAs: string, content: string[] | Buffer): string {
  const bytes = Buffer.isBuffer(content) ? content : pdf(content);
  const known = files.find(f => f.writtenAs === writtenAs);
  if (known) Object.assign(known, { bytes, size: bytes.length });
  const { _id } = known ?? files.add({ _id: newId(), writtenAs, file_name: writtenAs, mime: 'application/pdf', size: bytes.length, bytes });
  return addressOf(call, _id);
}

/** Keeps an uploaded file, and says where it can be read. */
export function storeFile(here: Here, { name, mime, bytes }: SentFile) {
  if (!bytes.length) refuse('This file is empty');
  const file = files.add({ _id: newId(), file_name: name, mime, size: bytes.length, bytes });
  return { mediaURL: addressOf(here, file._id), mediaId: file._id, localFileName: file.file_name };
}
