import { Component, inject, input } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { translate } from '@app/core/words';
import { Share } from '@app/device/share';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { UtilService } from '@app/services/util.service';

export interface CopyValue {
  label: string;
  value: string | null | undefined;
  /** The value in a form that is easier to read, such as groups of four digits. Only `value` is copied. */
  shown?: string;
  /** Has no "Copy" button, because the value isn't needed in another app. */
  isPlain?: boolean;
}

/** Groups digits as people read them out: "222333004471" becomes "2223 3300 4471". */
export const groupDigits = (digits: string | number | null | undefined): string => String(digits ?? '').replace(/(.{4})(?=.)/g, '$1 ');

/** Values to enter in another app, each with a "Copy" button. Empty ones are left out. */
@Component({
  selector: 'app-copy-list',
  imports: [IonIcon, NotTranslatePipe],
  styles: `
    dl {
      margin: 0;
    }
    dl > div {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      align-content: center;
      gap: 0 12px;
    }
    dt {
      font: var(--zg-t-xs);
      color: var(--zg-ink-2);
    }
    dd {
      margin: 0;
      font-weight: 600;
      font-variant-numeric: tabular-nums;
      overflow-wrap: anywhere;
    }
    dt,
    dd {
      grid-column: 1;
    }
    .copy {
      grid-area: 1 / 2 / span 2;
    }
  `,
  template: `
    <dl class="list">
      @for (entry of values(); track entry.label) {
        @if (entry.value) {
          <div>
            <dt>{{ entry.label }}</dt>
            <dd>{{ entry.shown || entry.value }}</dd>
            @if (!entry.isPlain) {
              <dd class="copy">
                <button class="link" type="button" (click)="copyText(entry.value)">
                  <ion-icon name="copy-outline" class="s" aria-hidden="true" />{{ 'copy' | notTranslate }}
                  <span class="heard">{{ entry.label }}</span>
                </button>
              </dd>
            }
          </div>
        }
      }
    </dl>
  `,
})
export class CopyListComponent {
  readonly values = input.required<readonly CopyValue[]>();
  private readonly share = inject(Share);
  private readonly util = inject(UtilService);

  async copyText(text: string): Promise<void> {
    const isCopied = await this.share.copy(text);
    void this.util.presentToast(translate(isCopied ? 'copied' : 'Something went wrong'));
  }
}
