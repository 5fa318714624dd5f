import { Directive, ElementRef, inject, input } from '@angular/core';

/** A tab in a `<div role="tablist">` with the class "tabs" or "seg": `<button [appTab]="type === 'sent'" (click)="type = 'sent'">`. */
@Directive({
  selector: 'button[appTab]',
  host: { type: 'button', role: 'tab', '[class.on]': 'appTab()', '[attr.aria-selected]': 'appTab()', '(click)': 'show()' },
})
export class TabDirective {
  /** Whether this tab is selected. */
  readonly appTab = input.required<boolean>();

  private readonly button = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** Scrolls the tapped tab into full view, because not all tabs may fit side by side. */
  show(): void {
    this.button.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  }
}
