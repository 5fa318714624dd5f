import type { PaymentProof } from '@app/records/orders';
import type { Call } from './area';
import { pdf } from './pdf';
import { idOf, refuse, table } from './world';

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
const GOODS = [
  'cashew', 'cotton', 'cumin', 'general', 'oil', 'onion', 'pepper', 'rice', 'steel', 'turmeric', 'chilli', 'fruit', 'pulses', 'spices',
  'tea',
]; // prettier-ignore

const CERTIFICATE = pdf(['Certificate of origin', 'Goods: Turmeric finger, double polished', 'Quantity: 48 MT', 'Origin: India']);
const PACKING_LIST = pdf(['Packing list', 'Bags: 180 of 50 kg']);

export const files = table<StoredFile>('file', 42, () => [
  ...GOODS.map(name => ({ file_name: `${name}.svg`, mime: 'image/svg+xml', size: 0, path: `src/assets/goods/${name}.svg` })),
  { file_name: 'certificate-of-origin.pdf', mime: 'application/pdf', size: CERTIFICATE.length, bytes: CERTIFICATE },
  { file_name: 'lane.webm', mime: 'video/webm', size: 39645, path: 'platform/hosted/lane.webm' },
  { file_name: 'packing-list.pdf', mime: 'application/pdf', size: PACKING_LIST.length, bytes: PACKING_LIST },
]);

/** A document and a film for records that need one. */
export const SAMPLE_PDF = idOf('file', GOODS.length + 1);
export const SAMPLE_VIDEO = idOf('file', GOODS.length + 2);
export const PACKING_LIST_PDF = idOf('file', GOODS.length + 3);

/** The id of the drawing of a kind of goods. */
export const goodsPicture = (name: string): string => idOf('file', GOODS.indexOf(name) + 1);

/** What a view needs besides the record: the world, and the address under which its files answer. */
export type Here = Pick<Call, 'origin'>;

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

export const proofsHere = (here: Here, sent: readonly PaymentProof[] = []): PaymentProof[] =>
  sent.map(({ mediaDetail, ...proof }) => ({
    ...proof,
    mediaDetail: { ...mediaDetail, mediaUrl: addressHere(here, mediaDetail.mediaUrl) },
  }));

/** The form in which most records show their media. */
export function viewMedia(here: Here, media: readonly StoredMedia[] = []) {
  return media.map(({ file, type, visibility }) => {
    const location = addressOf(here, file);
    return { type, visibility, media_id: { _id: file, location, media_url: location, file_name: files.get(file)?.file_name } };
  });
}

/** Forms name an uploaded file in several ways; what counts is its id. Entries of files that nobody uploaded are dropped. */
export function takeMedia(sent: unknown): StoredMedia[] {
  return [sent ?? []].flat().flatMap(entry => {
    const { media_id, mediaId, file: stored, type = 'display_picture', visibility } = (entry ?? {}) as Record<string, unknown>;
    const id = media_id ?? mediaId ?? stored;
    const file = files.get(id && typeof id === 'object' ? (id as { _id?: string })._id : id);
    return file ? [{ file: file._id, type: String(type), visibility: visibility as string | undefined }] : [];
  });
}
