import { Injectable } from '@angular/core';
import { dataUrl } from './picture-source';
import { safeFileName } from './files';
import { isNativeApp } from './phone';

interface SharedContent {
  title?: string;
  text?: string;
  url?: string;
  /** A picture or document that is shared together with the text. */
  file?: File;
}

/** Passes texts and files on to other apps, or copies a text. */
@Injectable({ providedIn: 'root' })
export class Share {
  /** False if the browser doesn't allow copying. */
  async copy(text: string): Promise<boolean> {
    try {
      if (isNativeApp()) await (await import('@capacitor/clipboard')).Clipboard.write({ string: text });
      else await navigator.clipboard.writeText(text);
      return true;
    } catch {
      return false;
    }
  }

  /** Opens the share sheet. A browser that can't share the file gets only the text; one without a share sheet copies it. */
  async send({ file, ...words }: SharedContent): Promise<'shared' | 'copied' | 'cancelled'> {
    try {
      if (isNativeApp()) {
        const files = file && [await this.writeToCache(file)];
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
      // Browsers refuse if the user's last tap is too long ago, or if no app accepts the content. The text is then copied instead.
      if (isNativeApp()) throw error;
    }
    if (await this.copy([words.text, words.url].filter(Boolean).join('\n'))) return 'copied';
    throw new Error('This browser can neither share nor copy');
  }

  /** Other apps read a shared file by its address, so it is written to the phone's cache. */
  private async writeToCache(file: File): Promise<string> {
    const { Directory, Filesystem } = await import('@capacitor/filesystem');
    const data = (await dataUrl(file)).split(',')[1];
    return (await Filesystem.writeFile({ path: safeFileName(file.name), directory: Directory.Cache, data })).uri;
  }
}
