import { Component, computed, DestroyRef, effect, ElementRef, inject, input, linkedSignal } from '@angular/core';
import type { Sending } from '@app/core/sending';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/**
 * Placed above the button that sends a request: says that the response takes long, or why the request failed. The error
 * is about the form as it was sent, so it disappears when the user changes something, and can show again after the next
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
      // While this shows the error, no toast does.
      const leave = this.sending().registerOutcome?.(this.host);
      if (leave) onCleanup(leave);
    });
    // Runs in the capture phase, before the page handles the event, so that an error that the page sets in response isn't hidden.
    const listener = (event: Event) => this.onPageEvent(event);
    const types = ['input', 'click'];
    for (const type of types) document.addEventListener(type, listener, true);
    inject(DestroyRef).onDestroy(() => types.forEach(type => document.removeEventListener(type, listener, true)));
  }

  private onPageEvent({ type, target }: Event): void {
    if (!this.text() || !(target instanceof Element)) return;
    const page = this.host.closest('.ion-page, app-dialog');
    if (page && !page.contains(target)) return;
    // A wrong code shows at its own field, so typing a code corrects no error here. Another file may be refused for the same reason.
    const hasTyped = type === 'input' && !target.closest('app-code-field, [type=file]');
    const hasChosen = type === 'click' && !!target.closest('[role=checkbox], [role=radio]');
    if (hasTyped || hasChosen) this.isOutdated.set(true);
    else if (target.closest('.btn')) this.isOutdated.set(false);
  }
}
