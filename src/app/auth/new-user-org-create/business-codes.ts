import { inject, signal } from '@angular/core';
import type { FormControl, FormRecord } from '@angular/forms';
import type { Patience } from '@app/core/patience';
import { serverMessage } from '@app/core/server-message';
import { uuid } from '@app/core/uuid';
import { translate } from '@app/core/words';
import type { IecRecord, PanCheckRequest } from '@app/records/people';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import type { FieldValue } from './org-form';

/**
 * The two codes of an Indian business that are checked while their user goes on: the importer-exporter code, whose record fills in
 * other fields, and the PAN.
 */
export class BusinessCodes {
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);

  iecData: IecRecord['result'] | null = null;
  readonly validIecData = signal(false);
  readonly validPanData = signal(false);
  readonly iecLoader = signal(false);
  readonly panLoader = signal(false);
  /** No business has the importer-exporter code that stands in its field. */
  readonly isRefused = signal(false);
  private readonly typed = { iec: '', pan: '' };
  private askedIec = '';
  private checkedPan = '';
  private filledByIec: Record<string, string> = {};

  /** `waitFor`: what a form that is sent meanwhile waits for. */
  constructor(
    private readonly form: FormRecord<FormControl<FieldValue>>,
    private readonly waiting: Patience,
    private readonly waitFor: (work: Promise<void>) => Promise<void>,
  ) {}

  private control(field: string): FormControl<FieldValue> | undefined {
    return this.form.controls[field];
  }
  private textOf(field: string): string {
    const value = this.control(field)?.value;
    return typeof value === 'string' ? value : '';
  }

  /** The form is back as it was left, with what was found for its code. */
  restore(iec?: IecRecord['result'] | null): void {
    this.typed.iec = this.textOf('iec-number');
    this.askedIec = iec ? this.typed.iec : '';
    this.iecData = iec ?? null;
    this.validIecData.set(!!iec);
    this.typed.pan = this.textOf('pan');
    void this.validatePAN();
  }
  /** What was found holds as long as its code stands in the field. */
  changed(): void {
    const [iec, pan] = [this.textOf('iec-number'), this.textOf('pan')];
    if (iec !== this.typed.iec) {
      this.typed.iec = iec;
      this.askedIec = '';
      this.iecData = null;
      this.isRefused.set(false);
      this.validIecData.set(false);
    }
    if (pan !== this.typed.pan) {
      this.typed.pan = pan;
      this.panLoader.set(false);
      this.validPanData.set(false);
    }
  }
  leaveField(field: string): void {
    // A code that is on record already needs no look-up.
    if (field === 'iec-number' && this.control(field)?.dirty) void this.getIecDetails(this.textOf(field));
    else if (field === 'pan' && !this.panLoader() && this.textOf(field) !== this.checkedPan) void this.validatePAN();
  }

  async getIecDetails(iecCode: string): Promise<void> {
    if (!iecCode || iecCode === this.askedIec) return;
    this.askedIec = iecCode;
    this.iecLoader.set(true);
    await this.waitFor(this.lookUp(iecCode));
    this.iecLoader.set(false);
  }
  private async lookUp(iecCode: string): Promise<void> {
    try {
      const answer = await this.waiting.answer(this.web.fetchIecDetails(iecCode));
      if (iecCode !== this.askedIec) return;
      if (answer?.result && String(answer['status-code']) === '101') this.takeIec(answer.result);
      else this.refuseIec();
    } catch (failure) {
      if (iecCode !== this.askedIec) return;
      // The user can fill in the rest themselves.
      this.validIecData.set(false);
      void this.util.presentToast(serverMessage(failure));
    }
  }
  private takeIec(record: NonNullable<IecRecord['result']>): void {
    this.validIecData.set(true);
    this.iecData = record;
    this.isRefused.set(false);
    this.filledByIec = { 'business-name': record.name, 'address-line-1': record.address, pan: record.pan };
    for (const [field, value] of Object.entries(this.filledByIec)) {
      this.control(field)?.markAsDirty();
      this.control(field)?.setValue(value);
    }
    if (!this.validPanData()) void this.validatePAN();
  }
  private refuseIec(): void {
    for (const [field, value] of Object.entries(this.filledByIec)) if (this.textOf(field) === value) this.control(field)?.reset('');
    this.filledByIec = {};
    this.validIecData.set(false);
    this.isRefused.set(true);
    this.refuse('iec-number', 'invalid');
  }

  async validatePAN(): Promise<void> {
    const pan = this.textOf('pan');
    if (!pan) return;
    this.panLoader.set(true);
    await this.waitFor(this.checkPan(pan));
    if (pan === this.textOf('pan')) this.panLoader.set(false);
  }
  private async checkPan(pan: string): Promise<void> {
    const check: PanCheckRequest = {
      operation: 'validate',
      collectionRequestName: 'BASIC_PAN_VALIDATION',
      referenceId: uuid(),
      collectionRequestAsset: { name: 'PAN' },
      assetCommandRequest: {
        actionName: 'basic_pan_validate',
        provider: 'karza',
        assetType: 'PAN',
        assetIdentifier: pan,
        status: 'SUBMITTED',
      },
    };
    try {
      const answer = await this.waiting.answer(this.web.verifyPAN(check));
      if (pan !== this.textOf('pan')) return;
      const { status, rejectionDetails } = answer?.data?.data ?? {};
      this.checkedPan = pan;
      this.validPanData.set(status === 'APPROVED' && !Object.keys(rejectionDetails ?? {}).length);
      if (this.validPanData()) return this.control('pan')?.updateValueAndValidity();
      this.refuse('pan', 'invalid');
      void this.util.presentToast(translate('Invalid PAN'));
    } catch (failure) {
      if (pan !== this.textOf('pan')) return;
      this.refuse('pan', 'unverified');
      void this.util.presentToast(serverMessage(failure));
    }
  }

  refuse(field: string, error: string): void {
    this.control(field)?.markAsTouched();
    this.control(field)?.setErrors({ [error]: true });
  }
}
