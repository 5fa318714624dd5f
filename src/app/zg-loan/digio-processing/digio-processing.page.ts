import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, concat, EMPTY } from 'rxjs';
import { PagePendingRequest } from '@app/core/pending-request';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { WaitComponent } from '@app/ui/wait.component';
import { acceptSignature } from '../document-complete-list/loan-document-signing';

/** The return page of a partner's signing page: stores the result, then continues with the documents that the lender still needs. */
@Component({
  selector: 'app-digio-processing',
  imports: [BaseModule, WaitComponent],
  template: `
    <ion-content>
      @if (error()) {
        <app-error [error]="error()" (retry)="processSignature()" />
      } @else {
        <app-wait [title]="(isOutdated() ? 'signature-is-old' : 'looking-at-signature') | notTranslate" [isOver]="isOutdated()" />
      }
    </ion-content>
    @if (isOutdated() || error()) {
      <app-act>
        <button class="btn" type="button" (click)="openDocuments()">{{ 'papers-for-your-lender' | notTranslate }}</button>
      </app-act>
    }
  `,
})
export class DigioProcessingPage {
  private readonly loans = inject(LoansService);
  private readonly nav = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  private readonly waiting = new PagePendingRequest();
  /** The signature belongs to an outdated document, or to none. */
  readonly isOutdated = signal(false);
  readonly error = signal<unknown>(undefined);

  ionViewWillEnter(): void {
    void this.processSignature();
  }

  async processSignature(): Promise<void> {
    this.error.set(undefined);
    this.isOutdated.set(false);
    const query = this.route.snapshot.queryParamMap;
    const loanId = query.get('loanId');
    const type = query.get('type')?.toUpperCase();
    const digioDocId = query.get('digio_doc_id');
    const status = query.get('status');
    if (!loanId || (type !== 'MANDATE' && type !== 'AGREEMENT')) return void this.isOutdated.set(true);
    const isKnown = status !== 'success' || acceptSignature(type, digioDocId);
    if (type === 'MANDATE') return isKnown ? this.openDocuments() : void this.isOutdated.set(true);
    try {
      const answer = await this.waiting.send(this.loans.recollectGetLoanDetails({ input: { loanId } }));
      if (!answer) return;
      const document = answer.data?.loan?.additionalInfos?.['LOAN_AGREEMENT_DOCUMENT_ID'];
      if (!document || digioDocId !== document || !isKnown) return void this.isOutdated.set(true);
    } catch (error) {
      return void this.error.set(error);
    }
    const saveInfo = (refType: string, refId: string | null) =>
      this.loans.updateLoanAdditionalInfo({ input: { loanId, refType, refId: refId as string } }).pipe(
        catchError((failure: unknown) => {
          console.debug('The result of the signature was not saved', failure);
          return EMPTY;
        }),
      );
    const requests = [saveInfo('LOAN_AGREEMENT_REDIRECTION_STATUS', status)];
    if (status !== 'success') requests.push(saveInfo('LOAN_AGREEMENT_REDIRECTION_MESSAGE', query.get('message')));
    // The partner also reports the signature to the lender, so nothing waits for these requests.
    concat(...requests).subscribe();
    this.openDocuments();
  }
  /** Replaces this page, so that Back from there doesn't process the signature again. */
  openDocuments(): void {
    void this.nav.navigateForward(`/${routingURL.LoanDocumentCompleteList}`, { replaceUrl: true });
  }
}
