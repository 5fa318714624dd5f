import { Component, input, output } from '@angular/core';
import { sumText } from '@app/core/money';
import { translate } from '@app/core/words';
import type { PaymentMode } from '@app/records/lists';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { DateFieldComponent } from '@app/ui/date-field.component';
import { DocumentsComponent } from '@app/ui/documents.component';
import { DraftNoteComponent } from '@app/ui/draft-note.component';
import { FieldComponent } from '@app/ui/field.component';
import { FORM_DIRECTIVES } from '@app/ui/forms';
import { SelectComponent } from '@app/ui/select.component';
import type { RecordedPaymentForm } from './recorded-payment-form';

type Shown =
  | 'earlierPayment'
  | 'isRestored'
  | 'isSending'
  | 'maxDate'
  | 'paymentModes'
  | 'previewFile'
  | 'record_payment_form'
  | 'startAgain'
  | 'uploadedDocs';

/**
 * The form fields of `RecordedPaymentForm`. Projected content appears below the amount. The submit button belongs at the foot of
 * the page, with `type="submit" form="recorded-payment-form"`.
 */
@Component({
  selector: 'app-recorded-payment-form',
  imports: [
    AmountFieldComponent,
    DateFieldComponent,
    DocumentsComponent,
    DraftNoteComponent,
    FieldComponent,
    FORM_DIRECTIVES,
    NotTranslatePipe,
    SelectComponent,
  ],
  styles: `
    .notice {
      padding: 12px 16px;
      background: var(--zg-wash);
    }
  `,
  template: `
    @let payment = this.payment();
    @if (payment.isRestored()) {
      <app-draft-note [inert]="payment.isSending()" (restart)="payment.startAgain()" />
    }
    @if (payment.earlierPayment()) {
      <p class="notice" role="status">{{ beforeText }}</p>
    }
    <form
      class="sec"
      id="recorded-payment-form"
      [formGroup]="payment.record_payment_form"
      [inert]="payment.isSending()"
      (ngSubmit)="send.emit()"
    >
      <app-field [label]="'payment-date' | notTranslate">
        <app-date-field formControlName="payment_initiation_date" [max]="payment.maxDate" />
      </app-field>
      <app-field [label]="'amount' | notTranslate" [errors]="amountErrors">
        <app-amount-field formControlName="amnt_transfered" [currency]="currency()" />
      </app-field>
      <ng-content />
      <app-field [label]="'how-it-was-paid' | notTranslate">
        <app-select formControlName="mode_of_payment" [list]="payment.paymentModes" [name]="nameOf" />
      </app-field>
      <app-field [label]="'reference-number' | notTranslate" optional>
        <input type="text" formControlName="ref_number" autocomplete="off" />
      </app-field>
      <app-documents
        [uploads]="payment.uploadedDocs"
        [label]="'proofs' | notTranslate"
        optional
        (adding)="adding.emit()"
        [open]="upload => payment.previewFile(upload)"
      />
    </form>
  `,
})
export class RecordedPaymentFormComponent {
  readonly payment = input.required<Pick<RecordedPaymentForm<unknown, { id: number; amount?: number }, never>, Shown>>();
  readonly currency = input<string>();
  readonly send = output<void>();
  /** Emits before the user picks a proof. */
  readonly adding = output<void>();

  readonly amountErrors = { min: translate('at-least-one') };
  readonly nameOf = (mode: PaymentMode) => mode.payment_mode_name;

  get beforeText(): string {
    return translate('payment-has-arrived', {
      amount: sumText({ amount: this.payment().earlierPayment()?.amount, currency: this.currency() }),
    });
  }
}
