import { Injectable } from '@angular/core';
import { isIphone, isNativeApp } from './phone';
import { loadScript } from './load-script';

interface Clarity {
  (...call: unknown[]): void;
  q: unknown[][];
}

/** Usage statistics for the operator. Both methods need an id from the settings; without one, nothing is sent or loaded. */
@Injectable({ providedIn: 'root' })
export class UsageStatistics {
  /** Starts to record sessions, on phones only. Returns what was started. */
  async record(projectId: string): Promise<string> {
    if (!isNativeApp()) throw new Error('Sessions are recorded on phones only');
    if (!projectId) throw new Error('No project id in the settings');
    const queue: Clarity = Object.assign((...call: unknown[]) => void queue.q.push(call), { q: [] as unknown[][] });
    (window as { clarity?: Clarity }).clarity ??= queue;
    await loadScript(`https://www.clarity.ms/tag/${encodeURIComponent(projectId)}`);
    return `project ${projectId}`;
  }

  /**
   * Reports one page view to the advertising network. It requests a picture, so that no third-party script runs next to
   * the session. On iPhones the App Store demands the user's consent for this, so nothing is reported there.
   */
  count(pixelId: string): void {
    if (pixelId && !isIphone()) new Image().src = `https://www.facebook.com/tr?id=${encodeURIComponent(pixelId)}&ev=PageView&noscript=1`;
  }
}
