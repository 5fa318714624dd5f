import { Component, ElementRef, inject, signal } from '@angular/core';
import { type AbstractControl, FormBuilder, Validators } from '@angular/forms';
import { latinDigits } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { WayOut } from '@app/core/way-out';
import { translate } from '@app/core/words';
import { BAR } from '@app/device/status-bar';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { UtilService } from '@app/services/util.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { isRight } from '@app/ui/first-error';
import { WalletReport } from '../wallet-report';
import { BaseModule } from '@app/ui/base.module';
import { ChoicesComponent } from '@app/ui/choices.component';
import { FieldComponent } from '@app/ui/field.component';
import { FORMS } from '@app/ui/forms';
import { OutcomeComponent } from '@app/ui/outcome.component';

/** Both fields must hold the same number, letter by letter. */
const sameNumber = (form: AbstractControl) => {
  const { account_number, re_enter_account_number } = form.value as Record<string, string>;
  return account_number === re_enter_account_number ? null : { differs: true };
};

/** An Indian bank account to which money can be withdrawn. The bank says whose it is before it is added. */
@Component({
  selector: 'app-add-account',
  imports: [BaseModule, ChoicesComponent, FieldComponent, FORMS, OutcomeComponent],
  templateUrl: './add-account.page.html',
  styles: `
    .tinted {
      --zg-page: #a5ec8b;
    }
    .unseen {
      -webkit-text-security: disc;
    }
  `,
})
export class AddAccountPage {
  private readonly pay = inject(ZoltraPayService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly report = inject(WalletReport);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly form = inject(FormBuilder).nonNullable.group(
    {
      account_number: ['', Validators.required],
      re_enter_account_number: ['', Validators.required],
      ifsc_code: ['', Validators.required],
      bank_name: ['', Validators.required],
      account_holder_name: ['', Validators.required],
      account_type: ['Savings Account', Validators.required],
    },
    { validators: sameNumber },
  );
  readonly accountTypes = ['Savings Account', 'Current Account'].map(name => ({ _id: name, category_name: name }));
  readonly adding = new Sending();
  readonly way = new WayOut({ home: 'WithdrawnPage', isUnsaved: () => this.form.dirty });
  readonly submitted = signal(false);
  canDeactivate = (): Promise<boolean> => this.way.mayLeave();
  ionViewWillEnter(): void {
    this.util.getStatusBar(BAR.wallet);
  }

  /** What no name holds goes at once, as a whole if it was pasted. */
  countChange(event: Event): void {
    const { data } = event as InputEvent;
    const input = event.target as HTMLInputElement;
    if (!data || /^[a-zA-Z.@ ]*$/.test(data)) return;
    input.value = input.value.replace(data, () => '');
    this.form.controls.account_holder_name.setValue(input.value);
  }
  /** Bank codes have capital letters only, and phones begin with a small one. */
  capitals(input: HTMLInputElement): void {
    const at = input.selectionStart;
    this.form.controls.ifsc_code.setValue(input.value.toUpperCase());
    input.setSelectionRange(at, at);
  }
  get differs(): string {
    const { re_enter_account_number: again } = this.form.controls;
    return this.form.hasError('differs') && (this.submitted() || (again.touched && again.value)) ? translate('numbers-differ') : '';
  }

  async addAccountSubmit(): Promise<void> {
    this.submitted.set(true);
    if (this.adding.isBusy()) return;
    if (this.form.hasError('differs')) return void isRight(this.form, this.host);
    this.report.tell(TraderEventType.Payments_verify_bank, 'Payments Bank account addition Page');
    if (!isRight(this.form, this.host)) return void this.util.presentToast(translate('Kindly fill all mandatory fields'));
    const value = this.form.getRawValue();
    const { ifsc_code, bank_name, account_holder_name, account_type } = value;
    const account_number = latinDigits(value.account_number);
    const { waiting } = this.adding;
    await this.adding.send(async () => {
      const check = { bankAccount: account_number, ifsc: ifsc_code, name: account_holder_name };
      if (!(await waiting.answer(this.pay.verifyBankDetail(check)))) return;
      const account = {
        accountNumber: account_number,
        bankCode: ifsc_code,
        bankName: bank_name,
        accountHolderName: account_holder_name,
        ownerType: 'SELF',
        bankAccountType: account_type,
      } as const;
      if (!(await waiting.answer(this.pay.addBankDetail(account)))) return;
      await this.overlays.dialog('AccountAddSucessfullyDialogPage');
      // However the notice was closed: the account is there.
      await this.way.done(true);
    });
  }
  dismiss(): void {
    void this.way.out();
  }
}
