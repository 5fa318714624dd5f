import { Component, ElementRef, inject, Injector, Input, type OnDestroy, type OnInit, runInInjectionContext } from '@angular/core';
import { type AbstractControl, type FormArray, FormGroup } from '@angular/forms';
import { ReactiveFormsModule } from '@angular/forms';
import { defer, forkJoin, map, of, Subscription, tap } from 'rxjs';
import { OpenRecord } from '@app/core/colleagues';
import { addIcons } from '@app/core/icons';
import { PagePatience } from '@app/core/patience';
import { serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { type Uploaded, Uploads } from '@app/core/uploads';
import { WayOut } from '@app/core/way-out';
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
import { isRight } from '@app/ui/first-error';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SelectComponent } from '@app/ui/select.component';
import addOutline from '@icons/add-outline.svg';
import closeOutline from '@icons/close-outline.svg';
import { bodyOf, formOf, isChoice, isLines, labelOf, newLine, type Option, optionsOf } from './configured-fields';

const PAGE = 'International Add Bank Account Page';

/** A bank account of the business, in whatever country: the platform names the fields. Closes once it is saved, with whether others can be paid there. */
@Component({
  selector: 'app-international-add-bank-account',
  imports: [BaseModule, DocumentsComponent, FieldComponent, OutcomeComponent, SelectComponent, ReactiveFormsModule],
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
export class InternationalAddBankAccountPage implements OnInit, OnDestroy {
  private readonly injector = inject(Injector);
  private readonly pay = inject(ZoltraPayService);
  private readonly loans = inject(LoansService);
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly watch = new Subscription();

  /** The account to change; without one a new one is added. */
  @Input() updateId?: ConfiguredAccount;
  @Input() fromPage?: string;

  fields?: FormField[];
  addBankAccountForm = new FormGroup({});
  /** What each field offers, under its name. */
  codeDescription: Record<string, WholeList<Option>> = {};
  readonly nameOf = (option: Option) => option.name;
  takesDocuments = false;
  error: unknown;
  failure = '';
  dis_bank_btn = false;
  readonly attachment = new Uploads(form => this.web.fileUpload(form));
  readonly waiting = new PagePatience();
  readonly way = new WayOut({ isUnsaved: () => this.addBankAccountForm.dirty || this.hasOtherFiles });
  /** A document was added or removed. */
  private hasOtherFiles = false;
  /** Of the account as it was read last. */
  private revision?: number;
  private readonly opened = new OpenRecord<object, ConfiguredAccount>({
    typed: () => valuesOf(this.addBankAccountForm, this.attachment.sent),
    valuesOf: account => valuesOf(formOf(this.fields ?? [], account), documentsOf(account)),
    take: (news, account) => this.take(news, account),
  });
  readonly isLines = isLines;
  readonly labelOf = labelOf;
  readonly isChoice = isChoice;

  constructor() {
    addIcons({ addOutline, closeOutline });
  }
  ngOnInit(): void {
    this.submitForm();
    this.watch.add(this.attachment.changed.subscribe(() => (this.hasOtherFiles = true)));
    this.watch.add(
      this.loans.getTradeFinanceSystemConfig<boolean>('doc-upload').subscribe({
        next: ({ configValue }) => (this.takesDocuments = !!configValue[0]?.fieldValue[0]),
        error: () => undefined,
      }),
    );
  }
  ngOnDestroy(): void {
    this.watch.unsubscribe();
  }

  /** Asks for the fields, and for what is stored if an account is changed. */
  submitForm(): void {
    this.error = undefined;
    const id = this.updateId?._id;
    const stored = id ? this.pay.getBankDetail(id) : of(undefined);
    this.watch.add(
      forkJoin([this.pay.getfieldConfiguration('bank-account-add'), stored]).subscribe({
        next: ([[definition], account]) => this.build(definition?.field_config ?? [], account),
        error: (failure: unknown) => (this.error = failure),
      }),
    );
  }
  private build(fields: FormField[], account?: ConfiguredAccount): void {
    this.addBankAccountForm = formOf(fields, account);
    for (const field of fields) if (isChoice(field)) this.getDataSourceApi(field);
    this.attachment.restore(documentsOf(account));
    this.fields = fields;
    this.opened.before = valuesOf(this.addBankAccountForm, this.attachment.sent);
  }
  private take(news: object, account: ConfiguredAccount): void {
    const stored = formOf(this.fields ?? [], account);
    const form: FormGroup<Record<string, AbstractControl>> = this.addBankAccountForm;
    for (const [name, control] of Object.entries(stored.controls)) if (name in news) form.setControl(name, control as AbstractControl);
    if ('documents' in news) {
      this.attachment.clear();
      this.attachment.restore(documentsOf(account));
    }
  }
  private isUpToDate(id: string): Promise<boolean> {
    const asked = this.pay.getBankDetail(id).pipe(tap(({ revision }) => (this.revision = revision)));
    return this.opened.isCurrent(this.waiting.answer(asked), why => this.refuse(why), refusal);
  }
  private refuse(why: string): void {
    this.failure = why;
    void this.util.presentToast(why);
  }
  getDataSourceApi(field: FormField): void {
    const { api, options } = field.ui;
    // A source that names no address of ours can't be asked.
    const asked = defer(() => (api ? this.pay.getFieldOptions<unknown>(api) : of(options)));
    const load = () => asked.pipe(map(answer => optionsOf(field, answer)));
    const list = runInInjectionContext(this.injector, () => new WholeList<Option>(load));
    this.codeDescription[field.field] = list;
    list.begin();
  }

  // Pairs of a name and a value, as many as the user wants

  linesOf(field: FormField): FormArray<ReturnType<typeof newLine>> {
    return this.addBankAccountForm.get(field.field) as FormArray<ReturnType<typeof newLine>>;
  }
  addLineItem(field: FormField): void {
    this.linesOf(field).push(newLine());
  }
  delItems(field: FormField, i: number): void {
    this.linesOf(field).removeAt(i);
    this.addBankAccountForm.markAsDirty();
  }

  docUpload(): void {
    this.report(TraderEventType.Add_proof, 'document_upload');
  }

  async addbankAccount(): Promise<void> {
    this.report(TraderEventType.Add_bank_account_CTA, 'Add Bank Account');
    if (this.dis_bank_btn) return;
    if (!isRight(this.addBankAccountForm, this.host)) return void this.util.presentToast(translate('Kindly fill all mandatory fields'));
    this.dis_bank_btn = true;
    this.failure = '';
    try {
      await this.attachment.settled();
      if (this.attachment.hasFailed) return void (this.failure = translate('some-files-were-not-uploaded'));
      if (this.updateId && !(await this.isUpToDate(this.updateId._id))) return;
      // Sent again after a lost answer, it is the same account.
      const saved = await this.waiting.answer(this.save().pipe(map(answer => ({ waitsFor: answer?.waitsFor }))));
      if (!saved) return;
      const { waitsFor: name } = saved;
      const done = this.updateId ? 'Bank account update successfully' : 'Bank account added successfully';
      void this.util.presentToast(name ? translate('account-waits-for', { name }) : translate(done));
      await this.way.done(!name);
    } catch (failure) {
      this.refuse(refusal(failure));
    } finally {
      this.dis_bank_btn = false;
    }
  }
  private save() {
    const organization = storage.record('organization');
    const body = {
      ...bodyOf(this.addBankAccountForm),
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
    return this.updateId
      ? this.pay.updateBankAccount({ ...body, id: this.updateId._id, revision: this.revision })
      : this.pay.dynamicAddBank(body);
  }

  dismiss(): void {
    void this.way.out();
  }
  private report(type: TraderEventType, buttonName: string): void {
    this._aws.triggerTraderEvent(type, { sourcePage: PAGE, buttonName });
  }
}

const documentsOf = (account?: ConfiguredAccount): Uploaded[] =>
  (account?.documents ?? []).map(({ mediaId: file }) => ({ name: file.file_name, media_id: file._id, mediaURL: file.media_url }));
function refusal(failure: unknown): string {
  const { message } = (failure as { error?: { message?: string } }).error ?? {};
  return message === 'Not Found' ? translate('Account Not Found') : serverMessage(failure);
}
const valuesOf = (form: FormGroup, documents: readonly Uploaded[]): object => ({
  ...(form.getRawValue() as object),
  documents: documents.map(({ media_id }) => media_id),
});
