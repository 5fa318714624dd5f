import { Component, computed, inject, input, signal, untracked } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { Poller } from '@app/core/poller';
import { PageExit } from '@app/core/page-exit';
import { PipeModule } from '@app/pipe.module';
import { routingURL } from '@app/services/routing-navigation.modal';
import { CodeDialogComponent } from '@app/ui/code-dialog.component';
import { UnknownComponent } from '@app/ui/unknown.component';
import { WalletEvents } from '../wallet-events';
import { type Transfer, Transfers, type WalletOtpRequest } from './transfers';

/** In milliseconds. After a lost response, the server may still be processing the request for this long. */
const PROCESSING_TIME = 30_000;

/**
 * The page where a one-time code confirms the wallet's phone number, a withdrawal or a payment. If the response is lost, the page polls
 * until the result is known, and only then lets the user try again.
 */
@Component({
  selector: 'app-otp-verification',
  imports: [CodeDialogComponent, PipeModule, UnknownComponent],
  template: `
    @let transfer = this.transfer();
    @if (lostAt(); as since) {
      <app-unknown
        [title]="transfer.unknownText"
        [sums]="sums()"
        [whom]="transfer.whom"
        [since]="since"
        [resultPlace]="transfer.amount === undefined ? '' : ('here-and-transactions' | notTranslate)"
        [isPolling]="poller.isPolling()"
        [secondButton]="transfer.amount === undefined ? '' : ('transactions' | notTranslate)"
        (again)="poller.pollNow()"
        (secondButtonTap)="openTransactions()"
        (closed)="dismiss()"
      />
    } @else {
      <app-code-dialog
        [title]="transfer.title | notTranslate"
        [sums]="sums()"
        [whom]="transfer.whom"
        [facts]="transfer.facts ?? []"
        [phoneNumber]="data().phoneNumberValue.phone_number"
        [length]="transfer.digits"
        [yes]="transfer.yes | notTranslate"
        [sendCode]="reSendOtp"
        [confirm]="confirm"
        [findLostResult]="transfer.find"
        [isResultUnknown]="hasFailed()"
        [sentText]="'OTP Triggered Successfully' | notTranslate"
        (done)="finish($event)"
        [handleNoResponse]="() => waitForResult()"
        (closed)="dismiss()"
      >
        @if (hasFailed()) {
          <p class="hint bad" role="alert">{{ 'not-done-try-again' | notTranslate }}</p>
        }
      </app-code-dialog>
    }
  `,
})
export class OtpVerificationPage {
  private readonly transfers = inject(Transfers);
  private readonly events = inject(WalletEvents);
  private readonly nav = inject(NavController);
  private readonly exit = new PageExit();

  readonly data = input.required<WalletOtpRequest>();
  readonly transfer = computed((): Transfer => {
    const data = this.data();
    return untracked(() => this.transfers.of(data));
  });
  readonly sums = computed(() => this.transfers.sumsOf(this.transfer()));
  /** When the response was lost, until the result is known. */
  readonly lostAt = signal<number | undefined>(undefined);
  /** The page has found out that the action was not carried out. */
  readonly hasFailed = signal(false);

  readonly poller = new Poller<{ id?: number | string }>({
    // "Not found" counts only after `PROCESSING_TIME`. Otherwise the user might pay in another way while the first payment still goes through.
    request: () =>
      this.transfer()
        .find()
        .pipe(map(id => (id !== undefined || Date.now() - this.lostAt()! >= PROCESSING_TIME ? { id } : undefined))),
    onDecision: ({ id }) => {
      if (id !== undefined) return void this.finish(id);
      this.hasFailed.set(true);
      this.lostAt.set(undefined);
    },
  });

  readonly reSendOtp = () => {
    const [, , type, page] = this.transfer().reports;
    this.events.report(type, page);
    return this.transfer().sendCode();
  };
  readonly confirm = (otp: string) => {
    const [type, page] = this.transfer().reports;
    this.events.report(type, page);
    return this.transfer().confirm(otp);
  };

  waitForResult(): void {
    this.lostAt.set(Date.now());
    this.poller.start();
  }
  async finish(id: number | string): Promise<void> {
    this.poller.stop();
    await this.exit.leave(true);
    this.transfer().openNextPage(id);
  }
  dismiss(): void {
    void this.exit.leave();
  }
  async openTransactions(): Promise<void> {
    await this.exit.leave();
    void this.nav.navigateForward(`/${routingURL.TransactionListPage}`);
  }
}
