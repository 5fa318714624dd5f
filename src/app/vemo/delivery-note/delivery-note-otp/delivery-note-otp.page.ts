import { Component, inject } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { DeliveryNoteRecord } from '@app/records/orders';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { CodeDialogComponent } from '@app/ui/code-dialog.component';
import { quantityText } from '@app/zoltra-oms/order-terms';
import { deliveryOtpRequest } from '../delivery-requests';

/** Confirms a delivery with a one-time code. Closes with true, or with false if the user postpones it. */
@Component({
  selector: 'app-delivery-note-otp',
  imports: [CodeDialogComponent, PipeModule],
  template: `
    <app-code-dialog
      look="dialog"
      [title]="'confirm-delivery' | notTranslate"
      [whom]="whom"
      [facts]="goods"
      [yes]="'confirm-delivery' | notTranslate"
      waitsForCode
      [sendCode]="reSendOtp"
      [sentText]="'Otp sent successfully' | notTranslate"
      [confirm]="submitOtp"
      (done)="finish()"
      (closed)="handleToCancel()"
    />
  `,
})
export class DeliveryNoteOtpPage {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly dialog = new Dialog<DeliveryNoteRecord>();
  private readonly note = this.dialog.data;

  readonly goods = (this.note.Order?.products ?? []).map(line => ({ label: line.itemName, value: quantityText(line) || '–' }));

  get whom(): string | undefined {
    const name = this.note.Order?.vendorOrganizationName;
    return name && translate('You buy from {name}', { name });
  }

  readonly reSendOtp = () => this.web.otpTrigger(deliveryOtpRequest(this.note));
  /** Confirms the delivery; `createDeliveryNote` creates nothing. */
  readonly submitOtp = (otp: string) => {
    const { otpChannel, deliveredTo } = deliveryOtpRequest(this.note);
    return this.web.createDeliveryNote({ id: this.note.id, otp, otpChannel, actionType: 'Delivery', deliveredTo });
  };

  finish(): void {
    this.dialog.close(true);
    void this.util.presentToast(translate('OTP Submitted successfully'));
  }
  handleToCancel(): void {
    this.dialog.close(false);
  }
}
