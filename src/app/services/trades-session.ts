import { inject, Injectable } from '@angular/core';
import { environment } from '@env';
import { storage } from '@app/core/storage';
import { Outside } from '@app/device/outside';

/** So many times, a second apart: the module may have loaded and not listen yet. */
const TIMES = 5;

/**
 * The trades module keeps a session of its own, which has to end with the app's. It hears of it in a frame that belongs
 * to no page, since the page is soon left; if the app is closed or offline, at the next start.
 */
@Injectable({ providedIn: 'root' })
export class TradesSession {
  private readonly outside = inject(Outside);

  async end(): Promise<void> {
    // The next sign-in removes it: the module then learns from its address who is there.
    storage.setText('isTradesSessionOpen', 'true');
    const address = environment.zg_csdk;
    const frame = Object.assign(document.createElement('iframe'), { id: 'tempIframe', hidden: true, referrerPolicy: 'no-referrer' });
    const loaded = new Promise(done => (frame.onload = done));
    frame.src = address;
    document.body.append(frame);
    try {
      await Promise.all([this.outside.reach(address), loaded]);
      for (let time = 0; time < TIMES && storage.has('isTradesSessionOpen'); time++) {
        frame.contentWindow?.postMessage({ logout: true }, new URL(address).origin);
        await new Promise(done => setTimeout(done, 1000));
      }
      storage.remove('isTradesSessionOpen');
    } catch {
      // Out of reach: the next start tries again.
    }
    frame.remove();
  }
}
