import { Injectable } from '@angular/core';
import { isPhone } from './phone';

/** The address when it may be opened from a record: only the web's own kinds, whatever somebody stored. */
export function webAddress(address: string | null | undefined): string | undefined {
  const text = address?.trim() ?? '';
  return /^https?:\/\//i.test(text) && URL.canParse(text) ? text : undefined;
}

/** Everything that leaves the app: the browser, the dialler, the mail program. */
@Injectable({ providedIn: 'root' })
export class Outside {
  /** Opens a web address in the phone's browser or a new tab. False when it isn't one. */
  open(address: string | null | undefined): boolean {
    const safe = webAddress(address);
    if (!safe) return false;
    window.open(safe, isPhone() ? '_system' : '_blank', 'noopener');
    return true;
  }
  call(phone: string): void {
    this.leave('tel:' + phone.replace(/[^+\d]/g, ''));
  }
  mail(address: string): void {
    this.leave('mailto:' + encodeURIComponent(address).replace('%40', '@'));
  }

  /**
   * Shows a partner's page inside the app and ends when the user closes it. `loaded` hears of each page that opened,
   * as far as the phone tells.
   */
  async inApp(address: string, loaded?: () => void): Promise<void> {
    const safe = webAddress(address);
    if (!safe) throw new Error('Not a web address');
    if (!isPhone()) {
      const tab = window.open(safe, '_blank');
      if (!tab) throw new Error('The page could not be opened');
      await new Promise<void>(done => {
        const watch = setInterval(() => tab.closed && (clearInterval(watch), done()), 500);
      });
      return;
    }
    const { Browser } = await import('@capacitor/browser');
    const listening = [await Browser.addListener('browserPageLoaded', () => loaded?.())];
    await new Promise<void>(done => {
      void Browser.addListener('browserFinished', done).then(h => listening.push(h));
      void Browser.open({ url: safe });
    });
    for (const handle of listening) await handle.remove();
  }
  async closeInApp(): Promise<void> {
    if (isPhone()) await (await import('@capacitor/browser')).Browser.close();
  }

  private leave(address: string): void {
    const link = document.createElement('a');
    link.href = address;
    link.click();
  }
}
