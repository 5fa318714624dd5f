import { Component, inject } from '@angular/core';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { PaymentMode } from '@app/records/lists';
import { OrdersService } from '@app/services/orders.service';
import { PickerComponent } from '@app/ui/picker.component';
import { AttributePicker } from '../attribute-picker';

/** A picker for the payment modes that a business accepts: `overlays.modal<PaymentMode[]>('PaymentModePopupPage')`. */
@Component({
  selector: 'app-payment-mode-popup',
  imports: [PickerComponent, PipeModule],
  template: `<app-picker
    isMultiple
    [title]="'payment-modes' | notTranslate"
    [list]="paymentModes"
    [name]="name"
    [searchable]="false"
    [chosen]="selected_Payment"
    [buttonText]="'apply' | notTranslate"
    [isButtonDisabled]="ap_btn"
    (choose)="selectPaymentMode($event)"
    (apply)="selectedPayment()"
    (closed)="dismiss()"
  />`,
})
export class PaymentModePopupPage extends AttributePicker<PaymentMode> {
  private readonly orders = inject(OrdersService);

  readonly paymentModes = new WholeList<PaymentMode>(() => this.orders.getPaymentModes());
  readonly name = (mode: PaymentMode): string => translate(mode.payment_mode_name);

  get selected_Payment(): readonly PaymentMode[] {
    return this.chosen();
  }

  selectPaymentMode(mode: PaymentMode): void {
    this.toggle(mode);
  }
  selectedPayment(): void {
    this.apply();
  }
}
