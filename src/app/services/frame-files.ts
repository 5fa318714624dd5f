import { inject, Injectable, type OnDestroy } from '@angular/core';
import { translate } from '@app/core/words';
import type { FrameBridgeMessage } from '@app/core/frame-bridge';
import { fileExtension, fileName, Files } from '@app/device/files';
import { webAddress } from '@app/device/outside';
import { isNativeApp } from '@app/device/phone';
import { UtilService } from './util.service';

/** Saves and opens the files that an embedded module sends. Each page with such a frame has its own instance. */
@Injectable()
export class FrameFiles implements OnDestroy {
  private readonly files = inject(Files);
  private readonly util = inject(UtilService);
  private timer?: ReturnType<typeof setTimeout>;

  ngOnDestroy(): void {
    clearTimeout(this.timer);
  }

  /** Modules may send the same file several times in a row, so this is debounced: only the last one is saved. */
  handleMessage({ uploadedDocDownload, res, fileBlob }: FrameBridgeMessage): void {
    const file = res || fileBlob;
    if (uploadedDocDownload) this.saveDebounced(() => this.fetchFile(uploadedDocDownload.res));
    else if (file instanceof Blob) this.saveDebounced(() => this.downloadFile(file));
  }
  private saveDebounced(save: () => Promise<void>): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => void save().catch(() => this.util.presentToast(translate('Failed to save file'))));
  }

  private async fetchFile(address?: string): Promise<void> {
    const safe = webAddress(address);
    if (!safe) throw new Error('Not a web address');
    await this.downloadFile(await this.files.read(safe), fileName(safe));
  }

  async downloadFile(file: Blob, name?: string): Promise<void> {
    await this.files.open(await this.files.save(file, this.nameFor(file, name)));
    void this.util.presentToast(translate('Downloaded successfully'));
  }
  /** On a phone the file keeps its own name, if it has one. In a browser the name contains the time. */
  private nameFor(file: Blob & { name?: string }, name?: string): string {
    const now = Date.now();
    if (isNativeApp()) return file.name || `Document_${now}.${fileExtension(name) || 'pdf'}`;
    return name ? `${now}${name}` : `File ${now}.${file.type.split(/[/;]/)[1] || 'pdf'}`;
  }
}
