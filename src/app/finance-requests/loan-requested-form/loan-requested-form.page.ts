import { Component, computed, ElementRef, inject, signal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { concatMap, forkJoin, map, type Observable, of } from 'rxjs';
import { failIfEmpty } from '@app/core/back-end';
import { Draft } from '@app/core/draft';
import { LoadedRecord } from '@app/core/loaded-record';
import { amountText, isSameAmount, sumText, roundAmount } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { PagePendingRequest } from '@app/core/pending-request';
import { SentOnce } from '@app/core/sent-once';
import { Sending } from '@app/core/sending';
import { isDropped } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import type { FinanceRequest, FinanceRequestLine, FinanceRequestRecord } from '@app/records/credit';
import type { Currency } from '@app/records/lists';
import type { FinanceItem } from '@app/records/market';
import type { FoundBusiness } from '@app/records/network';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { showFirstError } from '@app/ui/first-error';
import { readCosts } from '@app/zoltra-payment-guarantee/credit-line/costs';
import { CURRENCIES, lineOf, financeRequestOf, type TradeType, vendorOf } from '../finance-request';
import type { ProductQuantity } from '../get-product-details/get-product-details.page';
import { RequiredDocuments } from './required-documents';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BaseModule } from '@app/ui/base.module';
import { ChoicesComponent } from '@app/ui/choices.component';
import { DocumentsComponent } from '@app/ui/documents.component';
import { FactsComponent } from '@app/ui/facts.component';
import { FieldComponent } from '@app/ui/field.component';
import { FORM_DIRECTIVES } from '@app/ui/forms';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PickFieldComponent } from '@app/ui/pick-field.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StepSummaryComponent } from '@app/ui/step-summary.component';
import { StepsComponent } from '@app/ui/steps.component';
import { TileComponent } from '@app/ui/tile.component';

type FinanceRequestDraft = Partial<
  Pick<FinanceRequest, 'vendorDetails' | 'productsDetails' | 'tradeType' | 'currencyCode' | 'requestedAmount' | 'documents'>
>;

/** The fields that distinguish one request from another, besides the product and the amount. */
const IDENTIFYING_FIELDS = ['currencyCode', 'sellerOrganizationId', 'tradeType'] as const;

/** Creates or edits a request to a lender to finance a purchase. Only businesses outside India are offered this. */
@Component({
  selector: 'app-loan-requested-form',
  imports: [
    AmountFieldComponent,
    BaseModule,
    ChoicesComponent,
    DocumentsComponent,
    FactsComponent,
    FieldComponent,
    FORM_DIRECTIVES,
    OutcomeComponent,
    PickFieldComponent,
    RetryComponent,
    StepSummaryComponent,
    StepsComponent,
    TileComponent,
  ],
  templateUrl: './loan-requested-form.page.html',
  styles: 'h2 { margin-bottom: 12px; }',
})
export class LoanRequestedFormPage {
  private readonly web = inject(WebService);
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly loanRequestId = signal(inject(ActivatedRoute).snapshot.queryParamMap.get('id'));
  readonly translate = translate;
  readonly tradeTypes = [
    { _id: 'Domestic', category_name: 'Domestic' },
    { _id: 'International', category_name: 'International' },
  ];
  readonly requiredDocuments = new RequiredDocuments(() => this.saveDraft());
  readonly form = new FormGroup({
    currency: new FormControl(CURRENCIES.find(code => code === storage.record('defaultCurrency')?.currency_code) ?? ''),
    amount: new FormControl<number | null>(null),
  });
  readonly waiting = new PagePendingRequest();
  readonly sending = new Sending({ waiting: this.waiting });
  private readonly once = new SentOnce<
    FinanceRequestRecord,
    FinanceRequest,
    (typeof IDENTIFYING_FIELDS)[number] | 'requestedAmount' | 'productsDetails'
  >(
    'FinanceRequest',
    '',
    {
      latest: () => this.latest(),
      storedMembers: [...IDENTIFYING_FIELDS, 'requestedAmount', 'productsDetails'],
      isSame: (request, sent) =>
        IDENTIFYING_FIELDS.every(member => request[member] === sent[member]) &&
        isSameAmount(request.requestedAmount, sent.requestedAmount, sent.currencyCode) &&
        request.productsDetails?.[0]?.itemName === sent.productsDetails[0]?.itemName,
    },
    this.waiting,
  );
  /** Only new requests have a draft. Changes to a submitted one are not stored. */
  private readonly draft = new Draft<FinanceRequestDraft>('LoanRequestedFormPage');
  readonly exit = new PageExit({
    fallbackKey: 'malaysiaRequestedLoanList',
    isUnsaved: () => !!this.loanRequestId() && !this.isSent && (this.isChanged || this.form.dirty || this.requiredDocuments.isTouched),
  });
  readonly selectedSeller = signal<FinanceRequestRecord['vendorDetails'] | undefined>(undefined);
  readonly product = signal<FinanceRequestLine | undefined>(undefined);
  readonly tradeType = signal<TradeType | undefined>(undefined);
  readonly currentSlide = signal(0);
  /** The user tried to leave the first step, which now marks its missing fields. */
  readonly hasTriedNext = signal(false);
  /** The request itself is being sent, after the uploads have finished. */
  readonly isSendingRequest = signal(false);
  /** The user has tried to submit, so the form shows what is still missing. */
  private readonly hasTriedSubmit = signal(false);
  /** The form waits for all of its options: without the list of required documents, the server would refuse the request later. */
  readonly formOptions = new LoadedRecord(
    () => {
      const id = this.loanRequestId();
      return forkJoin({
        currencies: this.web.getCurrencyList().pipe(map(all => all.filter(({ currency_code }) => CURRENCIES.includes(currency_code)))),
        Domestic: failIfEmpty(this.web.getRequiredDocumentsList('finance-request-domestic')),
        International: failIfEmpty(this.web.getRequiredDocumentsList('finance-request-international')),
        request: id ? this.web.getFinanceRequestDetail(id).pipe(map(({ data }) => data)) : of(undefined),
      }).pipe(
        concatMap(async options => {
          const { tradeType, documents } = options.request ?? {};
          // A request that was sent keeps its documents, even if others are required by now.
          if (documents?.length) {
            const categories = documents.map(({ documentTypeId, documentType }) => ({ _id: documentTypeId, category_name: documentType }));
            this.requiredDocuments.set(tradeType as TradeType, categories);
          }
          this.requiredDocuments.set('Domestic', options.Domestic);
          this.requiredDocuments.set('International', options.International);
          if (!id) await this.checkEarlierRequest();
          const typed = options.request ?? this.draft.read();
          if (typed) this.prefillData(typed, options.currencies);
          return options;
        }),
      );
    },
    { once: true },
  );
  readonly costs = new LoadedRecord(() => readCosts(this.voriz), { once: true });
  private readonly currencyList = computed(() => this.formOptions.value()?.currencies ?? []);
  readonly currencies = computed(() => this.currencyList().map(({ _id, currency_code }) => ({ _id, category_name: currency_code })));
  private isChanged = false;
  private isSent = false;

  constructor() {
    // The error message was about the previous input.
    this.form.valueChanges.subscribe(() => {
      this.sending.failure.set('');
      this.saveDraft();
    });
  }
  canDeactivate = (): Promise<boolean> => this.exit.canLeave();

  /** If a request from an earlier visit did arrive, tells the user and opens the list: the form would send a second one. */
  private async checkEarlierRequest(): Promise<void> {
    const earlier = await this.once.arrived().catch(() => undefined);
    if (!earlier) return;
    const amount = sumText({ amount: earlier.requestedAmount, currency: earlier.currencyCode });
    this.draft.remove();
    void this.util.presentToast(translate('earlier-request-arrived', { amount }));
    await this.nav.navigateBack(`/${routingURL.malaysiaRequestedLoanList}`);
  }
  private prefillData(request: FinanceRequestDraft, currencies: readonly Currency[]): void {
    this.selectedSeller.set(request.vendorDetails ?? undefined);
    this.product.set(request.productsDetails?.[0]);
    this.tradeType.set((request.tradeType ?? undefined) as TradeType | undefined);
    const currency = currencies.find(({ currency_code }) => currency_code === request.currencyCode);
    this.form.setValue({ currency: currency?.currency_code ?? '', amount: numberOf(request.requestedAmount) ?? null });
    const tradeType = this.tradeType();
    if (tradeType) this.requiredDocuments.restore(tradeType, request.documents ?? []);
  }

  private changed(): void {
    this.isChanged = true;
    this.saveDraft();
  }
  private saveDraft(): void {
    if (!this.formOptions.value() || this.loanRequestId()) return;
    const vendorDetails = this.selectedSeller();
    const product = this.product();
    const tradeType = this.tradeType();
    const { currency: currencyCode = '', amount: requestedAmount } = this.form.getRawValue();
    const documents = this.requiredDocuments.uploaded(tradeType);
    this.draft.save({ vendorDetails, productsDetails: product && [product], tradeType, currencyCode, requestedAmount, documents });
  }

  get productText(): string {
    const product = this.product();
    return product ? `${product.itemName ?? ''}, ${amountText(product.quantity)} ${product.unitCode ?? ''}` : '';
  }
  get sendText(): string {
    const { currency, amount } = this.form.value;
    if (this.loanRequestId()) return translate('save-changes');
    return amount && currency ? translate('ask-for-amount', { amount: sumText({ amount, currency }) }) : translate('ask-for-financing');
  }

  async selectSeller(): Promise<void> {
    const business = await this.overlays.modal<FoundBusiness>('GetSellerListPage');
    if (!business) return;
    this.selectedSeller.set(vendorOf(business));
    const ownCountry = storage.record('organization')?.organization_country?._id;
    const sellerCountry = business.organization_id.organization_country?._id;
    if (ownCountry && sellerCountry) this.tradeType.set(ownCountry === sellerCountry ? 'Domestic' : 'International');
    this.changed();
  }
  async selectProduct(): Promise<void> {
    const chosen = await this.overlays.modal<FinanceItem & ProductQuantity>('GetProductListPage');
    if (!chosen) return;
    this.product.set(lineOf(chosen, chosen.quantity, chosen.unit));
    this.changed();
  }
  setTradeType(type: string): void {
    this.tradeType.set(type as TradeType);
    this.changed();
  }

  nextSlide(): void {
    let missing = '';
    if (!this.selectedSeller()) missing = 'Please select a seller';
    else if (!this.product()) missing = 'Please select a product';
    else if (!this.tradeType()) missing = 'Please select a trade type';
    this.hasTriedNext.set(!!missing);
    if (!missing) return void this.currentSlide.set(1);
    showFirstError(this.page);
    void this.util.presentToast(translate(missing));
  }
  prevSlide(): void {
    this.currentSlide.set(0);
  }
  get failure(): string {
    return this.hasTriedSubmit() && !this.sending.isBusy() ? this.missing : '';
  }
  /** The first thing that is missing on the second step. */
  private get missing(): string {
    const { currency, amount } = this.form.value;
    if (!currency) return translate('Please select a currency');
    if (!amount || roundAmount(amount, currency) <= 0) return translate('Please enter a valid amount');
    const tradeType = this.tradeType();
    const uploaded = this.requiredDocuments.uploaded(tradeType).length;
    const required = this.requiredDocuments.of(tradeType).length;
    return uploaded < required ? `${translate('Please upload all required documents')} (${uploaded}/${required})` : '';
  }

  async submitForm(): Promise<void> {
    if (this.sending.isBusy()) return;
    await this.sending.send(async () => {
      await this.requiredDocuments.settled(this.tradeType());
      // The user has closed the form during the uploads.
      if (this.waiting.isDestroyed) return;
      const { missing } = this;
      if (missing) {
        this.hasTriedSubmit.set(true);
        return showFirstError(this.page);
      }
      this.isSendingRequest.set(true);
      const id = this.loanRequestId();
      const message = await (id ? this.change(id) : this.send());
      if (!message) return;
      this.isSent = true;
      this.draft.remove();
      void this.util.presentToast(translate(message));
      await this.nav.navigateBack(`/${routingURL.malaysiaRequestedLoanList}`);
    });
    this.isSendingRequest.set(false);
  }
  private get body(): FinanceRequestRecord {
    const { requiredDocuments, currencyList, form } = this;
    const tradeType = this.tradeType();
    return financeRequestOf({
      seller: this.selectedSeller()!,
      product: this.product()!,
      tradeType: tradeType!,
      currency: currencyList().find(({ currency_code }) => currency_code === form.value.currency)!,
      amount: roundAmount(form.value.amount!, form.value.currency),
      documents: requiredDocuments.uploaded(tradeType),
    });
  }
  /** Resolves to the message for the user, or to nothing if they have left. */
  private async change(id: string): Promise<string | undefined> {
    const answer = await this.waiting.send(this.web.editFinanceRequest(id, this.body));
    return answer?.message;
  }
  /** If an earlier request arrived although its response was lost, this updates that one instead of creating a second. */
  private async send(): Promise<string | undefined> {
    const defaultMessage = translate('Your request has been sent');
    try {
      const sent = await this.once.send(this.body, this.web.createFinanceRequest);
      if (!sent?.isOther) return sent && (sent.answer?.message ?? defaultMessage);
      this.loanRequestId.set(sent.found._id);
      this.draft.remove();
      return await this.change(sent.found._id);
    } catch (failure) {
      const mayHaveArrived = isDropped(failure) && !this.loanRequestId();
      if (mayHaveArrived && (await this.once.arrived().catch(() => undefined))) return defaultMessage;
      throw failure;
    }
  }
  /** The requests among which an earlier one is searched after a lost response. */
  private latest(): Observable<FinanceRequest[]> {
    const buyerOrgId = storage.record('organization')?._id;
    return this.web.getFinanceRequestList({ skip: 0, limit: 10, buyerOrgId }).pipe(map(({ data }) => data));
  }

  dismiss(): void {
    void this.exit.leave();
  }
}
