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
  /** Nothing in the app passes "verified". */
  dialogType: 'verified' | 'resubmit' | 'eSignErrorDialog' | 'eNachErrorDialog';
  /** The key of the legal type whose documents have to be submitted again; the next property is its ID. */
  businessType?: string;
  businessTypeId?: string;
}

const TEXTS: Partial<Record<string, [title: string, text: string]>> = {
  verified: ['application-verified', 'your-limit-has-been-set-complete-the-process-to-avail-your-limit'],
  resubmit: ['resubmit-documents', 'unable-to-verify-the-document-please-reupload-the-mentioned-documents'],
  eSignErrorDialog: ['e-sign-link-not-triggered', 'please-connect-with-your-zoltra-representative-to-get-your-e-sign-link-triggered'],
  eNachErrorDialog: ['e-nach-link-not-triggered', 'please-connect-with-your-zoltra-representative-to-get-your-e-nach-link-triggered'],
};

/** Tells users on the home page that documents were rejected, or while they sign for a credit line that a signing link is missing. */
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
  template: `<app-dialog class="mid" [title]="texts?.[0] | notTranslate" [close]="() => close()">
    @if (buttonAction) {
      <img [src]="picture" alt="" />
    }
    {{ texts?.[1] | notTranslate }}
    @if (buttonAction) {
      <button class="btn" type="button" (click)="buttonAction()">{{ 'complete-the-process' | notTranslate }}</button>
    }
  </app-dialog>`,
})
export class PgApplicationVerifiedDialogComponent {
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly dialog = new Dialog<Application>();
  private readonly data = this.dialog.data;

  readonly picture = environment.application_status_picture_url;
  readonly texts = TEXTS[this.data.dialogType];
  readonly buttonAction = { verified: () => this.completeProcess(), resubmit: () => this.resubmitDocs() }[this.data.dialogType as string];

  private completeProcess(): void {
    void this.nav.navigateForward(`/${routingURL.PgDocumentENachBenefitsPage}`);
    this.close();
  }
  /** No reminder for a day, because the user is submitting the documents again now. */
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
