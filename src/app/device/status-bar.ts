import { Injectable } from '@angular/core';
import { isPhone } from './phone';

/** The phone's own bar above the page. In a browser its colour becomes the colour of the browser's frame. */
@Injectable({ providedIn: 'root' })
export class StatusBar {
  async colour(hex: string): Promise<void> {
    document.querySelector('meta[name="theme-color"]')?.setAttribute('content', hex);
    if (isPhone()) await (await import('@capacitor/status-bar')).StatusBar.setBackgroundColor({ color: longHex(hex) });
  }
  async text(shade: 'dark' | 'light'): Promise<void> {
    if (!isPhone()) return;
    const bar = await import('@capacitor/status-bar');
    await bar.StatusBar.setStyle({ style: shade === 'dark' ? bar.Style.Light : bar.Style.Dark });
  }
}

/** "#fff" is not a colour to every phone. */
const longHex = (hex: string): string => (hex.length === 4 ? '#' + [...hex.slice(1)].map(c => c + c).join('') : hex);
