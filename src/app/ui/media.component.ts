import { Component, computed, input, output, signal } from '@angular/core';
import { pictureAddress } from '@app/core/pictures';
import { translate } from '@app/core/words';
import { fileKind, fileName } from '@app/device/files';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

const FILM = ['mp4', 'm4v', 'mov', 'webm', 'ogv'];

/**
 * Stored pictures and films side by side, one to a view. On a card (`<app-media>`) a tap opens them all; as `whole` they
 * fill the screen, and what can't be drawn there is offered by its name.
 */
@Component({
  selector: 'app-media',
  imports: [NotTranslatePipe],
  host: { '[class.whole]': 'whole()' },
  styleUrl: './media.component.scss',
  template: `
    <ul (scroll)="at.set(seen($event))" [attr.tabindex]="entries().length > 1 ? 0 : null" [attr.aria-label]="'photos' | notTranslate">
      @for (entry of entries(); track $index) {
        <li>
          @if (!whole()) {
            <button type="button" (click)="opened.emit($index)">
              @if (entry.isFilm) {
                <video [src]="entry.address" preload="metadata" muted playsinline></video>
              } @else {
                <img
                  [src]="lost()[$index] ? 'assets/goods/general.svg' : entry.address"
                  [alt]="name($index)"
                  loading="lazy"
                  decoding="async"
                  (error)="mark(lost, $index)"
                />
              }
            </button>
          } @else if (entry.isFilm) {
            <video [src]="entry.address" controls playsinline preload="metadata"></video>
          } @else if (lost()[$index]) {
            <p>{{ entry.name }}</p>
            <button class="btn light auto" type="button" (click)="opened.emit($index)">{{ 'open-the-file' | notTranslate }}</button>
          } @else {
            @if (!drawn()[$index]) {
              <span class="wheel" aria-hidden="true"></span>
            }
            <img [src]="entry.address" [alt]="name($index)" (load)="mark(drawn, $index)" (error)="mark(lost, $index)" />
          }
        </li>
      }
    </ul>
    @if (!whole() && entries().length > 1) {
      <span class="count" aria-hidden="true">{{ at() + 1 }}/{{ entries().length }}</span>
    }
  `,
})
export class MediaComponent {
  readonly media = input<readonly unknown[] | null>();
  readonly whole = input(false);
  /** The number of the entry that was tapped. */
  readonly opened = output<number>();

  readonly entries = computed(() =>
    (this.media() ?? []).flatMap(entry => {
      const address = pictureAddress(entry);
      return address ? [{ address, name: fileName(address), isFilm: FILM.includes(fileKind(address)) }] : [];
    }),
  );
  /** Which one shows. */
  readonly at = signal(0);
  readonly lost = signal<Record<number, true>>({});
  readonly drawn = signal<Record<number, true>>({});

  name(index: number): string {
    return translate('photo-of', { at: index + 1, count: this.entries().length });
  }
  mark(which: typeof this.lost, index: number): void {
    which.update(marked => ({ ...marked, [index]: true }));
  }
  seen({ target }: Event): number {
    const { scrollLeft, clientWidth } = target as HTMLElement;
    return Math.round(Math.abs(scrollLeft) / clientWidth);
  }
}
