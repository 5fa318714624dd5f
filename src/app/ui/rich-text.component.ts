import {
  type AfterViewInit,
  Component,
  type ElementRef,
  forwardRef,
  input,
  type OnDestroy,
  signal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import type Quill from 'quill/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { ValueControl } from './value-control';

type TextStyle = 'bold' | 'italic' | 'underline';

/**
 * A text editor with a few styles, as the control of an `app-field`. The value is HTML with only these styles, or empty
 * if there is no text. `app-text` displays it.
 */
@Component({
  selector: 'app-rich-text',
  imports: [NotTranslatePipe],
  encapsulation: ViewEncapsulation.None,
  host: { '(focusout)': 'touched()' },
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => RichTextComponent), multi: true }],
  styles: `
    .box:has(> app-rich-text) {
      padding: 0;
    }
    app-rich-text {
      flex: 1;
      min-width: 0;
      .tools {
        display: flex;
        border-bottom: var(--zg-hair);
        .on {
          /* Doesn't cover the border of the box. */
          background: var(--zg-accent-tint) content-box;
          padding: 2px;
          color: var(--zg-accent);
        }
      }
      /* Reserves the editor's space while it loads. */
      .room {
        position: relative;
        min-height: 116px;
      }
      .ql-editor {
        min-height: 116px;
        padding: 10px 12px;
        outline: 0;
        white-space: pre-wrap;
        overflow-wrap: break-word;
        font: 500 16px/24px var(--zg-font);
        user-select: text;
      }
      .ql-clipboard {
        position: absolute;
        left: -100000px;
        height: 1px;
        overflow: hidden;
      }
    }
  `,
  template: `
    <div class="tools" role="toolbar">
      @for (style of toolbar(); track style) {
        <button
          type="button"
          class="ib"
          [class.on]="activeStyles()[style]"
          [attr.aria-pressed]="!!activeStyles()[style]"
          [attr.aria-label]="names[style] | notTranslate"
          [disabled]="isDisabled() || !quill()"
          (mousedown)="$event.preventDefault()"
          (click)="toggle(style)"
        >
          @switch (style) {
            @case ('bold') {
              <b>B</b>
            }
            @case ('italic') {
              <i>I</i>
            }
            @case ('underline') {
              <u>U</u>
            }
          }
        </button>
      }
    </div>
    <div #editor class="room"></div>
    @if (hasLoadFailed()) {
      <button class="btn text" type="button" (click)="load()">{{ 'Try again' | notTranslate }}</button>
    }
  `,
})
export class RichTextComponent extends ValueControl<string> implements AfterViewInit, OnDestroy {
  readonly toolbar = input<readonly TextStyle[]>(['bold', 'italic', 'underline']);

  private readonly editor = viewChild.required<ElementRef<HTMLElement>>('editor');

  readonly names = { bold: 'Bold', italic: 'Italic', underline: 'Underline' };
  readonly activeStyles = signal<Partial<Record<TextStyle, unknown>>>({});
  readonly hasLoadFailed = signal(false);

  /** Undefined until the editor has loaded; the style buttons are disabled until then. */
  readonly quill = signal<Quill | undefined>(undefined);
  private value = '';
  private isDestroyed = false;

  ngAfterViewInit(): void {
    void this.load();
  }

  async load(): Promise<void> {
    this.hasLoadFailed.set(false);
    const parts = Promise.all([
      import('quill/core'),
      import('quill/formats/bold'),
      import('quill/formats/italic'),
      import('quill/formats/underline'),
    ]);
    try {
      const [{ default: Editor }, { default: Bold }, { default: Italic }, { default: Underline }] = await parts;
      if (this.isDestroyed) return;
      Editor.register({ 'formats/bold': Bold, 'formats/italic': Italic, 'formats/underline': Underline }, true);
      const options = { formats: [...this.toolbar()] };
      this.setUpEditor(new Editor(this.editor().nativeElement, options));
    } catch {
      this.hasLoadFailed.set(true);
    }
  }

  private setUpEditor(quill: Quill): void {
    this.quill.set(quill);
    quill.enable(!this.isDisabled());
    this.showValue();
    quill.on('text-change', (_change, _before, source) => {
      if (source !== 'user') return;
      this.updateActiveStyles();
      this.changeValue(quill.getSemanticHTML());
    });
    // While the user types a word, phone keyboards keep it as a composition, which the editor reports only when the word ends.
    quill.root.addEventListener('input', event => {
      if ((event as InputEvent).isComposing) this.changeValue(quill.root.innerHTML);
    });
    quill.on('selection-change', range => {
      if (range) this.updateActiveStyles();
    });
    const label = this.editor().nativeElement.closest('app-field')?.querySelector('label');
    quill.root.role = 'textbox';
    quill.root.ariaMultiLine = 'true';
    quill.root.setAttribute('aria-labelledby', label?.id ?? '');
    label?.addEventListener('click', () => quill.focus());
  }

  toggle(style: TextStyle): void {
    this.quill()?.focus();
    this.quill()?.format(style, !this.activeStyles()[style], 'user');
    this.updateActiveStyles();
  }

  writeValue(value: string | null): void {
    this.value = value ?? '';
    this.showValue();
  }
  override setDisabledState(isDisabled: boolean): void {
    super.setDisabledState(isDisabled);
    this.quill()?.enable(!isDisabled);
  }
  ngOnDestroy(): void {
    this.isDestroyed = true;
  }

  private showValue(): void {
    const quill = this.quill();
    quill?.setContents(quill.clipboard.convert({ html: this.value }), 'silent');
  }
  private updateActiveStyles(): void {
    this.activeStyles.set(this.quill()?.getFormat() ?? {});
  }
  private changeValue(markup: string): void {
    this.value = this.quill()?.root.textContent.trim() ? markup.replaceAll('&nbsp;', ' ') : '';
    this.changed(this.value);
  }
}
