import { Injectable } from '@angular/core';

/** The phone's location and network address. */
@Injectable({ providedIn: 'root' })
export class PhoneLocation {
  /** Fails with "denied" if the user refuses to share the location. */
  async getPosition(): Promise<{ latitude: number; longitude: number }> {
    const { Geolocation } = await import('@capacitor/geolocation');
    try {
      const options = { enableHighAccuracy: true, timeout: 30_000, maximumAge: 15_000 };
      const { latitude, longitude } = (await Geolocation.getCurrentPosition(options)).coords;
      return { latitude, longitude };
    } catch (failure) {
      const { code } = failure as { code?: number | string };
      // The code of a refusal is 1 in a browser, and a code of its own on a phone.
      throw new Error(code === 1 || code === 'OS-PLUG-GLOC-0003' ? 'denied' : 'unknown place', { cause: failure });
    }
  }

  /** The IP address and subnet mask of a network interface. Web views can't read them, so this always fails for now. */
  networkAddress(_of: 'carrier' | 'wifi'): Promise<{ ip: string; subnet: string }> {
    return Promise.reject(new Error('The network address can not be read'));
  }
}
