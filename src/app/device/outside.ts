import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ignoreDoubleTap } from '@app/core/front';
import { Overlays } from '@app/core/overlays';
import { Failure } from '@app/core/server-message';
import { translate } from '@app/core/words';
import { AppLife } from './app-life';
import { isPhone } from './phone';

/** Nothing when it isn't one. */
export function readAddress(text: string): URL | undefined {
  try {
    return new URL(text);
  } catch {
    return undefined;
  }
}

/** The address when it may be opened from a record: only the web's own kinds, whatever somebody stored. */
export function webAddress(address: string | null | undefined): string | undefined {
  const text = address?.trim() ?? '';
  return /^https?:\/\//i.test(text) && readAddress(text) ? text : undefined;
}

/** Everything that leaves the app: the browser, the dialler, the mail program, a partner's page over the app. */
@Injectable({ providedIn: 'root' })
export class Outside {
  private readonly overlays = inject(Overlays);
  private readonly life = inject(AppLife);
  private tab: Window | null = null;

  /** Opens a web address in the phone's browser or a new tab. False when it isn't one. */
  open(address: string | null | undefined): boolean {
    const safe = webAddress(address);
    if (!safe) return false;
    void (isPhone() ? openOnPhone(safe) : this.openTab(safe));
    // It would open a second time.
    ignoreDoubleTap();
    return true;
  }
  /** Fails as a lost connection does when nobody answers there. It asks without a query, so that nothing of the session goes along. */
  async reach(address: string): Promise<void> {
    const { origin, pathname } = new URL(address);
    const url = origin + pathname;
    try {
      if (isPhone()) await (await import('@capacitor/core')).CapacitorHttp.request({ method: 'HEAD', url });
      else await fetch(url, { method: 'HEAD', mode: 'no-cors', credentials: 'omit', referrerPolicy: 'no-referrer' });
    } catch {
      throw new Failure(0);
    }
  }
  call(phone: string): void {
    this.leave('tel:' + phone.replace(/[^+\d]/g, ''));
  }
  /** `copies`: further addresses. */
  mail(address: string, copies = ''): void {
    this.leave('mailto:' + encodeURIComponent(address).replace('%40', '@') + (copies && `?cc=${encodeURIComponent(copies)}`));
  }
  /** Opens a chat, named by its number or by its own address. */
  whatsapp(chat: string): void {
    this.open(webAddress(chat) ?? `https://wa.me/${chat.replace(/\D/g, '')}`);
  }
  /** Hands a payment over to whichever payment app the phone has. */
  payByUpi(address: string): void {
    if (address.startsWith('upi://')) this.leave(address);
  }

  /**
   * Shows a partner's page over the app and ends when it closes, by the user or by `closeInApp`. `loaded` hears the
   * address of each page that opened; a browser tells only those of the app's own site, where partners return to. Without
   * it, it also ends when the user comes back from the page's tab.
   */
  async inApp(address: string, loaded?: (address: string) => void): Promise<void> {
    const safe = webAddress(address);
    if (!safe) throw new Error('Not a web address');
    await (isPhone() ? this.overTheApp(safe, loaded) : this.inTab(safe, loaded));
  }
  async closeInApp(): Promise<void> {
    if (isPhone()) await (await import('@capacitor/inappbrowser')).InAppBrowser.close();
    else this.tab?.close();
  }

  private async overTheApp(url: string, loaded?: (address: string) => void): Promise<void> {
    const { DefaultWebViewOptions, InAppBrowser } = await import('@capacitor/inappbrowser');
    let close = () => {};
    const closed = new Promise<void>(done => (close = done));
    const listening = [
      await InAppBrowser.addListener('browserPageNavigationCompleted', page => page.url && loaded?.(page.url)),
      await InAppBrowser.addListener('browserClosed', close),
    ];
    try {
      const iOS = { ...DefaultWebViewOptions.iOS, allowInLineMediaPlayback: true };
      await InAppBrowser.openInWebView({ url, options: { ...DefaultWebViewOptions, closeButtonText: translate('close'), iOS } });
      await closed;
    } finally {
      for (const handle of listening) await handle.remove();
    }
  }

  /** Once an answer was waited for, some browsers open a tab only with a further tap. Nothing when the user doesn't want it. */
  private async openTab(address: string): Promise<Window | null> {
    let tab: Window | null = null;
    const open = () => {
      tab = window.open(address, '_blank');
      // The other page must not be able to turn the app's own tab elsewhere.
      if (tab) tab.opener = null;
      return tab;
    };
    if (!open())
      await this.overlays.ask({ title: translate('opens-in-new-tab'), yes: translate('open'), no: translate('cancel'), onYes: open });
    return tab;
  }

  private async inTab(address: string, loaded?: (address: string) => void): Promise<void> {
    const tab = (this.tab = await this.openTab(address));
    if (!tab) return;
    let last = '';
    const closed = new Promise<void>(done => {
      const watch = setInterval(() => {
        if (tab.closed) {
          clearInterval(watch);
          return done();
        }
        const now = ownAddress(tab);
        if (now && now !== last) loaded?.((last = now));
      }, 500);
    });
    // Where nobody waits for what the page leads to, its tab may stay open.
    await (loaded ? closed : Promise.race([closed, firstValueFrom(this.life.resumed)]));
  }

  private leave(address: string): void {
    const link = document.createElement('a');
    link.href = address;
    link.click();
  }
}

const openOnPhone = async (url: string) => (await import('@capacitor/inappbrowser')).InAppBrowser.openInExternalBrowser({ url });

/** Where another tab stands, as long as it shows a page of this site. */
function ownAddress(tab: Window): string {
  try {
    return tab.location.href.replace('about:blank', '');
  } catch {
    return '';
  }
}
