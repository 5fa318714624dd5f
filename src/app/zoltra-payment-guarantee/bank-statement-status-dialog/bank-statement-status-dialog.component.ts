import { Component, inject } from '@angular/core';
import { tomorrow } from '@app/core/dates';
import { Dialog } from '@app/core/dialog';
import { storage } from '@app/core/storage';
import { PipeModule } from '@app/pipe.module';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { DialogComponent } from '@app/ui/dialog.component';

const PAGE = 'Bank Statement Fetching Failed Popup';

/**
 * The result of submitting a bank statement. On the home page, it says that the statement could not be read, and closes with `true` if the
 * user submits another one now. After a submission, it confirms the receipt, and both ways to close it continue.
 */
@Component({
  selector: 'app-bank-statement-status-dialog',
  imports: [DialogComponent, PipeModule],
  template: `<app-dialog [title]="(isRefused ? 'statement-not-read' : 'statement-received') | notTranslate" [close]="() => dismiss()">
    {{ (isRefused ? 'statement-not-read-text' : 'statement-received-text') | notTranslate }}
    <button class="btn" type="button" (click)="NavToNextPage()">
      {{ (isRefused ? 'try-uploading-again' : 'continue') | notTranslate }}
    </button>
  </app-dialog>`,
})
export class BankStatementStatusDialogComponent {
  private readonly _aws = inject(AwsEventService);
  private readonly dialog = new Dialog<{ sourcePage: 'HomePage' | 'FinancialProofPage' }>();
  private readonly sourcePage = this.dialog.data.sourcePage;

  readonly isRefused = this.sourcePage !== 'FinancialProofPage';

  NavToNextPage(): void {
    this.userActionEvent();
    if (this.sourcePage === 'HomePage') storage.setText('bank_statement_reject_popup', tomorrow());
    this.dialog.close(true);
  }
  dismiss(): void {
    this.dialog.close(!this.isRefused);
  }

  userActionEvent(): void {
    this._aws.triggerTraderEvent(TraderEventType.Zoltra_credit_user_actions, {
      buttonName: 'Tap on try uploading again',
      sourcePage: PAGE,
    });
  }
}
