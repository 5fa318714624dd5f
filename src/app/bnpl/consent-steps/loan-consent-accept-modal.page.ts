import { Component } from '@angular/core';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { ConsentStep } from './consent-step';

/** Tells the buyer to read the key fact statement before accepting. */
@Component({
  selector: 'app-loan-consent-accept-modal',
  imports: [BaseModule, SheetComponent],
  template: `<app-sheet [title]="'first-read-what-it-costs' | notTranslate" (closed)="dismiss()">
    <p>{{ 'statement-is-one-page' | notTranslate }}</p>
    <app-act>
      <button class="btn" type="button" (click)="agreeDocument()">{{ 'read-the-statement' | notTranslate }}</button>
    </app-act>
  </app-sheet>`,
})
export class LoanConsentAcceptModalPage extends ConsentStep {
  agreeDocument(annexuretype = ''): void {
    void this.openNextStep('LoanKfsDocumentPreviewPage', { annexuretype });
  }
}
