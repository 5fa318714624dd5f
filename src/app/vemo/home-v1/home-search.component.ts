import { Component, effect, type ElementRef, type OnDestroy, output, viewChild } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { translate } from '@app/core/words';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** A button that looks like a search box and opens the search. Its placeholder types examples by itself. */
@Component({
  selector: 'app-home-search',
  imports: [IonIcon, NotTranslatePipe],
  template: `
    <button class="box" type="button" [attr.aria-label]="'search' | notTranslate" (click)="opened.emit()">
      <ion-icon name="search-outline" class="s" aria-hidden="true" />
      <span class="dim" aria-hidden="true"><span #typed></span><i class="caret"></i></span>
    </button>
  `,
  styles: `
    :host {
      display: block;
      padding: 12px 16px 16px;
    }
    button {
      width: 100%;
      text-align: left;
      font-size: 16px;
    }
    .caret {
      display: inline-block;
      width: 1.5px;
      height: 18px;
      margin-left: 1px;
      vertical-align: -3px;
      background: var(--zg-accent);
    }
  `,
})
export class HomeSearchComponent implements OnDestroy {
  readonly opened = output<void>();
  private readonly typed = viewChild.required<ElementRef<HTMLElement>>('typed');

  private currentIndex = 0;
  private timer?: ReturnType<typeof setTimeout>;

  constructor() {
    // Restarts the animation when the language changes.
    effect(() => this.play());
  }
  ngOnDestroy(): void {
    this.pause();
  }

  play(): void {
    this.pause();
    if (!matchMedia('(prefers-reduced-motion: reduce)').matches) this.typePlaceholder(1);
    else this.show(this.placeholders[0]);
  }
  /** Stops the animation while the page is hidden. */
  pause(): void {
    clearTimeout(this.timer);
  }

  private get placeholders(): string[] {
    return ['business', 'products'].map(word => ` "${translate(word)}"`);
  }
  private typePlaceholder(length: number): void {
    const letters = [...this.placeholders[this.currentIndex]];
    this.show(letters.slice(0, length).join(''));
    if (length < letters.length) this.timer = setTimeout(() => this.typePlaceholder(length + 1), 50);
    else this.timer = setTimeout(() => this.clearPlaceholder(length - 1), 2000);
  }
  private clearPlaceholder(length: number): void {
    this.show([...this.placeholders[this.currentIndex]].slice(0, length).join(''));
    if (length) this.timer = setTimeout(() => this.clearPlaceholder(length - 1), 100);
    else {
      this.currentIndex = (this.currentIndex + 1) % this.placeholders.length;
      this.timer = setTimeout(() => this.typePlaceholder(1), 50);
    }
  }
  private show(word: string): void {
    // Writes to the DOM directly, so that a letter renders nothing else of the page.
    this.typed().nativeElement.textContent = translate('search-for') + word;
  }
}
