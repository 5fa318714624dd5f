import { inject, Injectable, type OnDestroy } from '@angular/core';
import { translate } from '@app/core/words';
import type { FrameBridgeMessage } from '@app/core/framed';
import { fileName, Files } from '@app/device/files';
import { webAddress } from '@app/device/outside';
import { isPhone } from '@app/device/phone';
import { UtilService } from './util.service';

/** Saves and opens the files that a framed module hands over. Each page that shows one has its own. */
@Injectable()
export class FrameFiles implements OnDestroy {
  private readonly files = inject(Files);
  private readonly util = inject(UtilService);
  private timer?: ReturnType<typeof setTimeout>;

  ngOnDestroy(): void {
    clearTimeout(this.timer);
  }

  /** Modules may send the same file several times at once: of such a burst the last one is saved. */
  take({ uploadedDocDownload, res, fileBlob }: FrameBridgeMessage): void {
    const file = res || fileBlob;
    if (uploadedDocDownload) this.soon(() => this.fetchFile(uploadedDocDownload.res));
    else if (file instanceof Blob && !this.util.isDownloadPopupAvailable) this.soon(() => this.downloadFile(file));
  }
  private soon(save: () => Promise<void>): void {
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
  /** A phone replaces a file of the same name, a browser keeps them all among its downloads. */
  private nameFor(file: Blob & { name?: string }, name?: string): string {
    const now = Date.now();
    if (isPhone()) return file.name || `Document_${now}.pdf`;
    return name ? `${now}${name}` : `File ${now}.${file.type.split(/[/;]/)[1] || 'pdf'}`;
  }
}
