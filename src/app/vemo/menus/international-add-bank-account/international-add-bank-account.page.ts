import { Component, computed, ElementRef, inject, Injector, input, runInInjectionContext, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type FormArray, FormGroup } from '@angular/forms';
import { defer, forkJoin, map, of } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Sending } from '@app/core/sending';
import { serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { Uploads } from '@app/core/uploads';
import { PageExit } from '@app/core/page-exit';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { FormField } from '@app/records/services';
import type { ConfiguredAccount } from '@app/records/wallet';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { LoansService } from '@app/services/loans.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { BaseModule } from '@app/ui/base.module';
import { DocumentsComponent } from '@app/ui/documents.component';
import { FieldComponent } from '@app/ui/field.component';
import { validateForm } from '@app/ui/first-error';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SelectComponent } from '@app/ui/select.component';
import { bodyOf, formOf, isChoice, hasLineItems, labelOf, newLine, type Option, optionsOf } from './configured-fields';
import { FORM_DIRECTIVES } from '@app/ui/forms';

const PAGE = 'International Add Bank Account Page';

/** The form for a bank account of the business in any country; the platform defines its fields. Closes with true once it is saved. */
@Component({
  selector: 'app-international-add-bank-account',
  imports: [BaseModule, DocumentsComponent, FieldComponent, OutcomeComponent, SelectComponent, FORM_DIRECTIVES],
  templateUrl: './international-add-bank-account.page.html',
  styles: `
    .pair {
      display: flex;
      align-items: flex-start;
      gap: 8px;
      app-field {
        flex: 1;
        min-width: 0;
      }
      .ib {
        margin-top: 30px;
      }
    }
  `,
})
export class InternationalAddBankAccountPage {
  private readonly injector = inject(Injector);
  private readonly pay = inject(ZoltraPayService);
  private readonly loans = inject(LoansService);
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** The account to edit; without it a new one is added. */
  readonly updateId = input<ConfiguredAccount>();
  readonly fromPage = input<string>();

  /** Loads the field definitions, and the stored account if one is edited. */
  readonly submitForm = () => {
    const id = this.updateId()?._id;
    return forkJoin([this.pay.getfieldConfiguration('bank-account-add'), id ? this.pay.getBankDetail(id) : of(undefined)]).pipe(
      map(([[definition], account]) => this.build(definition?.field_config ?? [], account)),
    );
  };
  readonly fields = new LoadedRecord(this.submitForm, { once: true });
  readonly addBankAccountForm = signal(new FormGroup({}));
  /** The options of each select field, by the field's name. */
  readonly codeDescription = signal<Record<string, WholeList<Option>>>({});
  readonly nameOf = (option: Option) => option.name;
  private readonly uploadSetting = new LoadedRecord(() => this.loans.getTradeFinanceSystemConfig<boolean>('doc-upload'));
  readonly canAddDocuments = computed(() => !!this.uploadSetting.value()?.configValue[0]?.fieldValue[0]);
  readonly attachment = new Uploads(form => this.web.fileUpload(form));
  readonly saving = new Sending({
    messageFor: failure => {
      const { message } = (failure as { error?: { message?: string } }).error ?? {};
      return message === 'Not Found' ? translate('Account Not Found') : serverMessage(failure);
    },
  });
  readonly exit = new PageExit({ isUnsaved: () => this.addBankAccountForm().dirty || this.hasChangedDocuments });
  private hasChangedDocuments = false;
  readonly hasLineItems = hasLineItems;
  readonly labelOf = labelOf;
  readonly isChoice = isChoice;

  constructor() {
    this.attachment.changed.pipe(takeUntilDestroyed()).subscribe(() => (this.hasChangedDocuments = true));
  }
  private build(fields: FormField[], account?: ConfiguredAccount): FormField[] {
    this.addBankAccountForm.set(formOf(fields, account));
    for (const field of fields) if (isChoice(field)) this.getDataSourceApi(field);
    this.attachment.restore(
      (account?.documents ?? []).map(({ mediaId: file }) => ({ name: file.file_name, media_id: file._id, mediaURL: file.media_url })),
    );
    return fields;
  }
  getDataSourceApi(field: FormField): void {
    const { api, options } = field.ui;
    // `getFieldOptions` throws for a source outside our services; `defer` turns that into a failed request.
    const optionsRequest = defer(() => (api ? this.pay.getFieldOptions<unknown>(api) : of(options)));
    const load = () => optionsRequest.pipe(map(answer => optionsOf(field, answer)));
    const list = runInInjectionContext(this.injector, () => new WholeList<Option>(load));
    this.codeDescription.update(lists => ({ ...lists, [field.field]: list }));
  }

  // Pairs of a name and a value, as many as the user wants

  linesOf(field: FormField): FormArray<ReturnType<typeof newLine>> {
    return this.addBankAccountForm().get(field.field) as FormArray<ReturnType<typeof newLine>>;
  }
  addLineItem(field: FormField): void {
    this.linesOf(field).push(newLine());
  }
  delItems(field: FormField, i: number): void {
    this.linesOf(field).removeAt(i);
    this.addBankAccountForm().markAsDirty();
  }

  docUpload(): void {
    this.report(TraderEventType.Add_proof, 'document_upload');
  }

  async addbankAccount(): Promise<void> {
    this.report(TraderEventType.Add_bank_account_CTA, 'Add Bank Account');
    if (this.saving.isBusy()) return;
    if (!validateForm(this.addBankAccountForm(), this.host))
      return void this.util.presentToast(translate('Kindly fill all mandatory fields'));
    await this.saving.send(async () => {
      await this.attachment.settled();
      if (this.attachment.hasFailed) return this.saving.failure.set(translate('some-files-were-not-uploaded'));
      if (!(await this.saving.waiting.send(this.save()))) return;
      void this.util.presentToast(translate(this.updateId() ? 'Bank account update successfully' : 'Bank account added successfully'));
      await this.exit.done(true);
    });
  }
  private save() {
    const organization = storage.record('organization');
    const account = {
      ...bodyOf(this.addBankAccountForm()),
      countryId: organization?.organization_country?._id,
      userId: storage.record('user_cred')?._id,
      orgId: organization?._id,
      documents: this.attachment.sent.map(({ name, mediaURL, media_id }) => ({
        name,
        mediaURL,
        mediaId: media_id,
        visibility: 'Public' as const,
        type: 'documents' as const,
      })),
    };
    const updateId = this.updateId();
    return updateId ? this.pay.updateBankAccount({ ...account, id: updateId._id }) : this.pay.dynamicAddBank(account);
  }

  dismiss(): void {
    void this.exit.leave();
  }
  private report(type: TraderEventType, buttonName: string): void {
    this._aws.triggerTraderEvent(type, { sourcePage: PAGE, buttonName });
  }
}
