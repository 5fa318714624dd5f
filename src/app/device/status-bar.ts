import { Injectable } from '@angular/core';
import { SystemBars, SystemBarsStyle, SystemBarType } from '@capacitor/core';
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
      if (hex) this.colour(hex);
      if (shade) void this.text(shade);
    };
  }
  /** As most pages want it: white, with dark text. */
  plain(): void {
    this.colour('#fff');
    void this.text('dark');
  }
  colour(hex: string): void {
    this.hex = hex;
    document.querySelector('meta[name="theme-color"]')?.setAttribute('content', hex);
    // The page reaches under the bar, and paints it there.
    document.documentElement.style.setProperty('--zg-status-bar', hex);
  }
  async text(shade: 'dark' | 'light'): Promise<void> {
    this.shade = shade;
    if (!isPhone()) return;
    // On the green only dark letters can be read, like those of the page.
    const isDark = shade === 'dark' || this.hex === BAR.brand || isWhite();
    await SystemBars.setStyle({ bar: SystemBarType.StatusBar, style: isDark ? SystemBarsStyle.Light : SystemBarsStyle.Dark });
  }
}

/** Web views of Android before 140 begin below the bar. The white window shows there, on which light text can't be read. */
const isWhite = (): boolean => isAndroid() && Number(/Chrome\/(\d+)/.exec(navigator.userAgent)?.[1]) < 140;
