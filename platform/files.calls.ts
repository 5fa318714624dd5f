// Uploads, and the files that pages and partners open.

import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { RawResponse, type Area, type Call, type PlatformOrigin, allowGuests, type SentFile } from './endpoint';
import { fileUrl, files, storeFile } from './files';
import { draw } from './hosted/pictures';
import { notFound, refuse } from './world';

const root = fileURLToPath(new URL('..', import.meta.url));
const storeOne = (here: PlatformOrigin, sent: SentFile[]) => (sent.length ? storeFile(here, sent[0]) : refuse('This file is empty'));

const area: Area = {
  'POST DAM/files': call => storeOne(call, call.files),
  'POST DAM/files/multiple': call => call.files.map(file => storeFile(call, file)),
  'POST DAM/files/kyc': call => storeOne(call, call.files),
  'POST DAM/files/presigned-urls': (call: Call<'getPresignedUrl'>) => ({
    data: { preSignedURL: fileUrl(call, files.need(call.body.mediaId)._id) },
  }),
  // Pictures and videos in hosted texts.
  'GET DAM/media/:name': allowGuests(({ params }) => {
    if (params['name'] === 'lane.webm')
      return new RawResponse(readFileSync(`${root}platform/hosted/lane.webm`), { 'content-type': 'video/webm' });
    const drawing = draw(params['name'].replace(/\.svg$/, ''));
    if (!drawing) notFound('This picture does not exist');
    return new RawResponse(drawing, { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=3600' });
  }),
  // Pictures and documents are served without a token.
  'GET DAM/files/:id/:name': allowGuests(({ params }) => {
    const { bytes, path, mime } = files.need(params['id']);
    const content = typeof bytes === 'function' ? bytes() : bytes;
    return new RawResponse(content ?? readFileSync(root + path), { 'content-type': mime });
  }),
};
export default area;
