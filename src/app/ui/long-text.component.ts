import {
  afterNextRender,
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { escapeHtml } from '@app/core/rich-text';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { TextComponent } from './text.component';

/** Text written by users, with simple markup: the first lines, and the rest after a tap. */
@Component({
  selector: 'app-long-text',
  imports: [NotTranslatePipe, TextComponent],
  styles: `
    :host {
      display: block;
    }
    app-text {
      white-space: pre-line;
      &.short {
        display: -webkit-box;
        overflow: hidden;
        -webkit-box-orient: vertical;
        -webkit-line-clamp: 5;
        line-clamp: 5;
      }
    }
    .link {
      position: relative;
    }
  `,
  template: `
    <app-text #shown [text]="markup()" [class.short]="!isAlwaysOpen() && !isOpen()" />
    @if (isCut() && !isAlwaysOpen()) {
      <button class="link" type="button" [attr.aria-expanded]="isOpen()" (click)="isOpen.set(!isOpen())">
        {{ (isOpen() ? 'Read less' : 'Read more') | notTranslate }}
      </button>
    }
  `,
})
export class LongTextComponent {
  readonly text = input<string | null>();
  readonly isAlwaysOpen = input(false);
  /** The text was written without markup, so characters that look like markup are shown as they are. */
  readonly isPlain = input(false, { transform: booleanAttribute });

  readonly markup = computed(() => (this.isPlain() ? escapeHtml(this.text() ?? '') : this.text()));
  readonly isOpen = signal(false);
  /** There is more than the first lines. */
  readonly isCut = signal(false);

  private readonly shown = viewChild.required('shown', { read: ElementRef<HTMLElement> });

  constructor() {
    const destroy = inject(DestroyRef);
    afterNextRender(() => {
      const { nativeElement: text } = this.shown();
      const watch = new ResizeObserver(() => this.isOpen() || this.isCut.set(text.scrollHeight > text.clientHeight + 1));
      watch.observe(text);
      destroy.onDestroy(() => watch.disconnect());
    });
  }
}
