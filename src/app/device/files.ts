import { Injectable } from '@angular/core';
import type { Directory as PhoneFolder } from '@capacitor/filesystem';
import { REQUEST_TIMEOUT } from '@app/core/pending-request';
import { webAddress } from './outside';
import { dataUrl } from './picture-source';
import { isAndroid, isNativeApp } from './phone';

/** Invisible characters, such as control characters and direction marks, which can make an "apk" look like a PDF. */
const INVISIBLE_CHARACTERS = /[\p{Cc}\p{Cf}\p{Zl}\p{Zp}\p{Default_Ignorable_Code_Point}]/gu;

/** Makes a file name from outside safe to save and to display: only its last part, without invisible characters. */
export function safeFileName(name: string | null | undefined): string {
  const last = (name ?? '').split(/[\\/]/).pop() ?? '';
  const clean = last.replace(INVISIBLE_CHARACTERS, '').trim();
  return ['', '.', '..'].includes(clean) ? 'document' : clean;
}

/** The name of a stored file, from its address or as it was picked: "https://…/invoice%207.PDF?key=1" is "invoice 7.PDF". */
export function fileName(stored: string | null | undefined): string {
  const address = webAddress(stored);
  if (!address) return safeFileName(stored);
  const { pathname } = new URL(address);
  try {
    return safeFileName(decodeURIComponent(pathname));
  } catch {
    return safeFileName(pathname);
  }
}

/** The file extension in lower case: "pdf", "jpg"; empty if there is none. */
export const fileExtension = (stored: string | null | undefined): string => /\.(\w+)$/.exec(fileName(stored))?.[1].toLowerCase() ?? '';

/** Saves files where users look for them: "Download" on Android, the documents on iOS, the downloads of a browser. */
@Injectable({ providedIn: 'root' })
export class Files {
  /**
   * The content of a stored file. An HTTP error fails, and is never returned as a file. The request contains no session
   * data, because some files are stored by other companies.
   */
  async read(address: string): Promise<Blob> {
    // The app's own server would respond to anything else with the app itself.
    if (!/^(https?|blob|data):/i.test(address)) throw new Error('Not the address of a file');
    if (isNativeApp() && webAddress(address)) address = 'data:;base64,' + (await this.downloadNatively(address));
    // The timeout ends when the response begins, because a large file may take long.
    const controller = new AbortController();
    const timer = setTimeout(() => controller.abort(), REQUEST_TIMEOUT);
    const answer = await fetch(address, { signal: controller.signal }).finally(() => clearTimeout(timer));
    if (!answer.ok) throw new Error(`The file could not be loaded (${answer.status})`);
    return answer.blob();
  }
  /** Downloads a stored file and saves it. Returns what `open` needs. */
  async saveFrom(address: string, name: string): Promise<string> {
    return isNativeApp() ? this.write(await this.downloadNatively(address), name) : this.save(await this.read(address), name);
  }

  /** With `isReplacing` it overwrites the file of that name, because it is a newer version of it. */
  async save(file: Blob, name: string, { isReplacing = false } = {}): Promise<string> {
    if (isNativeApp()) return this.write((await dataUrl(file)).split(',')[1], name, isReplacing);
    const link = Object.assign(document.createElement('a'), { href: URL.createObjectURL(file), download: safeFileName(name) });
    link.click();
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
    return link.href;
  }

  /** Shows a saved file in the phone's own viewer. In a browser there is nothing to do: the file is open or among the downloads. */
  async open(saved: string): Promise<void> {
    if (isNativeApp()) await (await import('@capacitor/file-viewer')).FileViewer.openDocumentFromLocalPath({ path: saved });
  }

  /** Uses the phone's native HTTP client, because the file servers don't allow requests from the app's origin. */
  private async downloadNatively(url: string): Promise<string> {
    const { CapacitorHttp } = await import('@capacitor/core');
    const { status, data } = await CapacitorHttp.get({
      url,
      responseType: 'blob',
      connectTimeout: REQUEST_TIMEOUT,
      readTimeout: REQUEST_TIMEOUT,
    });
    if (status < 200 || status > 299) throw new Error(`The file could not be loaded (${status})`);
    return data as string;
  }

  private async write(data: string, name: string, isReplacing = false): Promise<string> {
    const { Directory, Filesystem } = await import('@capacitor/filesystem');
    const writeTo = async (directory: PhoneFolder, folder = ''): Promise<string> => {
      const isThere = (path: string) =>
        Filesystem.stat({ path, directory }).then(
          () => true,
          () => false,
        );
      const wanted = folder + safeFileName(name);
      const path = isReplacing ? wanted : await freeName(wanted, isThere);
      return (await Filesystem.writeFile({ path, directory, data, recursive: true })).uri;
    };
    if (!isAndroid()) return writeTo(Directory.Documents);
    try {
      return await writeTo(Directory.ExternalStorage, 'Download/');
    } catch {
      // Some phones reserve that folder for the system, or have a file of that name from an earlier installation.
      return writeTo(Directory.Documents);
    }
  }
}

/** A second "invoice.pdf" becomes "invoice (2).pdf", as in a browser. */
export async function freeName(wanted: string, isThere: (name: string) => Promise<boolean>): Promise<string> {
  const [, stem, ending] = /^(.*?)(\.\w+)?$/s.exec(wanted)!;
  let name = wanted;
  for (let number = 2; await isThere(name); number++) name = `${stem} (${number})${ending ?? ''}`;
  return name;
}
