import { Component, type ElementRef, input, model, output, viewChild } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** The box in which a list is searched. It tells every change of its text, and of clearing it. */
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
  /** The search key of the keyboard. */
  readonly submitted = output<void>();

  private readonly input = viewChild.required<ElementRef<HTMLInputElement>>('input');

  /** Opens the keyboard for it. */
  focus(): void {
    this.input().nativeElement.focus({ preventScroll: true });
  }
}
