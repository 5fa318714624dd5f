import { Component, input, output } from '@angular/core';
import type { Slide } from '@app/records/hosted';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** Banners to swipe through. A single one takes the full width. If there are several, the next one is partly visible. */
@Component({
  selector: 'app-home-slides',
  imports: [NotTranslatePipe],
  host: { '[class.sec]': 'slides().length' },
  template: `
    @if (slides().length) {
      <div class="side slides" [style.--per-view]="slides().length > 1 ? 1.1 : 1">
        @for (slide of slides(); track $index) {
          <button type="button" (click)="opened.emit(slide)">
            <img [src]="slide.slide" alt="" loading="lazy" decoding="async" (error)="slide.slide = 'assets/goods/general.svg'" />
            <span>
              <b>{{ slide.slide_tittle | notTranslate }}</b>
              <small>{{ slide.slide_text | notTranslate }}</small>
            </span>
          </button>
        }
      </div>
    }
  `,
  styles: `
    button {
      display: flex;
      align-items: center;
      gap: 12px;
      min-height: 88px;
      padding: 12px;
      border: var(--zg-hair);
      border-radius: var(--zg-r-m);
    }
    img {
      flex: none;
      width: 64px;
      height: 64px;
      object-fit: cover;
      border-radius: var(--zg-r-m);
    }
    span {
      min-width: 0;
    }
    b {
      display: block;
      font-weight: 600;
    }
    small {
      display: block;
      margin-top: 2px;
      font: var(--zg-t-s);
      color: var(--zg-ink-2);
    }
  `,
})
export class HomeSlidesComponent {
  readonly slides = input.required<readonly Slide[]>();
  readonly opened = output<Slide>();
}
