import {
  type AfterViewChecked,
  type AfterViewInit,
  booleanAttribute,
  Component,
  contentChild,
  ElementRef,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { NgControl } from '@angular/forms';
import { IonIcon } from '@app/core/icons';
import { textLength } from '@app/core/plain-text';
import { translate } from '@app/core/words';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { refreshOnFormEvents } from './forms';
import { nextField } from './next-field';

let fieldCount = 0;

/** The messages of common validation errors. The error itself provides the values for the placeholders. */
const ERROR_TEXTS: Record<string, string> = {
  required: 'Fill this in',
  min: 'Enter {min} or more',
  maxlength: 'Use {requiredLength} letters at most',
};

/**
 * Label, box and hint around one form control. It shows the control's error once the user has left the control or the
 * whole form was checked:
 *
 *   <app-field [label]="'email' | notTranslate" [errors]="{ email: 'Kindly enter valid email' }">
 *     <input type="email" formControlName="email" />
 *   </app-field>
 */
@Component({
  selector: 'app-field',
  imports: [IonIcon, NotTranslatePipe],
  host: { class: 'field', '(keydown.enter)': 'nextField($event)' },
  template: `
    <label #name [id]="id + '-label'">
      {{ label() }}
      @if (limit()) {
        <span>{{ length }} / {{ limit() }}</span>
      } @else if (optional()) {
        <span>{{ 'Optional' | notTranslate }}</span>
      }
    </label>
    <div class="box" [class.bad]="isInvalid() || !!errorText"><ng-content /></div>
    <div [id]="id + '-hint'">
      @if (errorText) {
        <p class="hint bad" role="alert"><ion-icon name="alert-circle-outline" class="s" aria-hidden="true" />{{ errorText }}</p>
      } @else if (hint()) {
        <p class="hint">{{ hint() }}</p>
      }
    </div>
  `,
})
export class FieldComponent implements AfterViewInit, AfterViewChecked {
  readonly label = input<string | null | undefined>('');
  readonly optional = input(false, { transform: booleanAttribute });
  /** The maximum length; the label then shows a character count. */
  readonly limit = input<number>();
  readonly hint = input<string | null>();
  /** An error message from the page itself. */
  readonly error = input<string | null>();
  /** Marks the field as wrong without a message, for errors that are shown elsewhere. */
  readonly isInvalid = input(false, { transform: booleanAttribute });
  /** Messages by error key. They replace the `message` that an error may have. */
  readonly errors = input<Record<string, string>>({});

  readonly control = contentChild(NgControl);
  private readonly name = viewChild.required<ElementRef<HTMLLabelElement>>('name');

  readonly id = 'field-' + ++fieldCount;
  readonly nextField = nextField;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private input?: HTMLElement | null;

  constructor() {
    refreshOnFormEvents(() => this.control()?.control);
  }

  get length(): number {
    return textLength(this.control()?.value);
  }

  get errorText(): string {
    const error = this.error();
    if (error) return error;
    const control = this.control();
    if (!control?.touched || !control.errors) return '';
    const [kind, detail] = Object.entries(control.errors)[0];
    const ownMessage = (detail as { message?: string } | null)?.message;
    return this.errors()[kind] ?? ownMessage ?? translate(ERROR_TEXTS[kind] ?? 'Check this', detail as Record<string, number>);
  }

  ngAfterViewInit(): void {
    this.input = this.host.querySelector<HTMLElement>('.box :is(input, textarea, select, .pick)');
    if (!this.input) return;
    this.input.id ||= this.id;
    this.name().nativeElement.htmlFor = this.input.id;
    this.input.setAttribute('aria-describedby', this.id + '-hint');
  }

  ngAfterViewChecked(): void {
    const { input } = this;
    input?.setAttribute('aria-invalid', String(this.isInvalid() || !!this.errorText));
    // Browsers without `field-sizing` don't grow a textarea with its text.
    if (input?.matches('textarea') && !CSS.supports('field-sizing', 'content')) input.style.height = `${input.scrollHeight}px`;
  }
}
