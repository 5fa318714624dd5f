import { Injectable } from '@angular/core';
import { webAddress } from './outside';
import { dataUrl } from './picture-source';
import { isAndroid, isPhone } from './phone';

/** A name from outside, fit for a file: its last part, without control characters. */
export function safeFileName(name: string | null | undefined): string {
  const last = (name ?? '').split(/[\\/]/).pop() ?? '';
  // eslint-disable-next-line no-control-regex
  const clean = last.replace(/[\u0000-\u001f\u007f]/g, '').trim();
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
    const answer = await fetch(address);
    if (!answer.ok) throw new Error(`The file could not be loaded (${answer.status})`);
    return answer.blob();
  }
  /** Fetches a stored file and saves it. Answers what `open` takes. */
  async saveFrom(address: string, name: string): Promise<string> {
    return isPhone() ? this.write(await this.ask(address), name) : this.save(await this.read(address), name);
  }

  async save(file: Blob, name: string): Promise<string> {
    if (isPhone()) return this.write((await dataUrl(file)).split(',')[1], name);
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
    const { status, data } = await CapacitorHttp.get({ url, responseType: 'blob' });
    if (status < 200 || status > 299) throw new Error(`The file could not be loaded (${status})`);
    return data as string;
  }

  private async write(data: string, name: string): Promise<string> {
    const { Directory, Filesystem } = await import('@capacitor/filesystem');
    const fileName = safeFileName(name);
    const documents = { path: fileName, directory: Directory.Documents, data, recursive: true };
    if (!isAndroid()) return (await Filesystem.writeFile(documents)).uri;
    try {
      const downloads = { ...documents, path: `Download/${fileName}`, directory: Directory.ExternalStorage };
      return (await Filesystem.writeFile(downloads)).uri;
    } catch {
      // Some phones keep that folder for the system, or hold a file of that name from an earlier installation.
      return (await Filesystem.writeFile(documents)).uri;
    }
  }
}
