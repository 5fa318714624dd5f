import { Injectable } from '@angular/core';
import { SystemBars, SystemBarsStyle, SystemBarType } from '@capacitor/core';
import { isAndroid, isNativeApp } from './phone';

/** The colours of the bar on pages with a coloured header. On all others it is white. */
export const BAR_COLOURS = { brand: '#70a753', silver: '#067bc2', wallet: '#a5ec8b' } as const;

/** The phone's status bar above the page. In a browser, its colour becomes that of the browser's frame. */
@Injectable({ providedIn: 'root' })
export class StatusBar {
  private hex?: string;
  private shade?: 'dark' | 'light';

  /** Returns a function that restores the bar's current colours. */
  remember(): () => void {
    const { hex, shade } = this;
    return () => {
      if (hex) this.setColour(hex);
      if (shade) void this.setTextShade(shade);
    };
  }
  /** The default of most pages: white, with dark text. */
  reset(): void {
    this.setColour('#fff');
    void this.setTextShade('dark');
  }
  setColour(hex: string): void {
    this.hex = hex;
    document.querySelector('meta[name="theme-color"]')?.setAttribute('content', hex);
    // The page extends below the status bar and paints its background.
    document.documentElement.style.setProperty('--zg-status-bar', hex);
  }
  async setTextShade(shade: 'dark' | 'light'): Promise<void> {
    this.shade = shade;
    if (!isNativeApp()) return;
    // On the green only dark text is legible, as in the page's header.
    const isDark = shade === 'dark' || this.hex === BAR_COLOURS.brand || isBarAlwaysWhite();
    // `Light` stands for a light bar, so its text is dark.
    await SystemBars.setStyle({ bar: SystemBarType.StatusBar, style: isDark ? SystemBarsStyle.Light : SystemBarsStyle.Dark });
  }
}

/** Android web views before version 140 begin below the bar. The white window shows there, on which light text can't be read. */
const isBarAlwaysWhite = (): boolean => isAndroid() && Number(/Chrome\/(\d+)/.exec(navigator.userAgent)?.[1]) < 140;
