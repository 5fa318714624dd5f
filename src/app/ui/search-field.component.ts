import { Component, type ElementRef, input, model, output, viewChild } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** The search field of a list. It emits every change of its text, also when it is cleared. */
@Component({
  selector: 'app-search-field',
  imports: [IonIcon, NotTranslatePipe],
  host: { class: 'box', role: 'search' },
  styles: '.ib { margin-right: -12px; }',
  template: `
    <ion-icon name="search-outline" class="s" aria-hidden="true" />
    <input
      #input
      type="text"
      inputmode="search"
      enterkeyhint="search"
      autocomplete="off"
      autocapitalize="off"
      spellcheck="false"
      [placeholder]="placeholder() || ('search' | notTranslate)"
      [attr.aria-label]="placeholder() || ('search' | notTranslate)"
      [value]="text()"
      (input)="text.set(input.value)"
      (keydown.enter)="input.blur(); submitted.emit()"
    />
    @if (text()) {
      <button class="ib" type="button" [attr.aria-label]="'Clear' | notTranslate" (click)="text.set(''); focus()">
        <ion-icon name="close-circle" class="s" aria-hidden="true" />
      </button>
    }
  `,
})
export class SearchFieldComponent {
  readonly text = model('');
  readonly placeholder = input<string | null>();
  /** The user pressed the keyboard's search key. */
  readonly submitted = output<void>();

  private readonly input = viewChild.required<ElementRef<HTMLInputElement>>('input');

  /** Focuses the input, which opens the keyboard. */
  focus(): void {
    this.input().nativeElement.focus({ preventScroll: true });
  }
}
