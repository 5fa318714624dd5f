import { inject, signal } from '@angular/core';
import { Sending } from '@app/core/sending';
import type { MediaItem } from '@app/records/people';
import { UtilService } from '@app/services/util.service';

/** The editable list of a business's covers, newest first. `app-covers` renders it. */
export class Covers {
  readonly media = signal<MediaItem[]>([]);
  /** Quiet because `uploadBase64File` shows its own error message. */
  readonly uploading = new Sending({ isQuiet: true });
  /** Whether there are unsaved additions or removals. */
  readonly isChanged = signal(false);
  private readonly util = inject(UtilService);

  /** `type`: the platform stores covers from forms as "business_card", and those chosen only for the business's page as "gallery". */
  constructor(private readonly type: 'gallery' | 'business_card') {}

  fill(media: readonly MediaItem[]): void {
    this.media.set([...media]);
    this.isChanged.set(false);
  }
  async pickImage(): Promise<void> {
    if (this.uploading.isBusy()) return;
    const picture = await this.util.imagePicker();
    const file = picture && (await this.uploading.send(() => this.util.uploadBase64File(picture)));
    if (!file) return;
    this.media.update(media => [{ media_id: file.mediaId, mediaURL: file.mediaURL, type: this.type }, ...media]);
    this.isChanged.set(true);
  }
  deletemedia(index: number): void {
    this.media.update(media => media.filter((_, i) => i !== index));
    this.isChanged.set(true);
  }
}
