import { DestroyRef, inject, signal } from '@angular/core';
import { map, type Observable, Subject } from 'rxjs';
import { fileKind, safeFileName } from '@app/device/files';
import { smallerPicture } from '@app/device/picture-source';
import type { StoredFile } from '@app/records/app';
import type { Media } from '@app/records/people';
import { dataURItoBlob } from '@app/services/util/data-url';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { Patience, sendingTime } from './patience';
import { pictureAddress } from './pictures';
import { serverMessage } from './server-message';
import { translate } from './words';

/** The browser keeps a picked picture in memory until its address is given back. */
function letGo({ picture }: Upload): void {
  if (picture?.startsWith('blob:')) URL.revokeObjectURL(picture);
}

/** A file that the platform has. */
export interface Uploaded {
  name: string;
  media_id: string;
  mediaURL: string;
  /** Its MIME type and size, as far as they are known. */
  mime?: string;
  size?: number;
}

/** A file of a record, for a form that begins with it. */
export function asUploaded(media: Media): Uploaded[] {
  const media_id = media.media_id?._id;
  return media_id ? [{ name: '', media_id, mediaURL: pictureAddress(media) ?? '' }] : [];
}

export interface Upload {
  readonly name: string;
  readonly mime: string;
  readonly size?: number;
  /** The address of its picture, if it is one. */
  readonly picture?: string;
  /** As it was picked on this phone. */
  readonly file?: Blob;
  /** "kept": it stays on the phone until its page sends it. */
  readonly state: 'kept' | 'sending' | 'sent' | 'failed';
  /** Why it failed. */
  readonly why?: string;
  readonly sent?: Uploaded;
}

type Send = () => Observable<StoredFile>;

const MOST = 5;
const isPicture = (mime: string): boolean => /^image\/(?!svg)/.test(mime);
const isDocument = (address: string): boolean => /^(pdf|docx?|xlsx?)$/.test(fileKind(address));

/**
 * The files of a form: sent as soon as they are picked, kept in the order in which they were. The page makes one for
 * itself, so they outlive a step that is left; `ui/pictures` and `ui/documents` show them.
 *
 *   readonly pictures = new Uploads();
 *   await this.pictures.settled();   body.media = this.pictures.sent.map(…);
 */
export class Uploads {
  readonly all = signal<Upload[]>([]);
  /** Something was added, sent or removed: for the draft. */
  readonly changed = new Subject<void>();

  protected readonly util = inject(UtilService);
  private readonly web = inject(WebService);
  private readonly again = new Map<Upload, Send>();
  private readonly underWay = new Set<Promise<void>>();

  /** `sendOne`: where a single document goes. Without it several files go in one request; "later" keeps them for the page. */
  constructor(private readonly sendOne?: ((form: FormData) => Observable<StoredFile>) | 'later') {
    inject(DestroyRef).onDestroy(() => this.all().forEach(letGo));
  }

  /** What was picked and not sent, in order. */
  get kept(): Blob[] {
    return this.all().flatMap(upload => (upload.state === 'kept' && upload.file) || []);
  }
  /** What the platform has, in order. */
  get sent(): Uploaded[] {
    return this.all().flatMap(upload => upload.sent ?? []);
  }
  get isSending(): boolean {
    return this.all().some(upload => upload.state === 'sending');
  }
  get hasFailed(): boolean {
    return this.all().some(upload => upload.state === 'failed');
  }

  /** Ends when nothing is under way any more; some may have failed. */
  async settled(): Promise<void> {
    while (this.underWay.size) await Promise.all(this.underWay);
  }

  /** Puts back what was sent before: from a draft, or from the record that the form changes. */
  restore(files: readonly Uploaded[]): void {
    const kept = files.map((sent): Upload => ({
      name: sent.name,
      mime: sent.mime ?? '',
      size: sent.size,
      picture: (sent.mime ? isPicture(sent.mime) : !isDocument(sent.mediaURL)) ? sent.mediaURL : undefined,
      state: 'sent',
      sent,
    }));
    this.all.update(all => [...all, ...kept]);
  }

  /** One picture, of the phone's library unless another way to get one is given. */
  async pickImage(pick = () => this.util.imagePicker()): Promise<void> {
    const dataUrl = await pick();
    if (!dataUrl) return;
    const picture = dataURItoBlob(dataUrl);
    if (this.sendOne === 'later') return this.keep([await smallerPicture(picture)]);
    const form = new FormData();
    form.append('file', picture, 'Test.jpeg');
    this.start([picture], () => this.web.fileUpload(form).pipe(map(file => [file])));
  }

  /** For the `change` of a file input: `(change)="uploads.selectDocument($event)"`. */
  selectDocument(event: Event): void {
    const input = event.target as HTMLInputElement;
    const files = [...(input.files ?? [])];
    // The same file can be chosen again.
    input.value = '';
    if (!files.length) return;
    const { sendOne } = this;
    if (sendOne === 'later') return this.keep(files.slice(0, 1));
    if (sendOne) return this.start(files.slice(0, 1), ([file]) => sendOne(formOf('file', [file])).pipe(map(sent => [sent])));
    if (files.length > MOST) return void this.util.presentToast(translate('You can upload upto 5 images at a time'));
    this.start(files, some => this.web.multipleFileUpload(formOf('files', some)));
  }

  retry(upload: Upload): void {
    const send = this.again.get(upload);
    if (upload.state !== 'failed' || !send) return;
    void this.send([upload], () => send().pipe(map(file => [file])));
  }

  remove(upload: Upload): void {
    this.all.update(all => all.filter(other => other !== upload));
    this.again.delete(upload);
    letGo(upload);
    this.changed.next();
  }

  /** Takes away what was there, for a form that starts anew. */
  clear(): void {
    for (const upload of this.all()) this.remove(upload);
  }

  private add(files: readonly Blob[], state: 'kept' | 'sending'): Upload[] {
    const added = files.map((file): Upload => {
      const name = file instanceof File ? safeFileName(file.name) : '';
      const picture = isPicture(file.type) ? URL.createObjectURL(file) : undefined;
      return { name, mime: file.type, size: file.size, picture, file, state };
    });
    this.all.update(all => [...all, ...added]);
    return added;
  }
  private keep(files: readonly Blob[]): void {
    this.add(files, 'kept');
    this.changed.next();
  }
  private start(files: readonly Blob[], send: (files: readonly Blob[]) => Observable<StoredFile[]>): void {
    const added = this.add(files, 'sending');
    added.forEach((upload, i) => this.again.set(upload, () => send([files[i]]).pipe(map(([file]) => file))));
    void this.util.presentToast(
      translate('Upload in progress...'),
      this.send(added, () => send(files)),
    );
  }

  private send(uploads: readonly Upload[], ask: () => Observable<StoredFile[]>): Promise<void> {
    for (const upload of uploads) this.change(upload, { state: 'sending', why: undefined });
    const work = this.wait(uploads, ask).finally(() => this.underWay.delete(work));
    this.underWay.add(work);
    return work;
  }
  private async wait(uploads: readonly Upload[], ask: () => Observable<StoredFile[]>): Promise<void> {
    let files: (StoredFile | undefined)[] = [];
    let why = serverMessage(undefined);
    try {
      files = (await new Patience().answer(ask(), sendingTime(uploads))) ?? [];
    } catch (failure) {
      why = serverMessage(failure);
    }
    uploads.forEach((upload, i) => {
      const file = files[i];
      if (!file?.mediaId) return this.change(upload, { state: 'failed', why });
      const { name, mime, size } = upload;
      const sent = { name: name || safeFileName(file.localFileName), mime, size, media_id: file.mediaId, mediaURL: file.mediaURL };
      this.change(upload, { state: 'sent', sent });
    });
    this.changed.next();
  }
  /** It stays the same upload, which its page and `again` know it by; the list is a new one, so that it shows. */
  private change(upload: Upload, how: Partial<Upload>): void {
    Object.assign(upload, how);
    this.all.update(all => [...all]);
  }
}

export function formOf(field: string, files: readonly Blob[]): FormData {
  const form = new FormData();
  for (const file of files) form.append(field, file);
  form.append('type', 'public');
  form.append('epic', 'qindral');
  return form;
}
