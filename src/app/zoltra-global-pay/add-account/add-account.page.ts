import { Component, ElementRef, inject, signal } from '@angular/core';
import { type AbstractControl, FormBuilder, Validators } from '@angular/forms';
import { latinDigits } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { UtilService } from '@app/services/util.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { validateForm } from '@app/ui/first-error';
import { WalletEvents } from '../wallet-events';
import { BaseModule } from '@app/ui/base.module';
import { ChoicesComponent } from '@app/ui/choices.component';
import { FieldComponent } from '@app/ui/field.component';
import { FORM_DIRECTIVES } from '@app/ui/forms';
import { OutcomeComponent } from '@app/ui/outcome.component';

/** Compares both fields as strings, so that "012" and "12" differ. */
const sameNumber = (form: AbstractControl) => {
  const { account_number, re_enter_account_number } = form.value as Record<string, string>;
  return account_number === re_enter_account_number ? null : { differs: true };
};

/**
 * Adds an Indian bank account for withdrawals. The bank first confirms who owns it. The lists of bank accounts open
 * `InternationalAddBankAccountPage` instead.
 */
@Component({
  selector: 'app-add-account',
  imports: [BaseModule, ChoicesComponent, FieldComponent, FORM_DIRECTIVES, OutcomeComponent],
  templateUrl: './add-account.page.html',
  styles: `
    .tinted {
      --zg-page: #a5ec8b;
    }
    .code {
      text-transform: uppercase;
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
  private readonly events = inject(WalletEvents);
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
  readonly exit = new PageExit({ fallbackKey: 'WithdrawnPage', isUnsaved: () => this.form.dirty });
  readonly submitted = signal(false);
  canDeactivate = (): Promise<boolean> => this.exit.canLeave();

  /**
   * Removes each typed character that a name can't contain. Pasted text with such a character is removed completely. Phone keyboards
   * repeat a word that is changed before it is complete, so this waits for its end.
   */
  countChange(event: Event): void {
    const { data, isComposing } = event as InputEvent;
    if (isComposing || !data || !/[^a-zA-Z.@ ]/.test(data)) return;
    const input = event.target as HTMLInputElement;
    const kept = event.type === 'compositionend' ? data.replace(/[^a-zA-Z.@ ]/g, '') : '';
    input.value = input.value.replace(data, () => kept);
    this.form.controls.account_holder_name.setValue(input.value);
  }
  get mismatchError(): string {
    const { re_enter_account_number: again } = this.form.controls;
    return this.form.hasError('differs') && (this.submitted() || (again.touched && again.value)) ? translate('numbers-differ') : '';
  }

  async addAccountSubmit(): Promise<void> {
    this.submitted.set(true);
    if (this.adding.isBusy()) return;
    if (this.form.hasError('differs')) return void validateForm(this.form, this.host);
    this.events.report(TraderEventType.Payments_verify_bank, 'Payments Bank account addition Page');
    if (!validateForm(this.form, this.host)) return void this.util.presentToast(translate('Kindly fill all mandatory fields'));
    const value = this.form.getRawValue();
    const { bank_name, account_holder_name, account_type } = value;
    const ifsc_code = value.ifsc_code.toUpperCase();
    const account_number = latinDigits(value.account_number);
    const { waiting } = this.adding;
    await this.adding.send(async () => {
      const check = { bankAccount: account_number, ifsc: ifsc_code, name: account_holder_name };
      if (!(await waiting.send(this.pay.verifyBankDetail(check)))) return;
      const account = {
        accountNumber: account_number,
        bankCode: ifsc_code,
        bankName: bank_name,
        accountHolderName: account_holder_name,
        ownerType: 'SELF',
        bankAccountType: account_type,
      } as const;
      if (!(await waiting.send(this.pay.addBankDetail(account)))) return;
      await this.overlays.dialog('AccountAddSucessfullyDialogPage');
      // The account has been added, however the user closed the dialog.
      await this.exit.done(true);
    });
  }
  dismiss(): void {
    void this.exit.leave();
  }
}
