import { Injectable } from '@angular/core';
import { isIphone, isPhone } from './phone';
import { outsideScript } from './outside-script';

interface Clarity {
  (...call: unknown[]): void;
  q: unknown[][];
}

/** What the operator learns of visits. Both kinds need an id in the settings; without one nothing is sent or loaded. */
@Injectable({ providedIn: 'root' })
export class Visits {
  /** Records how the app is used on phones. Answers what was started. */
  async record(projectId: string): Promise<string> {
    if (!isPhone()) throw new Error('Sessions are recorded on phones only');
    if (!projectId) throw new Error('No project id in the settings');
    const queue: Clarity = Object.assign((...call: unknown[]) => void queue.q.push(call), { q: [] as unknown[][] });
    (window as { clarity?: Clarity }).clarity ??= queue;
    await outsideScript(`https://www.clarity.ms/tag/${encodeURIComponent(projectId)}`);
    return `project ${projectId}`;
  }

  /**
   * Counts one page view for the advert that brought it: as a picture, so that no foreign code runs beside the session. On an
   * iPhone the store allows that only after a question of its own, so nothing is counted there.
   */
  count(pixelId: string): void {
    if (pixelId && !isIphone()) new Image().src = `https://www.facebook.com/tr?id=${encodeURIComponent(pixelId)}&ev=PageView&noscript=1`;
  }
}
