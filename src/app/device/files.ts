import { Injectable } from '@angular/core';
import { dataUrl } from './picture-source';
import { isPhone } from './phone';

/** A name from outside, fit for a file: its last part, without control characters. */
export function safeFileName(name: string | null | undefined): string {
  const last = (name ?? '').split(/[\\/]/).pop() ?? '';
  // eslint-disable-next-line no-control-regex
  const clean = last.replace(/[\u0000-\u001f\u007f]/g, '').trim();
  return ['', '.', '..'].includes(clean) ? 'document' : clean;
}

/** Saves files where users look for them: "Download" on Android, the documents on iOS, the downloads of a browser. */
@Injectable({ providedIn: 'root' })
export class Files {
  /** Fetches a stored file and saves it. An error answer is a failure, never a file. */
  async saveFrom(address: string, name: string): Promise<void> {
    const answer = await fetch(address);
    if (!answer.ok) throw new Error(`The file could not be loaded (${answer.status})`);
    await this.save(await answer.blob(), name);
  }

  async save(file: Blob, name: string): Promise<void> {
    const fileName = safeFileName(name);
    if (!isPhone()) {
      const link = Object.assign(document.createElement('a'), { href: URL.createObjectURL(file), download: fileName });
      link.click();
      setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
      return;
    }
    const { Directory, Filesystem } = await import('@capacitor/filesystem');
    const { Capacitor } = await import('@capacitor/core');
    const android = Capacitor.getPlatform() === 'android';
    await Filesystem.writeFile({
      path: android ? `Download/${fileName}` : fileName,
      directory: android ? Directory.ExternalStorage : Directory.Documents,
      data: (await dataUrl(file)).split(',')[1],
      recursive: true,
    });
  }
}
