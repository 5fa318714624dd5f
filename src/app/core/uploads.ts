import { DestroyRef, inject, signal } from '@angular/core';
import { map, type Observable, Subject } from 'rxjs';
import { fileExtension, safeFileName } from '@app/device/files';
import { smallerPicture } from '@app/device/picture-source';
import type { StoredFile } from '@app/records/app';
import type { Media } from '@app/records/people';
import { dataURItoBlob } from '@app/services/util/data-url';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { PendingRequest, sendTimeout } from './pending-request';
import { pictureAddress } from './pictures';
import { serverMessage } from './server-message';
import { translate } from './words';

/** Revokes the URL of a picked picture, because the browser keeps the picture in memory until then. */
function revokePicture({ picture }: Upload): void {
  if (picture?.startsWith('blob:')) URL.revokeObjectURL(picture);
}

/** A file that is stored on the server. */
export interface Uploaded {
  name: string;
  /** Its name on the server. */
  localFileName?: string;
  media_id: string;
  mediaURL: string;
  /** Its MIME type and size, as far as they are known. */
  mime?: string;
  size?: number;
}

/** A record's file, for a form that edits the record. */
export function toUploaded(media: Media): Uploaded[] {
  const media_id = media.media_id?._id;
  return media_id ? [{ name: '', media_id, mediaURL: pictureAddress(media) ?? '' }] : [];
}

export interface Upload {
  readonly name: string;
  readonly mime: string;
  readonly size?: number;
  /** The URL of the picture, if the file is one. */
  readonly picture?: string;
  /** The file itself, if it was picked on this phone. */
  readonly file?: Blob;
  /** "kept": the file stays on the phone until the page sends it. */
  readonly state: 'kept' | 'sending' | 'sent' | 'failed';
  readonly error?: string;
  readonly sent?: Uploaded;
}

type Send = () => Observable<StoredFile>;

const MAX_FILES = 5;
const isPicture = (mime: string): boolean => /^image\/(?!svg)/.test(mime);
const isDocument = (address: string): boolean => /^(pdf|docx?|xlsx?)$/.test(fileExtension(address));

/**
 * The files of a form. They keep their order, and are uploaded as soon as they are picked, unless the page sends them later.
 * The page itself creates this, so that the files stay when the user leaves a step of the form. `ui/pictures` and `ui/documents` show them.
 *
 *   readonly pictures = new Uploads();
 *   await this.pictures.settled();   body.media = this.pictures.sent.map(…);
 */
export class Uploads {
  readonly all = signal<Upload[]>([]);
  /** Emits when a file was added, uploaded or removed, so that the page can save its draft. */
  readonly changed = new Subject<void>();

  protected readonly util = inject(UtilService);
  private readonly web = inject(WebService);
  private readonly retries = new Map<Upload, Send>();
  private readonly underWay = new Set<Promise<void>>();

  /** `sendOne`: uploads a single document. Without it several files are uploaded in one request. "later" leaves the sending to the page. */
  constructor(private readonly sendOne?: ((form: FormData) => Observable<StoredFile>) | 'later') {
    inject(DestroyRef).onDestroy(() => this.all().forEach(revokePicture));
  }

  /** The files that the page has yet to send, in order. */
  get kept(): Blob[] {
    return this.all().flatMap(upload => (upload.state === 'kept' && upload.file) || []);
  }
  /** The uploaded files, in order. */
  get sent(): Uploaded[] {
    return this.all().flatMap(upload => upload.sent ?? []);
  }
  get isSending(): boolean {
    return this.all().some(upload => upload.state === 'sending');
  }
  get hasFailed(): boolean {
    return this.all().some(upload => upload.state === 'failed');
  }

  /** Resolves when no upload is under way any more. Some may have failed. */
  async settled(): Promise<void> {
    while (this.underWay.size) await Promise.all(this.underWay);
  }

  /** Adds files that were uploaded before: from a draft, or from the record that the form edits. */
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

  /** Adds one picture, from the phone's library unless `pick` gets it in another way. */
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
    // Clears the input, so that the user can choose the same file again.
    input.value = '';
    if (!files.length) return;
    const { sendOne } = this;
    if (sendOne === 'later') return this.keep(files.slice(0, 1));
    if (sendOne) return this.start(files.slice(0, 1), ([file]) => sendOne(formDataOf('file', [file])).pipe(map(sent => [sent])));
    if (files.length > MAX_FILES) return void this.util.presentToast(translate('You can upload upto 5 images at a time'));
    this.start(files, some => this.web.multipleFileUpload(formDataOf('files', some)));
  }

  retry(upload: Upload): void {
    const send = this.retries.get(upload);
    if (upload.state !== 'failed' || !send) return;
    void this.send([upload], () => send().pipe(map(file => [file])));
  }

  remove(upload: Upload): void {
    this.all.update(all => all.filter(other => other !== upload));
    this.retries.delete(upload);
    revokePicture(upload);
    this.changed.next();
  }

  /** Removes all files, for a form that starts again. */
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
    added.forEach((upload, i) => this.retries.set(upload, () => send([files[i]]).pipe(map(([file]) => file))));
    void this.util.presentToast(
      translate('Upload in progress...'),
      this.send(added, () => send(files)),
    );
  }

  private send(uploads: readonly Upload[], request: () => Observable<StoredFile[]>): Promise<void> {
    for (const upload of uploads) this.change(upload, { state: 'sending', error: undefined });
    const work = this.sendAndUpdate(uploads, request).finally(() => this.underWay.delete(work));
    this.underWay.add(work);
    return work;
  }
  private async sendAndUpdate(uploads: readonly Upload[], request: () => Observable<StoredFile[]>): Promise<void> {
    let files: (StoredFile | undefined)[] = [];
    let error = serverMessage(undefined);
    try {
      files = (await new PendingRequest().send(request(), sendTimeout(uploads))) ?? [];
    } catch (failure) {
      error = serverMessage(failure);
    }
    uploads.forEach((upload, i) => {
      const file = files[i];
      if (!file?.mediaId) return this.change(upload, { state: 'failed', error });
      const { name, mime, size } = upload;
      const { localFileName, mediaId: media_id, mediaURL } = file;
      const sent = { name: name || safeFileName(localFileName), localFileName, mime, size, media_id, mediaURL };
      this.change(upload, { state: 'sent', sent });
    });
    this.changed.next();
  }
  /** Changes the upload in place, because the page and `retries` refer to this object. The array is a new one, so that the page updates. */
  private change(upload: Upload, changes: Partial<Upload>): void {
    Object.assign(upload, changes);
    this.all.update(all => [...all]);
  }
}

export function formDataOf(field: string, files: readonly Blob[]): FormData {
  const form = new FormData();
  for (const file of files) form.append(field, file);
  form.append('type', 'public');
  form.append('epic', 'qindral');
  return form;
}
