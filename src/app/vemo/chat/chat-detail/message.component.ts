import { Component, computed, inject, input } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { Overlays } from '@app/core/overlays';
import { pictureAddress } from '@app/core/pictures';
import { translate } from '@app/core/words';
import { fileName, Files } from '@app/device/files';
import type { ChatMedia, ChatMessageRecord, ChatMessageType } from '@app/records/chat';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { UtilService } from '@app/services/util.service';
import { VoiceComponent } from '../voice.component';

/** The content of a message: text, photos, a voice note or a document. */
@Component({
  selector: 'app-message',
  imports: [IonIcon, NotTranslatePipe, VoiceComponent],
  styles: `
    :host {
      display: contents;
    }
    /* A tap anywhere on a failed message sends it again, so its own buttons are off. */
    :host-context(.fail) button {
      pointer-events: none;
    }
    .text {
      white-space: pre-wrap;
      overflow-wrap: anywhere;
    }
    .photos {
      display: grid;
      grid-template-columns: repeat(2, 1fr);
      width: 100%;
      gap: 4px;
      min-width: 200px;
      margin-bottom: 4px;
    }
    .photos img {
      width: 100%;
      height: 140px;
      object-fit: cover;
      border-radius: var(--zg-r-s);
    }
    .photos button:last-child:nth-child(odd) {
      grid-column: 1/-1;
    }
    .doc {
      display: flex;
      align-items: center;
      gap: 12px;
      min-height: 44px;
      text-align: left;
      overflow-wrap: anywhere;
    }
    .doc ion-icon {
      flex: none;
    }
  `,
  template: `
    @let media = document()?.media ?? [];
    @switch (kind()) {
      @case ('Text') {
        <span class="text">{{ text() }}</span>
      }
      @case ('Image') {
        <div class="photos">
          @for (photo of media; track $index) {
            <button type="button" (click)="productPreview(media, $index)">
              <img [src]="address(photo)" [alt]="'photo' | notTranslate" decoding="async" />
            </button>
          }
        </div>
        @if (document()?.caption; as caption) {
          <span class="text">{{ caption }}</span>
        }
      }
      @case ('Audio') {
        @if (address(media[0]); as sound) {
          <app-voice [address]="sound" />
        } @else {
          <span class="doc"><ion-icon name="mic-outline" aria-hidden="true" />{{ 'voice-note' | notTranslate }}</span>
        }
      }
      @default {
        <button class="doc" type="button" [disabled]="!address(media[0])" (click)="download(media[0])">
          <ion-icon name="document-text-outline" aria-hidden="true" />
          <b>{{ nameOf(media[0]) }}</b>
        </button>
      }
    }
  `,
})
export class MessageComponent {
  readonly type = input.required<ChatMessageType>();
  readonly text = input<string>();
  readonly document = input<ChatMessageRecord['document']>();
  /** A message of an unknown type still shows its text. */
  readonly kind = computed(() => (this.text() && !this.document()?.media?.length ? 'Text' : this.type()));

  private readonly files = inject(Files);
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);

  address(media: ChatMedia | undefined): string {
    return pictureAddress(media) ?? '';
  }
  /** The name of a file, which other apps may have left out. */
  nameOf(media: ChatMedia | undefined): string {
    const stored = media?.file_name ?? media?.name ?? media?.media_id?.local_file_name ?? this.address(media);
    return stored ? fileName(stored) : translate('document');
  }
  productPreview(media: ChatMedia[], at: number): void {
    void this.overlays.modal('PostDetailViewPage', { media, at });
  }
  download(media: ChatMedia): void {
    void this.util.once('download', async () => {
      await this.files.saveFrom(this.address(media), this.nameOf(media));
      void this.util.presentToast(translate('Download Successfully'));
    });
  }
}
