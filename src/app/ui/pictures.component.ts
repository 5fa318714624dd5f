import { booleanAttribute, Component, input } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import type { Upload, Uploads } from '@app/core/uploads';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/**
 * Several pictures or other files in their order. Each can be removed, and uploaded again if that failed. `single`
 * accepts one file, shown large enough to check whether it is legible.
 */
@Component({
  selector: 'app-pictures',
  imports: [IonIcon, NotTranslatePipe],
  host: { class: 'field' },
  styles: `
    .pics {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(88px, 1fr));
      gap: 12px;
    }
    .shown {
      display: contents;
    }
    /* Large pictures, with part of the next one visible. */
    .strip .shown:not(:empty) {
      grid-column: 1/-1;
      display: flex;
      gap: 12px;
      overflow-x: auto;
      scrollbar-width: none;
      scroll-snap-type: x proximity;
      scroll-padding: 0 16px;
      margin: -10px -16px 0;
      padding: 10px 16px 0;
      > .pic {
        flex: none;
        width: calc((100% - 12px) / 1.8);
        min-height: 132px;
        scroll-snap-align: start;
      }
    }
    .pic,
    .add {
      position: relative;
      display: grid;
      place-content: center;
      justify-items: center;
      gap: 4px;
      min-height: 88px;
      padding: 4px 8px;
      border-radius: var(--zg-r-m);
      font: 600 13px/18px var(--zg-font);
      text-align: center;
    }
    .pic {
      border: var(--zg-hair);
      padding: 4px;
      overflow-wrap: anywhere;
      > img {
        position: absolute;
        inset: 0;
        width: 100%;
        height: 100%;
        border-radius: inherit;
        object-fit: cover;
      }
      > small {
        display: -webkit-box;
        max-height: 36px;
        overflow: hidden;
        -webkit-box-orient: vertical;
        -webkit-line-clamp: 2;
      }
      &.failed {
        border: 2px solid var(--zg-bad);
      }
    }
    .open {
      position: absolute;
      inset: 0;
      width: 100%;
      border-radius: inherit;
    }
    .single {
      grid-template-columns: 1fr 1fr;
      .pic {
        grid-column: 1/-1;
        min-height: 176px;
        background: var(--zg-wash);
        > img {
          object-fit: contain;
        }
      }
    }
    .over {
      position: absolute;
      inset: 0;
      display: grid;
      place-content: center;
      justify-items: center;
      width: 100%;
      border-radius: inherit;
      background: rgb(255 255 255 / 86%);
      color: var(--zg-accent);
      &:is(button) {
        color: var(--zg-bad);
      }
    }
    .out {
      position: absolute;
      right: -10px;
      top: -10px;
      z-index: 1;
      ion-icon {
        padding: 3px;
        border-radius: 50%;
        background: var(--zg-ink);
        color: #fff;
      }
    }
    .add {
      border: 1px dashed var(--zg-line-field);
      &:focus-within {
        border: 2px solid var(--zg-accent);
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
    <div class="pics" role="group" [class.single]="single()" [class.strip]="strip()" [attr.aria-label]="label()">
      <div class="shown">
        @for (upload of uploads().all(); track upload) {
          <span class="pic" [class.failed]="upload.state === 'failed'">
            @if (upload.picture) {
              <img [src]="upload.picture" [alt]="upload.name" />
            } @else {
              <ion-icon name="document-outline" aria-hidden="true" /><small>{{ upload.name }}</small>
            }
            @if (open()) {
              <button
                class="open"
                type="button"
                [attr.aria-label]="('open' | notTranslate) + ' ' + upload.name"
                (click)="open()?.(upload)"
              ></button>
            }
            @if (upload.state === 'sending') {
              <span class="over" role="status" [attr.aria-label]="'Uploading' | notTranslate"><span class="wheel"></span></span>
            } @else if (upload.state === 'failed') {
              <button class="over" type="button" [attr.aria-description]="upload.error" (click)="uploads().retry(upload)">
                <ion-icon name="refresh-outline" aria-hidden="true" />{{ 'Try again' | notTranslate }}
              </button>
            }
            <button
              class="ib out"
              type="button"
              [attr.aria-label]="('remove' | notTranslate) + ' ' + upload.name"
              (click)="uploads().remove(upload)"
            >
              <ion-icon name="close-outline" class="s" aria-hidden="true" />
            </button>
          </span>
        }
      </div>
      @if (!single() || !uploads().all().length) {
        <button class="add" type="button" (click)="uploads().pickImage()">
          <ion-icon name="camera-outline" aria-hidden="true" />{{ 'Add a photo' | notTranslate }}
        </button>
        <label class="add">
          <ion-icon [name]="single() ? 'document-outline' : 'images-outline'" aria-hidden="true" />
          {{ (single() ? 'Add a file' : 'Add files') | notTranslate }}
          <input type="file" [multiple]="!single()" [accept]="accept()" (change)="uploads().selectDocument($event)" />
        </label>
      }
    </div>
    @if (single() && uploads().all()[0]?.error; as why) {
      <p class="hint bad" role="alert">{{ why }}</p>
    } @else if (uploads().hasFailed) {
      <p class="hint bad" role="alert">{{ 'Some files were not uploaded. Try again or remove them.' | notTranslate }}</p>
    } @else if (error()) {
      <p class="hint bad" role="alert">{{ error() }}</p>
    } @else if (hint()) {
      <p class="hint">{{ hint() }}</p>
    }
  `,
})
export class PicturesComponent {
  readonly uploads = input.required<Uploads>();
  readonly label = input<string | null | undefined>('');
  readonly optional = input(false, { transform: booleanAttribute });
  readonly hint = input<string | null>();
  readonly accept = input('image/*');
  readonly single = input(false, { transform: booleanAttribute });
  /** Shows large pictures side by side instead of a grid of small ones. */
  readonly strip = input(false, { transform: booleanAttribute });
  /** An error message from the page itself. */
  readonly error = input<string | null>();
  /** Called when a file is tapped. Without it, files can't be tapped. */
  readonly open = input<(upload: Upload) => unknown>();
}
