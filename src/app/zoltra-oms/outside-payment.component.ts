import { Component, EventEmitter, Input, Output } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { sumText } from '@app/core/money';
import { translate } from '@app/core/words';
import type { PaymentMode } from '@app/records/lists';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { DateFieldComponent } from '@app/ui/date-field.component';
import { DocumentsComponent } from '@app/ui/documents.component';
import { DraftNoteComponent } from '@app/ui/draft-note.component';
import { FieldComponent } from '@app/ui/field.component';
import { SelectComponent } from '@app/ui/select.component';
import type { OutsidePayment } from './outside-payment';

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
    NotTranslatePipe,
    ReactiveFormsModule,
    SelectComponent,
  ],
  styles: `
    .notice {
      padding: 12px 16px;
      background: var(--zg-wash);
    }
  `,
  template: `
    @if (payment.isRestored) {
      <app-draft-note [inert]="payment.isUnderWay" (restart)="payment.startAgain()" />
    }
    @if (payment.before) {
      <p class="notice" role="status">{{ beforeText }}</p>
    }
    <form class="sec" id="outside-payment" [formGroup]="payment.record_payment_form" [inert]="payment.isUnderWay" (ngSubmit)="send.emit()">
      <app-field [label]="'payment-date' | notTranslate">
        <app-date-field formControlName="payment_initiation_date" [max]="payment.maxDate" />
      </app-field>
      <app-field [label]="'amount' | notTranslate" [errors]="amountErrors">
        <app-amount-field formControlName="amnt_transfered" [currency]="currency" />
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
        (opened)="payment.previewFile($event)"
      />
    </form>
  `,
})
export class OutsidePaymentComponent {
  @Input({ required: true }) payment!: Pick<
    OutsidePayment<unknown, { id: number; amount?: number }, never>,
    | 'before'
    | 'isRestored'
    | 'isUnderWay'
    | 'maxDate'
    | 'paymentModes'
    | 'previewFile'
    | 'record_payment_form'
    | 'startAgain'
    | 'uploadedDocs'
  >;
  @Input() currency?: string;
  @Output() readonly send = new EventEmitter<void>();
  /** A proof is about to be picked. */
  @Output() readonly adding = new EventEmitter<void>();

  readonly amountErrors = { min: translate('at-least-one') };
  readonly nameOf = (mode: PaymentMode) => mode.payment_mode_name;

  get beforeText(): string {
    return translate('payment-has-arrived', { amount: sumText({ amount: this.payment.before?.amount, currency: this.currency }) });
  }
}
