import { Component, inject, input, type OnDestroy, signal } from '@angular/core';
import { forkJoin, map, type Observable } from 'rxjs';
import { environment } from '@env';
import { Overlays } from '@app/core/overlays';
import { LoadedRecord } from '@app/core/loaded-record';
import { orElse } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { primaryUser } from '@app/core/session';
import { storage } from '@app/core/storage';
import { Outside } from '@app/device/outside';
import type { BankStatementRequest } from '@app/records/credit';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PgService } from '@app/services/pg.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SheetComponent } from '@app/ui/sheet.component';
const PAGE = 'Upload Bank Statement Choose Bottom Sheet Page';

/** The two methods of submitting a bank statement, by their keys in the hosted texts. */
type UploadMethod = 'uploadBankStatement' | 'fetchDocumentFromNetBanking';
type StaticContent = Record<UploadMethod, Pick<BankStatementRequest, 'loanId' | 'processingType' | 'sourceSystem'>>;

/** Selects how to submit the bank statement: as a file, or directly from the bank. Closes with `true` once it was sent. */
@Component({
  selector: 'app-upload-bank-statement-choose-bottom-sheet',
  imports: [BaseModule, OutcomeComponent, SheetComponent],
  templateUrl: './upload-bank-statement-choose-bottom-sheet.page.html',
})
export class UploadBankStatementChooseBottomSheetPage implements OnDestroy {
  private readonly pg = inject(PgService);
  private readonly voriz = inject(VorizApiService);
  private readonly overlays = inject(Overlays);
  private readonly outside = inject(Outside);
  private readonly _aws = inject(AwsEventService);

  readonly acceptancePolicy = input<string>();
  readonly userTypeActionKey = input<string>();

  readonly methods = new LoadedRecord(
    () =>
      forkJoin({
        staticContent: this.voriz.vorizZoltraService<StaticContent>({ type: 'Api_static_content' }).pipe(map(({ value }) => value)),
        showDocUpload: this.isAllowed('doc-upload'),
        showNetBankingUpload: this.isAllowed('net-banking-upload'),
      }).pipe(map(ways => (ways.staticContent ? ways : undefined))),
    { once: true },
  );
  /** The selected method, until its page opens. */
  readonly opening = signal<UploadMethod | undefined>(undefined);
  readonly sending = new Sending();
  private isClosed = false;

  ngOnDestroy(): void {
    this.isClosed = true;
  }

  /** If the permission for a method can't be loaded, the method isn't offered. */
  private isAllowed(feature: string): Observable<boolean> {
    return orElse(this.pg.configureDocumentUpload(feature).pipe(map(answer => !!answer[feature]?.visibilityStatus)), false);
  }

  async uploadBankStatement(): Promise<void> {
    this.proofUpload();
    await this.open('uploadBankStatement', { acceptancePolicy: this.acceptancePolicy() });
  }
  async fetchDocumentFromNetBanking(): Promise<void> {
    this.proofUpload();
    await this.open('fetchDocumentFromNetBanking');
  }

  private async open(method: UploadMethod, more: Partial<BankStatementRequest> = {}): Promise<void> {
    if (this.opening()) return;
    this.opening.set(method);
    const userId = primaryUser('_id');
    const { loanId, processingType, sourceSystem } = this.methods.value()!.staticContent[method];
    const input = {
      userId,
      loanId,
      processingType,
      returnUrl: environment.bank_statement_return_url,
      sourceSystem,
      userTypeActionName: this.userTypeActionKey() ?? '',
      ...more,
    };
    await this.sending.send(async () => {
      const answer = await this.sending.waiting.send(this.pg[method]({ input }, storage.text('realmIdentifier'), userId));
      if (answer) await this.openinAppBrowser(answer.data.data.transactionLink.url);
    });
    this.opening.set(undefined);
  }
  /** The statement was sent if the bank's page redirects to our return URL. If it is closed before that, the user can choose again. */
  async openinAppBrowser(url: string): Promise<void> {
    let isSent = false;
    await this.outside.openInApp(url, address => {
      if (isSent || !address.startsWith(environment.bank_statement_return_url)) return;
      isSent = true;
      setTimeout(() => void this.outside.closeInApp(), 10);
    });
    if (isSent && !this.isClosed) await this.overlays.close(true);
  }

  dismiss(): void {
    void this.overlays.close();
  }
  proofUpload(): void {
    this._aws.triggerTraderEvent(TraderEventType.Proof_upload, { sourcePage: PAGE });
  }
}
