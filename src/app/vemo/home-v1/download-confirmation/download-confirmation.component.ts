import { Component, inject, signal } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { Dialog } from '@app/core/dialog';
import { PendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { isDropped, serverMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { ShipmentDocument } from '@app/records/orders';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { WebService } from '@app/services/web.service';
import { BusyComponent } from '@app/ui/busy.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { OutcomeComponent } from '@app/ui/outcome.component';

/** Asks the user to accept the draft of a shipping document before it downloads. Closes with true once the server has recorded that. */
@Component({
  selector: 'app-download-confirmation',
  imports: [BusyComponent, DialogComponent, IonIcon, NotTranslatePipe, OutcomeComponent],
  styles: `
    ion-icon {
      color: var(--zg-wait);
    }
    h2 {
      margin: 8px 0 6px;
      color: var(--zg-ink);
    }
  `,
  template: `<app-dialog>
    <ion-icon name="alert-circle-outline" aria-hidden="true" />
    <h2>{{ translate('accept-the-document', { name: translate(data.documentType) }) }}</h2>
    <p>{{ 'accept-the-document-text' | notTranslate }}</p>
    <label class="check">
      <input type="checkbox" [disabled]="saving.isBusy()" (change)="checkboxClick($event)" />
      <span>{{ 'i-accept-this-document' | notTranslate }}</span>
    </label>
    <app-outcome [sending]="saving" />
    <button class="btn line" type="button" [disabled]="saving.isBusy()" (click)="close()">{{ 'not-now' | notTranslate }}</button>
    <button class="btn" type="button" [appBusy]="saving.isBusy()" [disabled]="acceptBtnDisable()" (click)="submit()">
      {{ 'accept-document' | notTranslate }}
    </button>
  </app-dialog>`,
})
export class DownloadConfirmationComponent {
  private readonly web = inject(WebService);
  private readonly dialog = new Dialog<ShipmentDocument>();
  readonly saving = new Sending({
    messageFor: failure => (isDropped(failure) ? serverMessage(failure) : translate('Error updating document status')),
    waiting: new PendingRequest(),
  });

  readonly data = this.dialog.data;
  readonly translate = translate;
  readonly acceptBtnDisable = signal(true);

  checkboxClick({ target }: Event): void {
    this.acceptBtnDisable.set(!(target as HTMLInputElement).checked);
  }
  /** Closes with false after a failure. The server may have recorded the consent all the same, so the page below reloads. */
  close(): void {
    this.dialog.close(this.saving.failure() ? false : undefined);
  }
  async submit(): Promise<void> {
    if (this.acceptBtnDisable()) return;
    // Closing the dialog wouldn't cancel the request, so it stays open until the response arrives.
    this.dialog.disableClose = true;
    await this.saving.send(async () => {
      await this.saving.waiting.send(this.web.documentStatusUpdate(this.data.id, 'Accepted'));
      this.dialog.close(true);
    });
    this.dialog.disableClose = false;
  }
}
