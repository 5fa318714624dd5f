import { Injectable } from '@angular/core';
import { isPhone } from './phone';

@Injectable({ providedIn: 'root' })
export class Share {
  async copy(text: string): Promise<void> {
    if (isPhone()) await (await import('@capacitor/clipboard')).Clipboard.write({ string: text });
    else await navigator.clipboard.writeText(text);
  }

  /** Opens the share sheet. Where a browser has none, the text is copied, and the answer says so. */
  async send(what: { title?: string; text?: string; url?: string }): Promise<'shared' | 'copied' | 'cancelled'> {
    try {
      if (isPhone()) await (await import('@capacitor/share')).Share.share(what);
      else if (navigator.share) await navigator.share(what);
      else {
        await this.copy([what.text, what.url].filter(Boolean).join('\n'));
        return 'copied';
      }
      return 'shared';
    } catch (error) {
      if (error instanceof Error && /cancel|abort/i.test(error.name + error.message)) return 'cancelled';
      throw error;
    }
  }
}
