import { Component, computed, input, output } from '@angular/core';

/**
 * A slider for a number between two ends. In a wide range it snaps to round numbers and to both ends:
 *
 *   <app-slider [label]="…" [value]="days" [min]="30" [max]="90" [ends]="['30 days', '90 days']" (moved)="days = $event" />
 */
@Component({
  selector: 'app-slider',
  styles: `
    :host {
      display: block;
    }
    input {
      display: block;
      width: 100%;
      height: 44px;
      margin: 0;
      background: none;
      appearance: none;
      touch-action: pan-y;
    }
    input::-webkit-slider-runnable-track {
      height: 4px;
      border-radius: 2px;
      background: linear-gradient(to right, var(--zg-accent) var(--at), var(--zg-line-field) var(--at));
    }
    input::-webkit-slider-thumb {
      width: 26px;
      height: 26px;
      margin-top: -11px;
      border: 2px solid var(--zg-page);
      border-radius: 50%;
      background: var(--zg-accent);
      appearance: none;
    }
    div {
      display: flex;
      justify-content: space-between;
      gap: 12px;
      margin-top: -4px;
      font: var(--zg-t-xs);
      color: var(--zg-ink-2);
    }
  `,
  template: `
    <input
      #line
      type="range"
      [attr.aria-label]="label()"
      [attr.aria-valuetext]="valueText() || null"
      [min]="min()"
      [max]="max()"
      [step]="1"
      [value]="place()"
      [style.--at.%]="(100 * (place() - min())) / (max() - min() || 1)"
      (input)="move(line)"
    />
    <div aria-hidden="true">
      @for (end of ends(); track $index) {
        <span>{{ end }}</span>
      }
    </div>
  `,
})
export class SliderComponent {
  readonly label = input.required<string>();
  readonly value = input<number | null>(0);
  readonly min = input(0);
  readonly max = input.required<number>();
  /** The labels below the two ends. */
  readonly ends = input<readonly string[]>([]);
  /** The value as screen readers say it. */
  readonly valueText = input<string>();
  readonly moved = output<number>();

  /** The value within the range, because a typed number may lie outside. */
  readonly place = computed(() => Math.min(this.max(), Math.max(this.min(), this.value() ?? 0)));

  move(line: HTMLInputElement): void {
    const [min, max, from] = [this.min(), this.max(), this.place()];
    // A finger can only hit about a hundred positions.
    const step = Math.max(1, 10 ** Math.floor(Math.log10((max - min) / 50 || 1)));
    const distance = Math.trunc(Number(line.value) - from);
    // An arrow key moves the slider by 1, which would be rounded away.
    const to = from + (Math.abs(distance) === 1 ? distance * step : distance);
    let value = Math.max(min, Math.round(to / step) * step);
    if (to >= max - step / 2) value = max;
    if (to <= min) value = min;
    line.value = String(value);
    this.moved.emit(value);
  }
}
