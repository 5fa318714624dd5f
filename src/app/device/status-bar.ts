import { Injectable } from '@angular/core';
import { isAndroid, isPhone } from './phone';

/** Its colours where it isn't white: as the head of the page below it. */
export const BAR = { brand: '#70a753', silver: '#067bc2', wallet: '#a5ec8b' } as const;

/** The phone's own bar above the page. In a browser its colour becomes the colour of the browser's frame. */
@Injectable({ providedIn: 'root' })
export class StatusBar {
  private hex?: string;
  private shade?: 'dark' | 'light';

  /** Answers how to make the bar again what it is now. */
  remember(): () => void {
    const { hex, shade } = this;
    return () => {
      if (hex) void this.colour(hex);
      if (shade) void this.text(shade);
    };
  }
  /** As most pages want it: white, with dark text. */
  plain(): void {
    void this.colour('#fff');
    void this.text('dark');
  }
  async colour(hex: string): Promise<void> {
    this.hex = hex;
    document.querySelector('meta[name="theme-color"]')?.setAttribute('content', hex);
    if (isPhone()) await (await import('@capacitor/status-bar')).StatusBar.setBackgroundColor({ color: longHex(hex) });
  }
  async text(shade: 'dark' | 'light'): Promise<void> {
    this.shade = shade;
    if (!isPhone()) return;
    const bar = await import('@capacitor/status-bar');
    const isDark = shade === 'dark' || (await isClear());
    await bar.StatusBar.setStyle({ style: isDark ? bar.Style.Light : bar.Style.Dark });
  }
}

/** From Android 15 on the bar takes no colour: the white window shows through, on which light text can't be read. */
async function isClear(): Promise<boolean> {
  if (!isAndroid()) return false;
  const { Device } = await import('@capacitor/device');
  return ((await Device.getInfo()).androidSDKVersion ?? 0) >= 35;
}

/** "#fff" is not a colour to every phone. */
const longHex = (hex: string): string => (hex.length === 4 ? '#' + [...hex.slice(1)].map(c => c + c).join('') : hex);
