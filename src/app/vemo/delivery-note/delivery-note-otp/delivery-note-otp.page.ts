import { Component, inject, type OnDestroy, type OnInit } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { countDown } from '@app/core/countdown';
import { Patience } from '@app/core/patience';
import { failureMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { DeliveryNoteRecord } from '@app/records/orders';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { deliveryCode } from '../delivery-code';

const WAIT = 30_000;

/** Confirms a delivery with the code that its customer got. Closes with true, or with false when it was put off. */
@Component({
  selector: 'app-delivery-note-otp',
  standalone: false,
  templateUrl: './delivery-note-otp.page.html',
  styles: 'app-code-field { margin-top: 12px; color: var(--zg-ink); }',
})
export class DeliveryNoteOtpPage implements OnInit, OnDestroy {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly dialog = inject<MatDialogRef<DeliveryNoteOtpPage, boolean>>(MatDialogRef);
  private readonly note = inject<DeliveryNoteRecord>(MAT_DIALOG_DATA);

  readonly customerEmail = this.note.Order.customerDetails.customerEmail;
  readonly waiting = new Patience();
  otp = '';
  wrong = '';
  isSubmitting = false;
  /** How long until a new code may be asked for. */
  timeLeft = '';
  private endCountdown?: () => void;

  ngOnInit(): void {
    this.showTimer();
  }
  ngOnDestroy(): void {
    this.endCountdown?.();
    this.waiting.leave();
  }

  onOtpChange(otp: string): void {
    this.otp = otp;
    this.wrong = '';
  }

  showTimer(): void {
    this.endCountdown?.();
    this.endCountdown = countDown(Date.now() + WAIT, left => (this.timeLeft = left));
  }
  reSendOtp(): void {
    this.showTimer();
    this.web.otpTrigger(deliveryCode(this.note)).subscribe({
      next: () => void this.util.presentToast(translate('Otp sent successfully')),
      error: (failure: unknown) => void this.util.presentToast(failureMessage(failure)),
    });
  }

  async submitOtp(): Promise<void> {
    if (this.otp.length !== 4 || this.isSubmitting) return;
    this.isSubmitting = true;
    this.wrong = '';
    const { id } = this.note;
    const { otpChannel, deliveredTo } = deliveryCode(this.note);
    const confirmation = { id, otp: this.otp, otpChannel, actionType: 'Delivery', deliveredTo } as const;
    try {
      if ((await this.waiting.answer(this.web.createDeliveryNote(confirmation))) === undefined) return;
      this.dialog.close(true);
      void this.util.presentToast(translate('OTP Submitted successfully'));
    } catch (failure) {
      this.isSubmitting = false;
      this.wrong = failureMessage(failure);
      void this.util.presentToast(this.wrong);
    }
  }

  handleToCancel(): void {
    this.dialog.close(false);
  }
}
