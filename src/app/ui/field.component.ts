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
import { drawnWith } from './forms';

let fields = 0;

/** What the usual errors say; the error itself brings the values. */
const SAYS: Record<string, string> = {
  required: 'Fill this in',
  min: 'Enter {min} or more',
  maxlength: 'Use {requiredLength} letters at most',
};

/**
 * Label, box and hint around one form control. Says what is wrong once the control was left, or all were checked:
 *
 *   <app-field [label]="'email' | notTranslate" [errors]="{ email: 'Kindly enter valid email' }">
 *     <input type="email" formControlName="email" />
 *   </app-field>
 */
@Component({
  selector: 'app-field',
  imports: [IonIcon, NotTranslatePipe],
  host: { class: 'field' },
  template: `
    <label #name [id]="id + '-label'">
      {{ label() }}
      @if (limit()) {
        <span>{{ length }} / {{ limit() }}</span>
      } @else if (optional()) {
        <span>{{ 'Optional' | notTranslate }}</span>
      }
    </label>
    <div class="box" [class.bad]="isBad() || !!problem"><ng-content /></div>
    <div [id]="id + '-hint'">
      @if (problem) {
        <p class="hint bad" role="alert"><ion-icon name="alert-circle-outline" class="s" aria-hidden="true" />{{ problem }}</p>
      } @else if (hint()) {
        <p class="hint">{{ hint() }}</p>
      }
    </div>
  `,
})
export class FieldComponent implements AfterViewInit, AfterViewChecked {
  readonly label = input<string | null | undefined>('');
  readonly optional = input(false, { transform: booleanAttribute });
  /** The greatest length; the label then counts. */
  readonly limit = input<number>();
  readonly hint = input<string | null>();
  /** What is wrong, when the page itself knows it. */
  readonly error = input<string | null>();
  /** Marks the field alone: what is wrong stands elsewhere, as in a toast with a fixed text. */
  readonly isBad = input(false, { transform: booleanAttribute });
  /** What to say for each error of the control, in place of the `message` that the error may bring. */
  readonly errors = input<Record<string, string>>({});

  readonly control = contentChild(NgControl);
  private readonly name = viewChild.required<ElementRef<HTMLLabelElement>>('name');

  readonly id = 'field-' + ++fields;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private input?: HTMLElement | null;

  constructor() {
    drawnWith(() => this.control()?.control);
  }

  get length(): number {
    return textLength(this.control()?.value);
  }

  get problem(): string {
    const error = this.error();
    if (error) return error;
    const control = this.control();
    const [kind, detail] = control?.touched ? (Object.entries(control.errors ?? {})[0] ?? []) : [];
    if (!kind) return '';
    const own = (detail as { message?: string } | null)?.message;
    return this.errors()[kind] ?? own ?? translate(SAYS[kind] ?? 'Check this', detail as Record<string, number>);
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
    input?.setAttribute('aria-invalid', String(this.isBad() || !!this.problem));
    // Older browsers don't make it as high as its text.
    if (input?.matches('textarea') && !CSS.supports('field-sizing', 'content')) input.style.height = `${input.scrollHeight}px`;
  }
}
