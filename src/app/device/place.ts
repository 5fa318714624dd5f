import { Injectable } from '@angular/core';

/** Where the phone is, on the map and in its network. */
@Injectable({ providedIn: 'root' })
export class Place {
  /** Fails with "denied" when the user doesn't want to tell. */
  async find(): Promise<{ latitude: number; longitude: number }> {
    const { Geolocation } = await import('@capacitor/geolocation');
    try {
      const options = { enableHighAccuracy: true, timeout: 30_000, maximumAge: 15_000 };
      const { latitude, longitude } = (await Geolocation.getCurrentPosition(options)).coords;
      return { latitude, longitude };
    } catch (failure) {
      const { code } = failure as { code?: number | string };
      // 1 in a browser, a code of its own on a phone.
      throw new Error(code === 1 || code === 'OS-PLUG-GLOC-0003' ? 'denied' : 'unknown place', { cause: failure });
    }
  }

  /** The address and mask of a network interface. Web views can't read them, so this fails on every phone so far. */
  networkAddress(_of: 'carrier' | 'wifi'): Promise<{ ip: string; subnet: string }> {
    return Promise.reject(new Error('The network address can not be read'));
  }
}
