import { inject, signal } from '@angular/core';
import type { FormControl, FormRecord } from '@angular/forms';
import { fillInFound } from '@app/core/fill-in';
import type { PendingRequest } from '@app/core/pending-request';
import { serverMessage } from '@app/core/server-message';
import { uuid } from '@app/core/uuid';
import { translate } from '@app/core/words';
import type { IecRecord, PanCheckRequest } from '@app/records/people';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import type { FieldValue } from './org-form';

/**
 * The two codes of an Indian business that are checked in the background while the user fills in the form: the
 * importer-exporter code, whose record also fills in other fields, and the PAN.
 */
export class BusinessCodes {
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);

  iecData: IecRecord['result'] | null = null;
  readonly validIecData = signal(false);
  readonly validPanData = signal(false);
  readonly iecLoader = signal(false);
  readonly panLoader = signal(false);
  /** The trade register doesn't know the importer-exporter code in the field. */
  readonly isIecUnknown = signal(false);
  /** The codes as they were at the last change of the form. */
  private readonly typed = { iec: '', pan: '' };
  private requestedIec = '';
  private checkedPan = '';
  /** The values of the fields that the importer-exporter code has filled in. */
  private filledByIec: Record<string, string> = {};

  /** `waitFor` registers a running check, so that a submit waits for it. */
  constructor(
    private readonly form: FormRecord<FormControl<FieldValue>>,
    private readonly waiting: PendingRequest,
    private readonly waitFor: (work: Promise<void>) => Promise<void>,
  ) {}

  private control(field: string): FormControl<FieldValue> | undefined {
    return this.form.controls[field];
  }
  private textOf(field: string): string {
    const value = this.control(field)?.value;
    return typeof value === 'string' ? value : '';
  }

  /** Called after the draft was restored. `iec` is the record that was found for its importer-exporter code. */
  restore(iec?: IecRecord['result'] | null): void {
    this.typed.iec = this.textOf('iec-number');
    this.requestedIec = iec ? this.typed.iec : '';
    this.iecData = iec ?? null;
    this.validIecData.set(!!iec);
    this.typed.pan = this.textOf('pan');
    void this.validatePAN();
  }
  /** Discards the result of a check when its code is changed. */
  changed(): void {
    const [iec, pan] = [this.textOf('iec-number'), this.textOf('pan')];
    if (iec !== this.typed.iec) {
      this.typed.iec = iec;
      this.requestedIec = '';
      this.iecData = null;
      this.isIecUnknown.set(false);
      this.validIecData.set(false);
    }
    if (pan !== this.typed.pan) {
      this.typed.pan = pan;
      this.panLoader.set(false);
      this.validPanData.set(false);
    }
  }
  checkField(field: string): void {
    // A code that the user hasn't changed comes from the stored business and needs no lookup.
    if (field === 'iec-number' && this.control(field)?.dirty) void this.getIecDetails(this.textOf(field));
    else if (field === 'pan' && !this.panLoader() && this.textOf(field) !== this.checkedPan) void this.validatePAN();
  }

  async getIecDetails(iecCode: string): Promise<void> {
    if (!iecCode || iecCode === this.requestedIec) return;
    this.requestedIec = iecCode;
    this.iecLoader.set(true);
    await this.waitFor(this.lookUp(iecCode));
    this.iecLoader.set(false);
  }
  private async lookUp(iecCode: string): Promise<void> {
    const before = this.form.value;
    try {
      const answer = await this.waiting.send(this.web.fetchIecDetails(iecCode));
      if (iecCode !== this.requestedIec) return;
      if (answer?.result && String(answer['status-code']) === '101') this.applyIec(answer.result, before);
      else this.rejectIec();
    } catch (failure) {
      if (iecCode !== this.requestedIec) return;
      // The user can fill in the rest themselves.
      this.validIecData.set(false);
      void this.util.presentToast(serverMessage(failure));
    }
  }
  private applyIec(record: NonNullable<IecRecord['result']>, before: typeof this.form.value): void {
    this.validIecData.set(true);
    this.iecData = record;
    this.isIecUnknown.set(false);
    this.filledByIec = { 'business-name': record.name, 'address-line-1': record.address, pan: record.pan };
    for (const field of Object.keys(this.filledByIec)) this.control(field)?.markAsDirty();
    fillInFound(this.form, this.filledByIec, before);
    if (!this.validPanData()) void this.validatePAN();
  }
  private rejectIec(): void {
    // Empties the fields that an earlier code has filled in, unless the user has changed them.
    for (const [field, value] of Object.entries(this.filledByIec)) {
      if (this.textOf(field) === value) this.control(field)?.reset('');
    }
    this.filledByIec = {};
    this.validIecData.set(false);
    this.isIecUnknown.set(true);
    this.showError('iec-number', 'invalid');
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
      const answer = await this.waiting.send(this.web.verifyPAN(check));
      if (pan !== this.textOf('pan')) return;
      const { status, rejectionDetails } = answer?.data?.data ?? {};
      this.checkedPan = pan;
      this.validPanData.set(status === 'APPROVED' && !Object.keys(rejectionDetails ?? {}).length);
      if (this.validPanData()) return this.control('pan')?.updateValueAndValidity();
      this.showError('pan', 'invalid');
      void this.util.presentToast(translate('Invalid PAN'));
    } catch (failure) {
      if (pan !== this.textOf('pan')) return;
      this.showError('pan', 'unverified');
      void this.util.presentToast(serverMessage(failure));
    }
  }

  showError(field: string, error: string): void {
    this.control(field)?.markAsTouched();
    this.control(field)?.setErrors({ [error]: true });
  }
}
