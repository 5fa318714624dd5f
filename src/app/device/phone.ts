import { Injectable } from '@angular/core';
import { Capacitor, type PluginListenerHandle } from '@capacitor/core';
import { Observable } from 'rxjs';

/** Whether the app runs in its native shell, not in a plain browser. */
export const isNativeApp = (): boolean => Capacitor.isNativePlatform();
export const isAndroid = (): boolean => Capacitor.getPlatform() === 'android';
export const isIphone = (): boolean => Capacitor.getPlatform() === 'ios';

/** Turns a native plugin's listener into an observable. */
export function pluginEvents<T = void>(listen: (tell: (value: T) => void) => Promise<PluginListenerHandle>): Observable<T> {
  return new Observable<T>(out => {
    const handle = listen(value => out.next(value));
    return () => void handle.then(h => h.remove());
  });
}

/** Details of the device. In a browser the platform is "web", because an empty name would pass for an old iOS build. */
@Injectable({ providedIn: 'root' })
export class PhoneInfo {
  /** The installed version of the app. Fails if the phone doesn't provide it. */
  async version(): Promise<string> {
    if (!isNativeApp()) throw new Error('No installed version in a browser');
    const { App } = await import('@capacitor/app');
    return (await App.getInfo()).version;
  }

  async describe(): Promise<{ name: string; platform: string; id: string }> {
    if (!isNativeApp()) return { name: 'Browser', platform: 'web', id: '' };
    const { Device } = await import('@capacitor/device');
    const [info, id] = await Promise.all([Device.getInfo(), Device.getId()]);
    return { name: info.model, platform: isAndroid() ? 'Android' : 'iOS', id: id.identifier };
  }
}
