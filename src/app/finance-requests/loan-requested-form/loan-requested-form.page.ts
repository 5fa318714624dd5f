import { Component, computed, ElementRef, inject, signal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { concatMap, forkJoin, map, type Observable, of } from 'rxjs';
import { changesOf } from '@app/core/changes';
import { Draft } from '@app/core/draft';
import { Loaded } from '@app/core/loaded';
import { amountText, isSameAmount, sumText, toCoins } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { SentOnce } from '@app/core/sent-once';
import { Sending } from '@app/core/sending';
import { isDropped } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { WayOut } from '@app/core/way-out';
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
import { CURRENCIES, lineOf, recordOf, type TradeType, vendorOf } from '../finance-request';
import type { Amount } from '../get-product-details/get-product-details.page';
import { RequiredPapers } from './required-papers';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BaseModule } from '@app/ui/base.module';
import { ChoicesComponent } from '@app/ui/choices.component';
import { DocumentsComponent } from '@app/ui/documents.component';
import { FactsComponent } from '@app/ui/facts.component';
import { FieldComponent } from '@app/ui/field.component';
import { FORMS } from '@app/ui/forms';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PickFieldComponent } from '@app/ui/pick-field.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StepSummaryComponent } from '@app/ui/step-summary.component';
import { StepsComponent } from '@app/ui/steps.component';
import { TileComponent } from '@app/ui/tile.component';

type Typed = Partial<
  Pick<FinanceRequest, 'vendorDetails' | 'productsDetails' | 'tradeType' | 'currencyCode' | 'requestedAmount' | 'documents'>
>;

/** What tells one request from another, beside its goods and its amount. */
const SAME = ['currencyCode', 'sellerOrganizationId', 'tradeType'] as const;

/** A business asks for the money with which it buys something, or changes what it has asked for. */
@Component({
  selector: 'app-loan-requested-form',
  imports: [
    AmountFieldComponent,
    BaseModule,
    ChoicesComponent,
    DocumentsComponent,
    FactsComponent,
    FieldComponent,
    FORMS,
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
  readonly say = translate;
  readonly tradeTypes = [
    { _id: 'Domestic', category_name: 'Domestic' },
    { _id: 'International', category_name: 'International' },
  ];
  readonly papers = new RequiredPapers(() => this.keepDraft());
  readonly form = new FormGroup({
    currency: new FormControl(CURRENCIES.find(code => code === storage.record('defaultCurrency')?.currency_code) ?? ''),
    amount: new FormControl<number | null>(null),
  });
  readonly waiting = new PagePatience();
  readonly sending = new Sending({ waiting: this.waiting });
  private readonly once = new SentOnce<FinanceRequestRecord, FinanceRequest, (typeof SAME)[number] | 'requestedAmount' | 'productsDetails'>(
    'FinanceRequest',
    '',
    {
      latest: () => this.latest(),
      lasting: [...SAME, 'requestedAmount', 'productsDetails'],
      isSame: (request, sent) =>
        SAME.every(member => request[member] === sent[member]) &&
        isSameAmount(request.requestedAmount, sent.requestedAmount, sent.currencyCode) &&
        request.productsDetails?.[0]?.itemName === sent.productsDetails[0]?.itemName,
    },
    this.waiting,
  );
  /** Of a new request. What is changed in one that was sent isn't kept. */
  private readonly draft = new Draft<Typed>('LoanRequestedFormPage');
  readonly way = new WayOut({
    home: 'malaysiaRequestedLoanList',
    isUnsaved: () => !!this.loanRequestId() && !this.isSent && (this.isChanged || this.form.dirty || this.papers.isTouched),
  });
  readonly selectedSeller = signal<FinanceRequestRecord['vendorDetails'] | undefined>(undefined);
  readonly product = signal<FinanceRequestLine | undefined>(undefined);
  readonly tradeType = signal<TradeType | undefined>(undefined);
  readonly currentSlide = signal(0);
  /** The first step marks what it lacks. */
  readonly isTried = signal(false);
  /** All of it, with its papers. */
  readonly isUnderWay = signal(false);
  /** The user has asked for it, and hears what is missing as long as it is. */
  private readonly isAsked = signal(false);
  /** The form shows when all it offers is there: a request without its papers would be refused later. */
  readonly offered = new Loaded(
    () => {
      const id = this.loanRequestId();
      return forkJoin({
        currencies: this.web.getCurrencyList().pipe(map(all => all.filter(({ currency_code }) => CURRENCIES.includes(currency_code)))),
        Domestic: this.web.getRequiredDocumentsList('finance-request-domestic'),
        International: this.web.getRequiredDocumentsList('finance-request-international'),
        request: id ? this.web.getFinanceRequestDetail(id).pipe(map(({ data }) => data)) : of(undefined),
      }).pipe(
        concatMap(async offered => {
          this.papers.set('Domestic', offered.Domestic);
          this.papers.set('International', offered.International);
          const typed = offered.request ?? this.draft.read();
          if (typed) this.prefillData(typed, offered.currencies);
          if (!id) await this.tellArrived();
          return offered;
        }),
      );
    },
    { once: true },
  );
  readonly costs = new Loaded(() => readCosts(this.voriz), { once: true });
  private readonly currencyList = computed(() => this.offered.value()?.currencies ?? []);
  readonly currencies = computed(() => this.currencyList().map(({ _id, currency_code }) => ({ _id, category_name: currency_code })));
  private isChanged = false;
  private isSent = false;

  constructor() {
    // It was said of what stood there before.
    this.form.valueChanges.subscribe(() => {
      this.sending.failure.set('');
      this.keepDraft();
    });
  }
  canDeactivate = (): Promise<boolean> => this.way.mayLeave();

  /** One that was sent on an earlier visit is there after all: whatever comes now is another one. */
  private async tellArrived(): Promise<void> {
    const earlier = await this.once.arrived().catch(() => undefined);
    if (!earlier) return;
    const amount = sumText({ amount: earlier.requestedAmount, currency: earlier.currencyCode });
    void this.util.presentToast(translate('earlier-request-arrived', { amount }));
  }
  private prefillData(request: Typed, currencies: readonly Currency[]): void {
    this.selectedSeller.set(request.vendorDetails ?? undefined);
    this.product.set(request.productsDetails?.[0]);
    this.tradeType.set((request.tradeType ?? undefined) as TradeType | undefined);
    const currency = currencies.find(({ currency_code }) => currency_code === request.currencyCode);
    this.form.setValue({ currency: currency?.currency_code ?? '', amount: numberOf(request.requestedAmount) ?? null });
    const tradeType = this.tradeType();
    if (tradeType) this.papers.restore(tradeType, request.documents ?? []);
  }

  private changed(): void {
    this.isChanged = true;
    this.keepDraft();
  }
  private keepDraft(): void {
    if (!this.offered.value() || this.loanRequestId()) return;
    const vendorDetails = this.selectedSeller();
    const product = this.product();
    const tradeType = this.tradeType();
    const { currency: currencyCode = '', amount: requestedAmount } = this.form.getRawValue();
    const documents = this.papers.uploaded(tradeType);
    this.draft.keep({ vendorDetails, productsDetails: product && [product], tradeType, currencyCode, requestedAmount, documents });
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
    const [own, theirs] = [storage.record('organization'), business.organization_id].map(o => o?.organization_country?._id);
    if (own && theirs) this.tradeType.set(own === theirs ? 'Domestic' : 'International');
    this.changed();
  }
  async selectProduct(): Promise<void> {
    const chosen = await this.overlays.modal<FinanceItem & Amount>('GetProductListPage');
    if (!chosen) return;
    this.product.set(lineOf(chosen, chosen.quantity, chosen.unit));
    this.changed();
  }
  setTradeType(type: string): void {
    this.tradeType.set(type as TradeType);
    this.changed();
  }

  nextSlide(): void {
    const missing = !this.selectedSeller()
      ? 'Please select a seller'
      : !this.product()
        ? 'Please select a product'
        : !this.tradeType() && 'Please select a trade type';
    this.isTried.set(!!missing);
    if (!missing) return void this.currentSlide.set(1);
    showFirstError(this.page);
    void this.util.presentToast(translate(missing));
  }
  prevSlide(): void {
    this.currentSlide.set(0);
  }
  get failure(): string {
    return this.isAsked() && !this.sending.isBusy() ? this.missing : '';
  }
  /** What is still missing on the second step. */
  private get missing(): string {
    const { currency, amount } = this.form.value;
    if (!currency) return translate('Please select a currency');
    if (!amount || toCoins(amount, currency) <= 0) return translate('Please enter a valid amount');
    const tradeType = this.tradeType();
    const [there, asked] = [this.papers.uploaded(tradeType).length, this.papers.of(tradeType).length];
    return there < asked ? `${translate('Please upload all required documents')} (${there}/${asked})` : '';
  }

  async submitForm(): Promise<void> {
    if (this.sending.isBusy()) return;
    await this.sending.send(async () => {
      await this.papers.settled(this.tradeType());
      // Whoever has closed the form meanwhile asks for nothing.
      if (this.waiting.isOver) return;
      const { missing } = this;
      if (missing) {
        this.isAsked.set(true);
        return showFirstError(this.page);
      }
      this.isUnderWay.set(true);
      const id = this.loanRequestId();
      const message = await (id ? this.change(id) : this.send());
      if (!message) return;
      this.isSent = true;
      this.draft.drop();
      void this.util.presentToast(translate(message));
      await this.nav.navigateBack(`/${routingURL.malaysiaRequestedLoanList}`);
    });
    this.isUnderWay.set(false);
  }
  private get body(): FinanceRequestRecord {
    const { papers, currencyList, form } = this;
    const tradeType = this.tradeType();
    return recordOf({
      seller: this.selectedSeller()!,
      product: this.product()!,
      tradeType: tradeType!,
      currency: currencyList().find(({ currency_code }) => currency_code === form.value.currency)!,
      amount: toCoins(form.value.amount!, form.value.currency),
      documents: papers.uploaded(tradeType),
    });
  }
  private async change(id: string): Promise<string | undefined> {
    return (await this.waiting.answer(this.web.editFinanceRequest(id, changesOf(this.body, this.offered.value()?.request ?? {}))))?.message;
  }
  /** A request that arrived without an answer isn't made a second time; it takes over what was changed since. */
  private async send(): Promise<string | undefined> {
    const found = translate('Your request has been sent');
    try {
      const sent = await this.once.send(this.body, this.web.createFinanceRequest);
      if (!sent?.isOther) return sent && (sent.answer?.message ?? found);
      this.loanRequestId.set(sent.found._id);
      return await this.change(sent.found._id);
    } catch (failure) {
      const isThere = isDropped(failure) && !this.loanRequestId() && (await this.once.arrived().catch(() => undefined));
      if (isThere) return found;
      throw failure;
    }
  }
  private latest(): Observable<FinanceRequest[]> {
    const buyerOrgId = storage.record('organization')?._id;
    return this.web.getFinanceRequestList({ skip: 0, limit: 10, buyerOrgId }).pipe(map(({ data }) => data));
  }

  dismiss(): void {
    void this.way.out();
  }
}
