import { once } from 'node:events';
import { type IncomingMessage, request } from 'node:http';
import { json } from 'node:stream/consumers';
import { expect, it } from 'vitest';
import { MAX_FILE_SIZE } from '@app/core/file-size';
import { platform } from './test-platform';

async function upload(path: string, files: [field: string, name: string, type: string, text: string][]) {
  const form = new FormData();
  for (const [field, name, type, text] of files) form.append(field, new File([text], name, { type }));
  form.append('type', 'public');
  const authorization = `Bearer ${platform.dev.signIn('meena')['accessToken']}`;
  return fetch(`${platform.origin}/dam/files${path}`, { method: 'POST', body: form, headers: { authorization } });
}

it('serves uploaded files to everybody who has their URLs, which come in the order of the upload', async () => {
  const stored = (await (
    await upload('/multiple', [
      ['files', 'first.png', 'image/png', 'one'],
      ['files', '100% of 2?.png', 'image/png', 'two'],
    ])
  ).json()) as { mediaURL: string; mediaId: string }[];
  const read = await Promise.all(stored.map(f => fetch(f.mediaURL, { headers: { origin: 'http://elsewhere.test' } })));
  expect(await Promise.all(read.map(r => r.text()))).toEqual(['one', 'two']);
  expect(read[0].headers.get('access-control-allow-origin')).toBe('*');
});

it('refuses a file of more than 64 MB with a message, before the upload is complete', async () => {
  const headers = { 'content-type': 'multipart/form-data; boundary=x', 'content-length': MAX_FILE_SIZE + 1 };
  const sending = request(`${platform.origin}/dam/files`, { method: 'POST', headers });
  sending.on('error', () => undefined).flushHeaders();
  const [answer] = (await once(sending, 'response')) as [IncomingMessage];
  expect([answer.statusCode, await json(answer)]).toEqual([413, expect.objectContaining({ message: 'File size is too large' })]);
  sending.destroy();
});

it('refuses an upload without a file', async () => {
  expect((await upload('', [])).status).toBe(400);
});
