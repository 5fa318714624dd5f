import { inject } from '@angular/core';
import { IonModalToken } from '@ionic/angular/ion-modal-token';

/** Gives a dialog's component the data from its opener, and closes the dialog with a result. Create it in a field. */
export class Dialog<Data = unknown> {
  private readonly modal = inject(IonModalToken) as HTMLIonModalElement & { dialogData: Data };
  readonly data = this.modal.dialogData;

  /** Stops taps outside from closing the dialog. The phone's back button then presses the dialog's own close button. */
  set disableClose(isLocked: boolean) {
    this.modal.backdropDismiss = !isLocked;
  }
  close(result?: unknown): void {
    // Marks the dialog as closing, so that a toast that comes with it appears at the bottom and not at the top, as it does over a dialog.
    this.modal.inert = true;
    void this.modal.dismiss(result);
  }
}
