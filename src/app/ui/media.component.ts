import { Component, computed, input, output, signal } from '@angular/core';
import { pictureAddress } from '@app/core/pictures';
import { translate } from '@app/core/words';
import { fileExtension, fileName } from '@app/device/files';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

const VIDEO_FORMATS = ['mp4', 'm4v', 'mov', 'webm', 'ogv'];

/**
 * Stored pictures and videos side by side, one per view. With `whole` they fill the screen, and a file that can't be
 * displayed shows its name and a button that opens it.
 */
@Component({
  selector: 'app-media',
  imports: [NotTranslatePipe],
  host: { '[class.whole]': 'whole()' },
  styleUrl: './media.component.scss',
  template: `
    <ul
      (scroll)="currentIndex.set(visibleIndex($event))"
      [attr.tabindex]="entries().length > 1 ? 0 : null"
      [attr.aria-label]="'photos' | notTranslate"
    >
      @for (entry of entries(); track $index) {
        <li>
          @if (!whole()) {
            <button type="button" (click)="opened.emit($index)">
              @if (entry.isVideo) {
                <video [src]="entry.address" preload="metadata" muted playsinline></video>
              } @else {
                <img
                  [src]="failedFiles()[$index] ? 'assets/goods/general.svg' : entry.address"
                  [alt]="label($index)"
                  loading="lazy"
                  decoding="async"
                  (error)="mark(failedFiles, $index)"
                />
              }
            </button>
          } @else if (entry.isVideo) {
            <video [src]="entry.address" controls playsinline preload="metadata"></video>
          } @else if (failedFiles()[$index]) {
            <p>{{ entry.name }}</p>
            <button class="btn light auto" type="button" (click)="opened.emit($index)">{{ 'open-the-file' | notTranslate }}</button>
          } @else {
            @if (!loadedFiles()[$index]) {
              <span class="wheel" aria-hidden="true"></span>
            }
            <img [src]="entry.address" [alt]="label($index)" (load)="mark(loadedFiles, $index)" (error)="mark(failedFiles, $index)" />
          }
        </li>
      }
    </ul>
    @if (!whole() && entries().length > 1) {
      <span class="count" aria-hidden="true">{{ currentIndex() + 1 }}/{{ entries().length }}</span>
    }
  `,
})
export class MediaComponent {
  readonly media = input<readonly unknown[] | null>();
  readonly whole = input(false);
  /** The index of the entry that was tapped. */
  readonly opened = output<number>();

  readonly entries = computed(() =>
    (this.media() ?? []).flatMap(entry => {
      const address = pictureAddress(entry);
      // Entries without an address are left out.
      return address ? [{ address, name: fileName(address), isVideo: VIDEO_FORMATS.includes(fileExtension(address)) }] : [];
    }),
  );
  /** The index of the visible entry. */
  readonly currentIndex = signal(0);
  readonly failedFiles = signal<Record<number, true>>({});
  readonly loadedFiles = signal<Record<number, true>>({});

  label(index: number): string {
    return translate('photo-of', { at: index + 1, count: this.entries().length });
  }
  mark(which: typeof this.failedFiles, index: number): void {
    which.update(marked => ({ ...marked, [index]: true }));
  }
  visibleIndex({ target }: Event): number {
    const { scrollLeft, clientWidth } = target as HTMLElement;
    return Math.round(Math.abs(scrollLeft) / clientWidth);
  }
}
