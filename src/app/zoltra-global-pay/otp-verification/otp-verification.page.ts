import { Component, computed, inject, input, signal, untracked } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { AskAgain } from '@app/core/ask-again';
import { WayOut } from '@app/core/way-out';
import { PipeModule } from '@app/pipe.module';
import { routingURL } from '@app/services/routing-navigation.modal';
import { CodeDialogComponent } from '@app/ui/code-dialog.component';
import { UnknownComponent } from '@app/ui/unknown.component';
import { WalletReport } from '../wallet-report';
import { type Transfer, Transfers, type WalletOtpRequest } from './transfers';

/** For so many milliseconds after its answer got lost the platform may still be at it. */
const AT_WORK = 30_000;

/**
 * The one page on which a code confirms something of the wallet. When the answer gets lost it goes on looking until it knows
 * what became of it, and only then lets the user try again.
 */
@Component({
  selector: 'app-otp-verification',
  imports: [CodeDialogComponent, PipeModule, UnknownComponent],
  template: `
    @let transfer = this.transfer();
    @if (lostAt(); as since) {
      <app-unknown
        [title]="transfer.unknown"
        [sums]="sums()"
        [whom]="transfer.whom"
        [since]="since"
        [where]="transfer.amount === undefined ? '' : ('here-and-transactions' | notTranslate)"
        [isAsking]="looking.isAsking()"
        [other]="transfer.amount === undefined ? '' : ('transactions' | notTranslate)"
        (again)="looking.now()"
        (elsewhere)="openTransactions()"
        (closed)="dismiss()"
      />
    } @else {
      <app-code-dialog
        [title]="transfer.title | notTranslate"
        [sums]="sums()"
        [whom]="transfer.whom"
        [facts]="transfer.facts ?? []"
        [to]="data().phoneNumberValue.phone_number"
        [length]="transfer.digits"
        [yes]="transfer.yes | notTranslate"
        [send]="reSendOtp"
        [confirm]="confirm"
        [find]="transfer.find"
        [unsure]="wasLost()"
        [sentText]="'OTP Triggered Successfully' | notTranslate"
        (done)="finish($event)"
        [lost]="() => lose()"
        (closed)="dismiss()"
      >
        @if (wasLost()) {
          <p class="hint bad" role="alert">{{ 'not-done-try-again' | notTranslate }}</p>
        }
      </app-code-dialog>
    }
  `,
})
export class OtpVerificationPage {
  private readonly transfers = inject(Transfers);
  private readonly report = inject(WalletReport);
  private readonly nav = inject(NavController);
  private readonly way = new WayOut();

  readonly data = input.required<WalletOtpRequest>();
  readonly transfer = computed((): Transfer => {
    const data = this.data();
    return untracked(() => this.transfers.of(data));
  });
  readonly sums = computed(() => this.transfers.sumsOf(this.transfer()));
  /** When the answer got lost, as long as nobody knows more. */
  readonly lostAt = signal<number | undefined>(undefined);
  /** It is known now that it wasn't done. */
  readonly wasLost = signal(false);

  readonly looking = new AskAgain<{ id?: number | string }>({
    // Whoever reads too early that it was not done pays in another way, and then both arrive.
    ask: () =>
      this.transfer()
        .find()
        .pipe(map(id => (id !== undefined || Date.now() - this.lostAt()! >= AT_WORK ? { id } : undefined))),
    decided: ({ id }) => {
      if (id !== undefined) return void this.finish(id);
      this.wasLost.set(true);
      this.lostAt.set(undefined);
    },
  });

  readonly reSendOtp = () => {
    const [, , type, page] = this.transfer().reports;
    this.report.tell(type, page);
    return this.transfer().send();
  };
  readonly confirm = (otp: string) => {
    const [type, page] = this.transfer().reports;
    this.report.tell(type, page);
    return this.transfer().confirm(otp);
  };

  lose(): void {
    this.lostAt.set(Date.now());
    this.looking.start();
  }
  async finish(id: number | string): Promise<void> {
    this.looking.stop();
    await this.way.out(true);
    this.transfer().next(id);
  }
  dismiss(): void {
    void this.way.out();
  }
  async openTransactions(): Promise<void> {
    await this.way.out();
    void this.nav.navigateForward(`/${routingURL.TransactionListPage}`);
  }
}
