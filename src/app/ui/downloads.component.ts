import { Component, inject, input, output, signal } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { translate } from '@app/core/words';
import { Files, safeFileName } from '@app/device/files';
import { webAddress } from '@app/device/outside';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { UtilService } from '@app/services/util.service';
import { BusyComponent } from './busy.component';

export interface Download {
  name: string;
  address: string;
}

/** The files of a record, each with a download button. */
@Component({
  selector: 'app-downloads',
  imports: [BusyComponent, IonIcon, NotTranslatePipe],
  styles: '.name { overflow-wrap: anywhere; font-weight: 600; }',
  template: `
    <ul class="list">
      @for (file of files(); track file.address) {
        @let name = safeFileName(file.name);
        <li>
          <ion-icon name="document-outline" aria-hidden="true" />
          <span class="grow name">{{ name }}</span>
          <button
            class="ib"
            type="button"
            [attr.aria-label]="('download' | notTranslate) + ' ' + name"
            [appBusy]="saving().includes(file)"
            (click)="save(file)"
          >
            <ion-icon name="download-outline" aria-hidden="true" />
          </button>
        </li>
      }
    </ul>
  `,
})
export class DownloadsComponent {
  readonly files = input.required<readonly Download[]>();
  /** A download is about to start. */
  readonly tapped = output<Download>();
  readonly saving = signal<readonly Download[]>([]);
  readonly safeFileName = safeFileName;

  private readonly device = inject(Files);
  private readonly util = inject(UtilService);

  async save(file: Download): Promise<void> {
    this.tapped.emit(file);
    this.saving.update(all => [...all, file]);
    try {
      const address = webAddress(file.address);
      if (!address) throw new Error('Not the address of a file');
      await this.device.saveFrom(address, file.name);
      void this.util.presentToast(translate('Download Successfully'));
    } catch {
      void this.util.presentToast(translate('Download Failed'));
    } finally {
      this.saving.update(all => all.filter(other => other !== file));
    }
  }
}
