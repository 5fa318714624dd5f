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
import { FORMS } from '@app/ui/forms';
import { SelectComponent } from '@app/ui/select.component';
import type { OutsidePayment } from './outside-payment';

type Shown =
  | 'before'
  | 'isRestored'
  | 'isUnderWay'
  | 'maxDate'
  | 'paymentModes'
  | 'previewFile'
  | 'record_payment_form'
  | 'startAgain'
  | 'uploadedDocs';

/**
 * The fields of `OutsidePayment`. What stands in it comes below the amount. The button that sends them stands at the foot of the
 * page: `type="submit" form="outside-payment"`.
 */
@Component({
  selector: 'app-outside-payment',
  imports: [
    AmountFieldComponent,
    DateFieldComponent,
    DocumentsComponent,
    DraftNoteComponent,
    FieldComponent,
    FORMS,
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
      <app-draft-note [inert]="payment.isUnderWay()" (restart)="payment.startAgain()" />
    }
    @if (payment.before()) {
      <p class="notice" role="status">{{ beforeText }}</p>
    }
    <form
      class="sec"
      id="outside-payment"
      [formGroup]="payment.record_payment_form"
      [inert]="payment.isUnderWay()"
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
        accept=""
        (adding)="adding.emit()"
        [opened]="upload => payment.previewFile(upload)"
      />
    </form>
  `,
})
export class OutsidePaymentComponent {
  readonly payment = input.required<Pick<OutsidePayment<unknown, { id: number; amount?: number }, never>, Shown>>();
  readonly currency = input<string>();
  readonly send = output<void>();
  /** A proof is about to be picked. */
  readonly adding = output<void>();

  readonly amountErrors = { min: translate('at-least-one') };
  readonly nameOf = (mode: PaymentMode) => mode.payment_mode_name;

  get beforeText(): string {
    return translate('payment-has-arrived', { amount: sumText({ amount: this.payment().before()?.amount, currency: this.currency() }) });
  }
}
