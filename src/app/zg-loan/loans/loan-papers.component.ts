import { Component, inject, input, output, signal } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { serverMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import { Files } from '@app/device/files';
import { webAddress } from '@app/device/outside';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { UtilService } from '@app/services/util.service';
import { BusyComponent } from '@app/ui/busy.component';

export interface LoanPaper {
  title: string;
  text: string;
  /** Resolves to the current URL, because most links expire soon, and to the file name for saving. */
  getFile: () => Promise<{ address: string; name: string }>;
}

/** A list of a loan's documents. A tap on a row saves the document on the phone. */
@Component({
  selector: 'app-loan-papers',
  imports: [BusyComponent, IonIcon, NotTranslatePipe],
  styles: 'b { overflow-wrap: anywhere; }',
  template: `<div class="list">
    @for (paper of papers(); track paper) {
      <button type="button" [appBusy]="saving() === paper" (click)="download(paper)">
        <ion-icon name="document-text-outline" aria-hidden="true" />
        <span class="grow">
          <b>{{ paper.title }}</b>
          <small>{{ paper.text }}</small>
        </span>
        <span class="heard">{{ 'download' | notTranslate }}</span>
        <ion-icon name="download-outline" class="s" aria-hidden="true" />
      </button>
    }
  </div>`,
})
export class LoanPapersComponent {
  readonly papers = input.required<readonly LoanPaper[]>();
  /** Emits the tapped document, so that the page can report the tap. */
  readonly tapped = output<LoanPaper>();
  readonly saving = signal<LoanPaper | undefined>(undefined);

  private readonly files = inject(Files);
  private readonly util = inject(UtilService);

  async download(paper: LoanPaper): Promise<void> {
    if (this.saving()) return;
    this.tapped.emit(paper);
    this.saving.set(paper);
    try {
      void this.util.presentToast(translate('Download Initiated'));
      const file = await paper.getFile();
      const address = webAddress(file.address);
      if (!address) throw new Error('Not the address of a file');
      await this.files.saveFrom(address, file.name);
      void this.util.presentToast(translate('Downloaded successfully'));
    } catch (failure) {
      void this.util.presentToast(serverMessage(failure, 'Something went wrong'));
    } finally {
      this.saving.set(undefined);
    }
  }
}
