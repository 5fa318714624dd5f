import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';

/** Whether the app runs inside its phone shell, not in a plain browser. */
export const isPhone = (): boolean => Capacitor.isNativePlatform();

/** What the phone says of itself. A browser names the platform "web": an empty name would pass for an old iOS build. */
@Injectable({ providedIn: 'root' })
export class PhoneInfo {
  /** The installed version; fails when the phone can't tell it. */
  async version(): Promise<string> {
    if (!isPhone()) throw new Error('No installed version in a browser');
    const { App } = await import('@capacitor/app');
    return (await App.getInfo()).version;
  }

  async describe(): Promise<{ name: string; platform: string; id: string }> {
    if (!isPhone()) return { name: 'Browser', platform: 'web', id: '' };
    const { Device } = await import('@capacitor/device');
    const [info, id] = await Promise.all([Device.getInfo(), Device.getId()]);
    return { name: info.model, platform: info.platform === 'ios' ? 'iOS' : 'Android', id: id.identifier };
  }
}
