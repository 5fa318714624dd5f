import { Component, computed, DestroyRef, effect, ElementRef, inject, input, linkedSignal } from '@angular/core';
import type { Sending } from '@app/core/sending';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/**
 * Placed above the button in an `app-act`: says that the response takes long, or why the request failed. The error is
 * about the form as it was sent, so it disappears when the user changes something, and can show again after the next
 * tap on the button.
 */
@Component({
  selector: 'app-outcome',
  imports: [NotTranslatePipe],
  template: `
    @if (text() && !isOutdated()) {
      <p class="hint bad" role="alert">{{ text() }}</p>
    }
    @if (sending().waiting.isSlow()) {
      <p role="status">{{ 'The connection is slow. We are still trying.' | notTranslate }}</p>
    }
  `,
})
export class OutcomeComponent {
  readonly sending = input.required<Pick<Sending, 'waiting'> & Partial<Pick<Sending, 'failure' | 'registerOutcome'>>>();
  /** An error found by the page itself. */
  readonly failure = input<string>();
  readonly text = computed(() => this.failure() || this.sending().failure?.());
  readonly isOutdated = linkedSignal({ source: this.text, computation: () => false });
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    effect(onCleanup => {
      const leave = this.sending().registerOutcome?.(this.host);
      if (leave) onCleanup(leave);
    });
    // Runs in the capture phase, before the page handles the event, so that an error that the page sets in response isn't hidden.
    const hear = (event: Event) => this.onPageEvent(event);
    const kinds = ['input', 'click'];
    for (const kind of kinds) document.addEventListener(kind, hear, true);
    inject(DestroyRef).onDestroy(() => kinds.forEach(kind => document.removeEventListener(kind, hear, true)));
  }

  private onPageEvent({ type, target }: Event): void {
    if (!this.text() || !(target instanceof Element)) return;
    const page = this.host.closest('.ion-page, app-dialog');
    if (page && !page.contains(target)) return;
    // Typing a code corrects nothing, and another file may be refused for the same reason.
    const isChange = type === 'input' ? !target.closest('app-code-field, [type=file]') : !!target.closest('[role=checkbox], [role=radio]');
    if (isChange) this.isOutdated.set(true);
    else if (target.closest('.btn')) this.isOutdated.set(false);
  }
}
