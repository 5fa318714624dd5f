import { inject, Injectable } from '@angular/core';
import { environment } from '@env';
import { storage } from '@app/core/storage';
import { Outside } from '@app/device/outside';

/** How often the logout message is sent, once a second: the module may have loaded but not be listening yet. */
const LOGOUT_ATTEMPTS = 5;

/**
 * The trades module has a session of its own, which must end together with the app's. The logout is sent to it in a hidden iframe outside
 * of any page, because the current page closes at once. If the app is closed or offline, this happens at the next start.
 */
@Injectable({ providedIn: 'root' })
export class TradesSession {
  private readonly outside = inject(Outside);

  async end(): Promise<void> {
    // The next sign-in removes this flag, because the module then gets the new user from its URL.
    storage.setText('isTradesSessionOpen', 'true');
    const address = environment.zg_csdk;
    const frame = Object.assign(document.createElement('iframe'), { id: 'tempIframe', hidden: true, referrerPolicy: 'no-referrer' });
    const loaded = new Promise(done => (frame.onload = done));
    frame.src = address;
    document.body.append(frame);
    try {
      await Promise.all([this.outside.reach(address), loaded]);
      for (let time = 0; time < LOGOUT_ATTEMPTS && storage.has('isTradesSessionOpen'); time++) {
        frame.contentWindow?.postMessage({ logout: true }, new URL(address).origin);
        await new Promise(done => setTimeout(done, 1000));
      }
      storage.remove('isTradesSessionOpen');
    } catch {
      // The module can't be reached: the next start tries again.
    }
    frame.remove();
  }
}
