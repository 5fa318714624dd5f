import { Component, computed, DestroyRef, effect, ElementRef, inject, input, linkedSignal } from '@angular/core';
import type { Sending } from '@app/core/sending';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/**
 * In an `app-act`, above the button: that the answer to it takes long, or why nothing came of it. That was said of what the form
 * held then: it goes as soon as its user changes something, and counts again when they tap the button.
 */
@Component({
  selector: 'app-outcome',
  imports: [NotTranslatePipe],
  template: `
    @if (text() && !isPast()) {
      <p class="hint bad" role="alert">{{ text() }}</p>
    }
    @if (of().waiting.isSlow()) {
      <p role="status">{{ 'The connection is slow. We are still trying.' | notTranslate }}</p>
    }
  `,
})
export class OutcomeComponent {
  readonly of = input.required<Pick<Sending, 'waiting'> & Partial<Pick<Sending, 'failure' | 'toldAt'>>>();
  /** What the page itself finds wrong. */
  readonly failure = input<string>();
  readonly text = computed(() => this.failure() || this.of().failure?.());
  readonly isPast = linkedSignal({ source: this.text, computation: () => false });
  private readonly own = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    effect(onCleanup => {
      const leave = this.of().toldAt?.(this.own);
      if (leave) onCleanup(leave);
    });
    // Before the page hears of it: what it says to that is new.
    const hear = (event: Event) => this.hear(event);
    const kinds = ['input', 'click'];
    for (const kind of kinds) document.addEventListener(kind, hear, true);
    inject(DestroyRef).onDestroy(() => kinds.forEach(kind => document.removeEventListener(kind, hear, true)));
  }

  private hear({ type, target }: Event): void {
    if (!this.text() || !(target instanceof Element)) return;
    const page = this.own.closest('.ion-page, app-dialog');
    if (page && !page.contains(target)) return;
    // A code is no correction, and a file that is refused may be followed by another one for the same reason.
    const isChange = type === 'input' ? !target.closest('app-code-field, [type=file]') : !!target.closest('[role=checkbox], [role=radio]');
    if (isChange) this.isPast.set(true);
    else if (target.closest('.btn')) this.isPast.set(false);
  }
}
