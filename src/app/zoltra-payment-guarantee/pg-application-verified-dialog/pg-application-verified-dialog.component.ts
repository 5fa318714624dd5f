import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { environment } from '@env';
import { tomorrow } from '@app/core/dates';
import { Dialog } from '@app/core/dialog';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { PipeModule } from '@app/pipe.module';
import { routingURL } from '@app/services/routing-navigation.modal';
import { DialogComponent } from '@app/ui/dialog.component';

interface Application {
  dialogType: 'verified' | 'resubmit' | 'eSignErrorDialog' | 'eNachErrorDialog';
  /** The legal type whose papers are asked for again, by its key and by its id. */
  businessType?: string;
  businessTypeId?: string;
}

const SAID: Partial<Record<string, [title: string, text: string]>> = {
  verified: ['application-verified', 'your-limit-has-been-set-complete-the-process-to-avail-your-limit'],
  resubmit: ['resubmit-documents', 'unable-to-verify-the-document-please-reupload-the-mentioned-documents'],
  eSignErrorDialog: ['e-sign-link-not-triggered', 'please-connect-with-your-zoltra-representative-to-get-your-e-sign-link-triggered'],
  eNachErrorDialog: ['e-nach-link-not-triggered', 'please-connect-with-your-zoltra-representative-to-get-your-e-nach-link-triggered'],
};

/** Where the application for the credit line stands and, if the user can do something about it, the way there. */
@Component({
  selector: 'app-pg-application-verified-dialog',
  imports: [DialogComponent, PipeModule],
  styles: `
    img {
      width: 80px;
      height: 80px;
      object-fit: contain;
      margin: 16px auto;
    }
  `,
  template: `<app-dialog class="mid" [title]="said?.[0] | notTranslate" [closed]="() => close()">
    @if (goOn) {
      <img [src]="picture" alt="" />
    }
    {{ said?.[1] | notTranslate }}
    @if (goOn) {
      <button class="btn" type="button" (click)="goOn()">{{ 'complete-the-process' | notTranslate }}</button>
    }
  </app-dialog>`,
})
export class PgApplicationVerifiedDialogComponent {
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly dialog = new Dialog<Application>();
  private readonly data = this.dialog.data;

  readonly picture = environment.application_status_picture_url;
  readonly said = SAID[this.data.dialogType];
  readonly goOn = { verified: () => this.completeProcess(), resubmit: () => this.resubmitDocs() }[this.data.dialogType as string];

  private completeProcess(): void {
    void this.nav.navigateForward(`/${routingURL.PgDocumentENachBenefitsPage}`);
    this.close();
  }
  /** What is being mended now needs no reminder for a day. */
  resubmitDocs(): void {
    storage.setText('kyc-reject-popup', tomorrow());
    const { businessType: task_key, businessTypeId } = this.data;
    void this.overlays.modal('PaymentGuaranteeFormPage', { task_key, businessTypeId });
    this.close();
  }
  close(): void {
    this.dialog.close();
  }
}
