import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, concat, EMPTY } from 'rxjs';
import { PagePatience } from '@app/core/patience';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { WaitComponent } from '@app/ui/wait.component';
import { takeSignature } from '../document-complete-list/hosted-signing';

/** Where a partner's signing page leads back to: writes down how it went, and goes on to what the lender still wants. */
@Component({
  selector: 'app-digio-processing',
  imports: [BaseModule, WaitComponent],
  template: `
    <ion-content>
      @if (error()) {
        <app-error [error]="error()" (retry)="takeReturn()" />
      } @else {
        <app-wait [title]="(isOver() ? 'signature-is-old' : 'looking-at-signature') | notTranslate" [isOver]="isOver()" />
      }
    </ion-content>
    @if (isOver() || error()) {
      <app-act>
        <button class="btn" type="button" (click)="goOn()">{{ 'papers-for-your-lender' | notTranslate }}</button>
      </app-act>
    }
  `,
})
export class DigioProcessingPage {
  private readonly loans = inject(LoansService);
  private readonly nav = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  private readonly waiting = new PagePatience();
  /** It is about another paper than the one that counts now, or about none. */
  readonly isOver = signal(false);
  readonly error = signal<unknown>(undefined);

  ionViewWillEnter(): void {
    void this.takeReturn();
  }

  async takeReturn(): Promise<void> {
    this.error.set(undefined);
    this.isOver.set(false);
    const asked = this.route.snapshot.queryParamMap;
    const [loanId, type, digioDocId] = [asked.get('loanId'), asked.get('type')?.toUpperCase(), asked.get('digio_doc_id')];
    if (!loanId || (type !== 'MANDATE' && type !== 'AGREEMENT')) return void this.isOver.set(true);
    const isKnown = asked.get('status') !== 'success' || takeSignature(type, digioDocId);
    if (type === 'MANDATE') return isKnown ? this.goOn() : void this.isOver.set(true);
    try {
      const answer = await this.waiting.answer(this.loans.recollectGetLoanDetails({ input: { loanId } }));
      if (!answer) return;
      const document = answer.data?.loan?.additionalInfos?.['LOAN_AGREEMENT_DOCUMENT_ID'];
      if (!document || digioDocId !== document || !isKnown) return void this.isOver.set(true);
    } catch (error) {
      return void this.error.set(error);
    }
    const [status, message] = [asked.get('status'), asked.get('message')];
    const note = (refType: string, refId: string | null) =>
      this.loans.updateLoanAdditionalInfo({ input: { loanId, refType, refId: refId as string } }).pipe(
        catchError((failure: unknown) => {
          console.debug('Not noted how the signature went', failure);
          return EMPTY;
        }),
      );
    const notes = [note('LOAN_AGREEMENT_REDIRECTION_STATUS', status)];
    if (status !== 'success') notes.push(note('LOAN_AGREEMENT_REDIRECTION_MESSAGE', message));
    // The lender hears of the signature from the partner, too: nobody waits for these.
    concat(...notes).subscribe();
    this.goOn();
  }
  /** Back from there it leads to the page before the signature, and not here again. */
  goOn(): void {
    void this.nav.navigateForward(`/${routingURL.LoanDocumentCompleteList}`, { replaceUrl: true });
  }
}
