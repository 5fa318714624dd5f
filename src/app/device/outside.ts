import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ignoreDoubleTap } from '@app/core/focus-and-taps';
import { Overlays } from '@app/core/overlays';
import { Failure } from '@app/core/server-message';
import { translate } from '@app/core/words';
import { AppLife } from './app-life';
import { isNativeApp } from './phone';

/** Parses a URL. Undefined if it isn't valid. */
export function parseUrl(text: string): URL | undefined {
  try {
    return new URL(text);
  } catch {
    return undefined;
  }
}

/** The address if it is safe to open, otherwise undefined. Records can contain anything, so only http and https are allowed. */
export function webAddress(address: string | null | undefined): string | undefined {
  const text = address?.trim() ?? '';
  return /^https?:\/\//i.test(text) && parseUrl(text) ? text : undefined;
}

/** Opens everything outside the app: the browser, the dialler, the mail app, or a partner's page over the app. */
@Injectable({ providedIn: 'root' })
export class Outside {
  private readonly overlays = inject(Overlays);
  private readonly life = inject(AppLife);
  private tab: Window | null = null;

  /** Opens a web address in the phone's browser or in a new tab. False if it isn't a web address. */
  open(address: string | null | undefined): boolean {
    const safe = webAddress(address);
    if (!safe) return false;
    void (isNativeApp() ? openOnPhone(safe) : this.openTab(safe));
    // A double tap would open it twice.
    ignoreDoubleTap();
    return true;
  }
  /**
   * Checks that a server can be reached; otherwise fails like a lost connection. The request omits the query, so that
   * it contains no session data.
   */
  async reach(address: string): Promise<void> {
    const { origin, pathname } = new URL(address);
    const url = origin + pathname;
    try {
      if (isNativeApp()) await (await import('@capacitor/core')).CapacitorHttp.request({ method: 'HEAD', url });
      else await fetch(url, { method: 'HEAD', mode: 'no-cors', credentials: 'omit', referrerPolicy: 'no-referrer' });
    } catch {
      throw new Failure(0);
    }
  }
  call(phone: string): void {
    this.openLink('tel:' + phone.replace(/[^+\d]/g, ''));
  }
  /** `cc`: further recipients. */
  mail(address: string, cc = ''): void {
    this.openLink('mailto:' + encodeURIComponent(address).replace('%40', '@') + (cc && `?cc=${encodeURIComponent(cc)}`));
  }
  /** Opens a chat by its phone number or its web address. */
  whatsapp(chat: string): void {
    this.open(webAddress(chat) ?? `https://wa.me/${chat.replace(/\D/g, '')}`);
  }
  /** Passes a payment to the UPI app on the phone. */
  payByUpi(address: string): void {
    if (address.startsWith('upi://')) this.openLink(address);
  }

  /**
   * Shows a partner's page over the app, and resolves when the user or `closeInApp` closes it. `onLoaded` receives the
   * address of each page that opens; a browser reveals only those of the app's own site, to which partners return.
   * Without `onLoaded`, it also resolves when the user comes back from the page's tab.
   */
  async openInApp(address: string, onLoaded?: (address: string) => void): Promise<void> {
    const safe = webAddress(address);
    if (!safe) throw new Error('Not a web address');
    await (isNativeApp() ? this.openInWebView(safe, onLoaded) : this.openInTab(safe, onLoaded));
  }
  async closeInApp(): Promise<void> {
    if (isNativeApp()) await (await import('@capacitor/inappbrowser')).InAppBrowser.close();
    else this.tab?.close();
  }

  private async openInWebView(url: string, onLoaded?: (address: string) => void): Promise<void> {
    const { DefaultWebViewOptions, InAppBrowser } = await import('@capacitor/inappbrowser');
    let close = () => {};
    const closed = new Promise<void>(done => (close = done));
    const listening = [
      await InAppBrowser.addListener('browserPageNavigationCompleted', page => page.url && onLoaded?.(page.url)),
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

  /** Some browsers block a new tab after the app has waited for a response, so the user is asked to tap again. Null if they decline. */
  private async openTab(address: string): Promise<Window | null> {
    let tab: Window | null = null;
    const open = () => {
      tab = window.open(address, '_blank');
      // The other page must not be able to navigate the app's own tab.
      if (tab) tab.opener = null;
      return tab;
    };
    if (!open())
      await this.overlays.ask({ title: translate('opens-in-new-tab'), yes: translate('open'), no: translate('cancel'), onYes: open });
    return tab;
  }

  private async openInTab(address: string, onLoaded?: (address: string) => void): Promise<void> {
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
        if (now && now !== last) onLoaded?.((last = now));
      }, 500);
    });
    // Without `onLoaded` the app doesn't need the result of the page, so its tab may stay open.
    await (onLoaded ? closed : Promise.race([closed, firstValueFrom(this.life.resumed)]));
  }

  private openLink(address: string): void {
    const link = document.createElement('a');
    link.href = address;
    link.click();
  }
}

const openOnPhone = async (url: string) => (await import('@capacitor/inappbrowser')).InAppBrowser.openInExternalBrowser({ url });

/** The address of another tab, if it shows a page of this site; otherwise empty. */
function ownAddress(tab: Window): string {
  try {
    return tab.location.href.replace('about:blank', '');
  } catch {
    return '';
  }
}
