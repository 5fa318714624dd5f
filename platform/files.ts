import { randomBytes } from 'node:crypto';
import { fileURLToPath } from 'node:url';
import type { PaymentProof } from '@app/records/orders';
import type { Media } from '@app/records/people';
import type { Call, PlatformOrigin, SentFile } from './endpoint';
import { pdf } from './pdf';
import { readObjects } from './read-input';
import { idOf, refuse, table } from './world';

/** The folder of the built app. */
export const APP = fileURLToPath(new URL(`../${process.env['APP'] ?? 'dist/app'}`, import.meta.url));

interface FileRow {
  _id: string;
  file_name: string;
  /** The name under which an uploaded file is stored, which isn't the one that it had on the phone. */
  localFileName?: string;
  mime: string;
  /** The content, or a function that writes it for each download; without it, the file is read from the project at `path`. */
  bytes?: Buffer | (() => Buffer);
  path?: string;
  /** The name of a document that the platform generated itself. */
  documentName?: string;
}

/** The drawings that are used as pictures of goods, in the order of their ids. */
export const GOODS = [
  'cashew', 'cotton', 'cumin', 'general', 'oil', 'onion', 'pepper', 'rice', 'steel', 'turmeric', 'chilli', 'fruit', 'pulses', 'spices',
  'tea',
]; // prettier-ignore

export const files = table<FileRow>('file', 42);

/** A sample document and a sample video for records that need one. */
export const SAMPLE_PDF = idOf('file', GOODS.length + 1);
export const SAMPLE_VIDEO = idOf('file', GOODS.length + 2);
export const PACKING_LIST_PDF = idOf('file', GOODS.length + 3);

/** The id of the drawing of a kind of goods. */
export const goodsPicture = (name: string): string => idOf('file', GOODS.indexOf(name) + 1);

/** A picture or document that belongs to a record. */
export interface StoredMedia {
  file: string;
  type: string;
  visibility?: string;
}

export const fileUrl = ({ origin }: PlatformOrigin, id: string): string => {
  const file = files.get(id);
  return file ? `${origin}/dam/files/${id}/${encodeURIComponent(file.file_name)}` : '';
};

/** The URL of a stored file that a form sends. Addresses of other files are refused. */
export function readFileUrl(here: PlatformOrigin, sent: unknown): string {
  const [, id = ''] = /\/dam\/files\/([^/]+)\//.exec(String(sent)) ?? [];
  return fileUrl(here, id) || refuse('This file does not exist');
}

export const readPaymentProofs = (here: PlatformOrigin, sent: unknown): PaymentProof[] =>
  readObjects<PaymentProof>(sent).map(({ mediaDetail, ...proof }) => ({
    ...proof,
    mediaDetail: { ...mediaDetail, mediaUrl: readFileUrl(here, mediaDetail.mediaUrl) },
  }));

/** Stored media as most responses contain them. */
export const viewMedia = (here: PlatformOrigin, media: readonly StoredMedia[] = []) =>
  media.map(({ file, type }): Media => {
    const location = fileUrl(here, file);
    return { type, media_id: { _id: file, location, media_url: location } };
  });

/** The media that a form sends. Forms name an uploaded file in several ways; only its id counts. Unknown files are dropped. */
export function readMedia(sent: unknown): StoredMedia[] {
  return [sent ?? []].flat().flatMap(entry => {
    const { media_id, mediaId, file: stored, type = 'display_picture', visibility } = (entry ?? {}) as Record<string, unknown>;
    const id = media_id ?? mediaId ?? stored;
    const file = files.get(id && typeof id === 'object' ? (id as { _id?: string })._id : id);
    return file ? [{ file: file._id, type: String(type), visibility: visibility as string | undefined }] : [];
  });
}

/** Random, because files are served without a session: anybody who has the URL can read the file. */
const newId = (): string => randomBytes(12).toString('hex');

/** Generates a document on request. The next request for it replaces the content under the same URL. */
export function writeDocument(call: Call, documentName: string, content: string[] | FileRow['bytes']): string {
  const bytes = Array.isArray(content) ? pdf(content) : content;
  const known = files.find(f => f.documentName === documentName);
  if (known) known.bytes = bytes;
  const { _id } = known ?? files.add({ _id: newId(), documentName, file_name: documentName, mime: 'application/pdf', bytes });
  return fileUrl(call, _id);
}

/** Stores an uploaded file and returns its URL and id. */
export function storeFile(here: PlatformOrigin, { name, mime, bytes }: SentFile) {
  if (!bytes.length) refuse('This file is empty');
  const localFileName = name.replace(/(\.\w+)?$/, '-1$1');
  const file = files.add({ _id: newId(), file_name: name, localFileName, mime, bytes });
  return { mediaURL: fileUrl(here, file._id), mediaId: file._id, localFileName };
}
