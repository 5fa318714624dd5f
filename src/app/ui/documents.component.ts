import { booleanAttribute, Component, inject, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { Overlays } from '@app/core/overlays';
import type { Upload, Uploads } from '@app/core/uploads';
import { translate } from '@app/core/words';
import { FileSizePipe } from '@app/services/file-size.pipe';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** A list of documents, each uploaded as soon as it is chosen. */
@Component({
  selector: 'app-documents',
  imports: [FileSizePipe, IonIcon, NotTranslatePipe],
  host: { class: 'field' },
  styles: `
    .doc {
      display: flex;
      align-items: center;
      gap: 12px;
      min-height: 60px;
      border-bottom: var(--zg-hair);
      > span:not(.wheel) {
        flex: 1;
        min-width: 0;
        overflow-wrap: anywhere;
      }
      small {
        display: block;
        font: var(--zg-t-xs);
        color: var(--zg-ink-2);
        &.bad {
          color: var(--zg-bad);
        }
      }
    }
    .name {
      min-height: 44px;
      padding: 10px 0;
      font-weight: 600;
      color: var(--zg-accent);
      text-align: start;
      overflow-wrap: anywhere;
      /* Moves the size up into the padding that makes the name easier to tap. */
      + small {
        margin: -10px 0 10px;
      }
    }
    .add {
      justify-content: center;
      position: relative;
      margin: 8px 0 0;
      font: 700 16px/24px var(--zg-font);
      &:focus-within {
        border-color: var(--zg-accent);
      }
      input {
        position: absolute;
        inset: 0;
        opacity: 0;
        width: 100%;
      }
    }
  `,
  template: `
    <div class="lab">
      {{ label() }}
      @if (optional()) {
        <span>{{ 'Optional' | notTranslate }}</span>
      }
    </div>
    @for (upload of uploads().all(); track upload) {
      <div class="doc">
        <ion-icon [name]="upload.picture ? 'image-outline' : 'document-outline'" aria-hidden="true" />
        <span>
          @if (open() && upload.state !== 'failed') {
            <button class="name" type="button" (click)="open()?.(upload)">{{ upload.name }}</button>
          } @else {
            {{ upload.name }}
          }
          @switch (upload.state) {
            @case ('sending') {
              <small role="status">{{ 'Uploading' | notTranslate }}</small>
            }
            @case ('failed') {
              <small class="bad" role="alert">{{ upload.error }}</small>
            }
            @default {
              <small>{{ upload.size | fileSize: 0 }}</small>
            }
          }
        </span>
        @if (upload.state === 'sending') {
          <span class="wheel"></span>
        } @else if (upload.state === 'failed') {
          <button class="btn text auto" type="button" (click)="uploads().retry(upload)">{{ 'Try again' | notTranslate }}</button>
        }
        <button
          class="ib"
          type="button"
          [attr.aria-label]="('remove' | notTranslate) + ' ' + upload.name"
          (click)="deleteAttachment(upload)"
        >
          <ion-icon name="close-outline" aria-hidden="true" />
        </button>
      </div>
    }
    @if (uploads().all().length < maxCount()) {
      <label class="btn line add">
        <ion-icon name="attach-outline" aria-hidden="true" />{{ 'Add a document' | notTranslate }}
        <input type="file" [accept]="accept()" (click)="adding.emit($event)" (change)="uploads().selectDocument($event)" />
      </label>
    }
    @if (hint()) {
      <p class="hint">{{ hint() }}</p>
    }
  `,
})
export class DocumentsComponent {
  readonly uploads = input.required<Uploads>();
  readonly label = input<string | null | undefined>('');
  readonly optional = input(false, { transform: booleanAttribute });
  readonly hint = input<string | null>();
  /** The kinds of files that can be chosen, by default any. */
  readonly accept = input('');
  /** The maximum number of documents. Once it is reached, the button to add one is hidden. */
  readonly maxCount = input(Infinity);
  /** The button to add a document was tapped. The page can call `preventDefault` to keep the file picker closed. */
  readonly adding = output<Event>();
  /** Called when the name of a document is tapped. Without it the name is plain text. */
  readonly open = input<(upload: Upload) => unknown>();
  /** Asks for confirmation before a document is removed. */
  readonly confirmsRemoval = input(false, { transform: booleanAttribute });
  private readonly overlays = inject(Overlays);

  async deleteAttachment(upload: Upload): Promise<void> {
    const isSure =
      !this.confirmsRemoval() ||
      (await this.overlays.ask({
        title: translate('Delete Attachment'),
        text: translate('Are you sure you want to delete this attachment?'),
        yes: translate('delete'),
        no: translate('cancel'),
        isDestructive: true,
      }));
    if (isSure) this.uploads().remove(upload);
  }
}
