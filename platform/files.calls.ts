import { randomBytes } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { Answer, type Area, type Call, open, type SentFile } from './area';
import { addressOf, files, type Here } from './files';
import { draw } from './hosted/pictures';
import { pdf } from './pdf';
import { notFound, refuse } from './world';

const root = fileURLToPath(new URL('..', import.meta.url));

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
const storeOne = (here: Here, sent: SentFile[]) => (sent.length ? storeFile(here, sent[0]) : refuse('No file was sent'));

const area: Area = {
  'POST DAM/files': call => storeOne(call, call.files),
  'POST DAM/files/multiple': call => call.files.map(file => storeFile(call, file)),
  'POST DAM/files/kyc': call => storeOne(call, call.files),
  'POST DAM/files/presigned-urls': call => ({ data: { preSignedURL: addressOf(call, files.need(call.body.mediaId)._id) } }),
  // Pictures and films of hosted texts.
  'GET DAM/media/:name': open(({ params }) => {
    if (params['name'] === 'lane.webm')
      return new Answer(readFileSync(`${root}platform/hosted/lane.webm`), { 'content-type': 'video/webm' });
    const drawing = draw(params['name'].replace(/\.svg$/, ''));
    if (!drawing) notFound('This picture does not exist');
    return new Answer(drawing, { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=3600' });
  }),
  // Pictures and documents are shown without a token.
  'GET DAM/files/:id/:name': open(({ params }) => {
    const file = files.need(params['id']);
    return new Answer(file.bytes ?? readFileSync(root + file.path), { 'content-type': file.mime });
  }),
};
export default area;
