import { Injectable } from '@angular/core';
import type { Directory as PhoneFolder } from '@capacitor/filesystem';
import { SILENCE } from '@app/core/patience';
import { webAddress } from './outside';
import { dataUrl } from './picture-source';
import { isAndroid, isPhone } from './phone';

/** Control characters, direction marks and all else that shows nothing, but can make an "apk" look like a PDF. */
const UNSEEN = /[\p{Cc}\p{Cf}\p{Zl}\p{Zp}\p{Default_Ignorable_Code_Point}]/gu;

/** A name from outside, fit for a file and to be shown: its last part, without what nobody sees. */
export function safeFileName(name: string | null | undefined): string {
  const last = (name ?? '').split(/[\\/]/).pop() ?? '';
  const clean = last.replace(UNSEEN, '').trim();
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

/** What a name says of its file, in small letters: "pdf", "jpg"; empty when it says nothing. */
export const fileKind = (stored: string | null | undefined): string => /\.(\w+)$/.exec(fileName(stored))?.[1].toLowerCase() ?? '';

/** Saves files where users look for them: "Download" on Android, the documents on iOS, the downloads of a browser. */
@Injectable({ providedIn: 'root' })
export class Files {
  /**
   * The content of a stored file. An error answer is a failure, never a file. The request carries nothing of the
   * session: files lie with others too.
   */
  async read(address: string): Promise<Blob> {
    // The app's own server would answer anything else with the app.
    if (!/^(https?|blob|data):/i.test(address)) throw new Error('Not the address of a file');
    if (isPhone() && webAddress(address)) address = 'data:;base64,' + (await this.ask(address));
    // However long the file takes, somebody has to begin.
    const waiting = new AbortController();
    const silence = setTimeout(() => waiting.abort(), SILENCE);
    const answer = await fetch(address, { signal: waiting.signal }).finally(() => clearTimeout(silence));
    if (!answer.ok) throw new Error(`The file could not be loaded (${answer.status})`);
    return answer.blob();
  }
  /** Fetches a stored file and saves it. Answers what `open` takes. */
  async saveFrom(address: string, name: string): Promise<string> {
    return isPhone() ? this.write(await this.ask(address), name) : this.save(await this.read(address), name);
  }

  /** `isReplacing`: the same file is saved again, and not another one of its name. */
  async save(file: Blob, name: string, { isReplacing = false } = {}): Promise<string> {
    if (isPhone()) return this.write((await dataUrl(file)).split(',')[1], name, isReplacing);
    const link = Object.assign(document.createElement('a'), { href: URL.createObjectURL(file), download: safeFileName(name) });
    link.click();
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
    return link.href;
  }

  /** Shows a saved file in the phone's own viewer. A browser has done so already, or keeps it among its downloads. */
  async open(saved: string): Promise<void> {
    if (isPhone()) await (await import('@capacitor/file-viewer')).FileViewer.openDocumentFromLocalPath({ path: saved });
  }

  /** Asked by the phone itself, since the hosts of files don't know the app's own origin. */
  private async ask(url: string): Promise<string> {
    const { CapacitorHttp } = await import('@capacitor/core');
    const { status, data } = await CapacitorHttp.get({ url, responseType: 'blob', connectTimeout: SILENCE, readTimeout: SILENCE });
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
      // Some phones keep that folder for the system, or hold a file of that name from an earlier installation.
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
