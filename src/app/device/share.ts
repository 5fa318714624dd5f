import { Injectable } from '@angular/core';
import { dataUrl } from './picture-source';
import { safeFileName } from './files';
import { isPhone } from './phone';

export interface Shared {
  title?: string;
  text?: string;
  url?: string;
  /** A picture or document beside the words, with its name. */
  file?: File;
}

@Injectable({ providedIn: 'root' })
export class Share {
  /** False when the browser doesn't let the app copy. */
  async copy(text: string): Promise<boolean> {
    try {
      if (isPhone()) await (await import('@capacitor/clipboard')).Clipboard.write({ string: text });
      else await navigator.clipboard.writeText(text);
      return true;
    } catch {
      return false;
    }
  }

  /** Opens the share sheet. Where a browser has none, the words are copied, and the answer says so. */
  async send({ file, ...words }: Shared): Promise<'shared' | 'copied' | 'cancelled'> {
    try {
      if (isPhone()) {
        const files = file && [await this.passedOn(file)];
        await (await import('@capacitor/share')).Share.share({ ...words, files });
        return 'shared';
      }
      const all = file && navigator.canShare?.({ files: [file] }) ? { ...words, files: [file] } : words;
      if (navigator.share) {
        await navigator.share(all);
        return 'shared';
      }
    } catch (error) {
      if (error instanceof Error && /cancel|abort/i.test(error.name + error.message)) return 'cancelled';
      // Browsers refuse when the tap lies too far back, or when nothing can take the words.
      if (isPhone()) throw error;
    }
    if (await this.copy([words.text, words.url].filter(Boolean).join('\n'))) return 'copied';
    throw new Error('This browser can neither share nor copy');
  }

  /** Other apps read a file by its address, so it lies in the phone's cache for them. */
  private async passedOn(file: File): Promise<string> {
    const { Directory, Filesystem } = await import('@capacitor/filesystem');
    const data = (await dataUrl(file)).split(',')[1];
    return (await Filesystem.writeFile({ path: safeFileName(file.name), directory: Directory.Cache, data })).uri;
  }
}
