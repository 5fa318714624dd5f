import { Component, input, type OnChanges, signal } from '@angular/core';

/** The width of the white border in modules. Cameras don't find the code without it. */
const BORDER_WIDTH = 4;

/** A text as a QR code, as wide as its container. Always dark on white, because many cameras read nothing else. */
@Component({
  selector: 'app-qr',
  template: `@if (code(); as code) {
      <svg role="img" [attr.aria-label]="label()" [attr.viewBox]="code.frame" shape-rendering="crispEdges">
        <path [attr.d]="code.path" />
      </svg>
    } @else if (isLoading()) {
      <i class="sk"></i>
    }`,
  styles: `
    :host {
      display: block;
      aspect-ratio: 1;
      background: #fff;
    }
    svg {
      display: block;
      width: 100%;
      height: 100%;
      fill: var(--zg-ink);
    }
    .sk {
      width: 80%;
      height: 80%;
      margin: 10%;
    }
  `,
})
export class QrComponent implements OnChanges {
  readonly text = input.required<string>();
  /** What the code leads to, for screen readers. */
  readonly label = input.required<string>();

  readonly code = signal<{ path: string; frame: string } | undefined>(undefined);
  readonly isLoading = signal(true);
  /** Resolves when the code is rendered or has failed. */
  drawn?: Promise<void>;

  ngOnChanges(): void {
    this.drawn = this.draw(this.text());
  }
  private async draw(text: string): Promise<void> {
    try {
      const { default: codes } = await import('qrcode');
      const { data, size } = codes.create(text, { errorCorrectionLevel: 'M' }).modules;
      if (text !== this.text()) return;
      const dark = [...data].flatMap((isDark, at) => (isDark ? `M${at % size} ${Math.floor(at / size)}h1v1h-1z` : []));
      const width = size + 2 * BORDER_WIDTH;
      this.code.set({ path: dark.join(''), frame: `${-BORDER_WIDTH} ${-BORDER_WIDTH} ${width} ${width}` });
    } catch (failure) {
      this.code.set(undefined); // It would still show the previous text.
      console.debug('No QR code', failure);
    }
    this.isLoading.set(false);
  }
}
