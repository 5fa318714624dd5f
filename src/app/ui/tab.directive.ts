import { Directive, ElementRef, inject, input } from '@angular/core';

/** One of the buttons in `<div class="tabs" role="tablist">`, or "seg": `<button [appTab]="type === 'sent'" (click)="type = 'sent'">`. */
@Directive({
  selector: 'button[appTab]',
  host: { type: 'button', role: 'tab', '[class.on]': 'appTab()', '[attr.aria-selected]': 'appTab()', '(click)': 'show()' },
})
export class TabDirective {
  /** Its part of the thing shows. */
  readonly appTab = input.required<boolean>();

  private readonly button = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** Not all tabs fit beside each other. */
  show(): void {
    this.button.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  }
}
