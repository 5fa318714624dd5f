import { Component, input, signal } from '@angular/core';
import { BaseModule } from '@app/ui/base.module';
import { PdfComponent } from '@app/ui/pdf.component';
import { ConsentStep } from './consent-step';

/** The key fact statement with a contract's costs. The buyer continues after ticking that they have read it. */
@Component({
  selector: 'app-loan-kfs-document-preview',
  imports: [BaseModule, PdfComponent],
  template: `
    <app-head [title]="'key-fact-statement' | notTranslate" leave="none" [back]="() => dismiss()">
      <button class="ib" type="button" [attr.aria-label]="'Close' | notTranslate" (click)="dismiss()">
        <ion-icon name="close-outline" aria-hidden="true" />
      </button>
    </app-head>
    <ion-content [scrollY]="false">
      @if (error() || !loanConsentKfs().kfsUrl) {
        <app-error [title]="'statement-failed' | notTranslate" [error]="error()" (retry)="error.set(undefined)" />
      } @else {
        <app-pdf [file]="loanConsentKfs().kfsUrl" (shown)="isLoaded.set(true)" (failed)="error.set($event)" />
      }
    </ion-content>
    <app-act>
      @if (!annexuretype()) {
        <label class="check">
          <input type="checkbox" [checked]="isRead()" (change)="isRead.set(!isRead())" />
          <span>{{ 'i-we-hereby-declare-that-i-have-read-understood' | notTranslate }}</span>
        </label>
      }
      <button class="btn" type="button" [disabled]="!canAccept" (click)="agreeDocument()">{{ 'accept' | notTranslate }}</button>
    </app-act>
  `,
})
export class LoanKfsDocumentPreviewPage extends ConsentStep {
  /** Set for a document that needs no tick. */
  readonly annexuretype = input('');

  readonly isLoaded = signal(false);
  readonly isRead = signal(false);
  readonly error = signal<unknown>(undefined);

  get canAccept(): boolean {
    return this.isLoaded() && !!this.loanConsentKfs().kfsId && (this.isRead() || !!this.annexuretype());
  }
  agreeDocument(): void {
    if (this.canAccept) void this.openNextStep('LoanKycStatementPage');
  }
}
