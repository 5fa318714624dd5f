import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import type { StoredFile } from '@app/records/app';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { settle } from '../../test-session';
import { Uploads } from './uploads';
import { translate } from './words';

const pick = (...names: string[]) =>
  ({ target: { files: names.map(name => new File(['x'], name, { type: 'text/plain' })), value: '' } }) as never;
const stored = (id: string): StoredFile => ({ mediaId: id, mediaURL: `/files/${id}` });

function open() {
  const requests: { names: string[]; answer: Subject<StoredFile[]> }[] = [];
  const multipleFileUpload = (form: FormData) => {
    const answer = new Subject<StoredFile[]>();
    requests.push({ names: form.getAll('files').map(file => (file as File).name), answer });
    return answer;
  };
  const presentToast = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: UtilService, useValue: { presentToast } },
      { provide: WebService, useValue: { multipleFileUpload } },
    ],
  });
  return { uploads: TestBed.runInInjectionContext(() => new Uploads()), requests, presentToast };
}
const answer = async (of: Subject<StoredFile[]>, ...ids: string[]) => {
  of.next(ids.map(stored));
  of.complete();
  await settle();
};

it('keeps the order in which files were picked, and retries a failed one alone', async () => {
  const { uploads, requests } = open();
  uploads.selectDocument(pick('a', 'b'));
  uploads.selectDocument(pick('c'));
  await answer(requests[1].answer, 'c');
  requests[0].answer.error({ status: 0 });
  await uploads.settled();
  expect(uploads.all().map(u => u.state)).toEqual(['failed', 'failed', 'sent']);
  const all = uploads.all();
  uploads.retry(all[1]);
  uploads.remove(all[0]);
  expect(requests[2].names).toEqual(['b']);
  await answer(requests[2].answer, 'b');
  expect(uploads.sent.map(file => file.media_id)).toEqual(['b', 'c']);
});

it('accepts at most five files at a time', () => {
  const { uploads, requests, presentToast } = open();
  uploads.selectDocument(pick(...'abcdef'));
  expect([uploads.all().length, requests.length]).toEqual([0, 0]);
  expect(presentToast).toHaveBeenCalledWith(translate('You can upload upto 5 images at a time'));
});

it('has a longer timeout for a large file', async () => {
  vi.useFakeTimers();
  const { uploads } = open();
  uploads.selectDocument({ target: { files: [new File(['x'], 'a'), new File([new Uint8Array(3e6)], 'b')], value: '' } } as never);
  await vi.advanceTimersByTimeAsync(120_000);
  expect(uploads.isSending).toBe(true);
  await vi.advanceTimersByTimeAsync(120_000);
  expect(uploads.hasFailed).toBe(true);
});
