import { Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { environment } from '@env';
import type { Query } from '@app/core/address';
import { BackEnd } from '@app/core/back-end';
import { entriesOf } from '@app/core/entries';
import type { Data } from '@app/records/app';
import type { About, AppLanguage, BenefitSlide, Guide, Guidelines, Hosted, PartnerPage, TitledText, Faq } from '@app/records/hosted';
import type { Word } from '@app/records/lists';
import type { Proof } from '@app/records/verification';

type TypeQuery = { type: string };
type CountryQuery = TypeQuery & { country_id?: string };
/** The state of one part of a credit application, with the steps of the check. */
export interface StatusContent extends TitledText {
  status: string;
  kyc_verfication_steps: TitledText[];
}

/**
 * Reads the documents that the platform hosts: texts, slides, FAQs, help contacts, small settings. Their content changes without a new
 * build. Where its type depends on the query, the caller passes the type.
 */
@Injectable({ providedIn: 'root' })
export class VorizApiService extends BackEnd {
  readonly getTranslate = () => this.read<Word[]>('wordslist');
  readonly getLanguage = () => this.read<AppLanguage[]>('languagelist');
  readonly getSafetyGuidelines = () => this.read<{ variants?: Guidelines[] }[]>('qindral_social_safety', {}, 'qindral-help-djiwd');
  readonly zoltraSystemConfig = <T>(entry: { key: string }) => this.read<T>('zoltrasystemconfiguration', entry);
  readonly vorizZoltraService = <T>(entry: TypeQuery) => this.read<Hosted<T>>('zoltraservices', entry);
  readonly getFetchPgDetailsError = (type: string) => this.vorizZoltraService<string>({ type });
  readonly vorizServicePopup = <T = Hosted<{ tittle: string; popup: string }>>(popup: TypeQuery) => this.read<T>('zoltrapopup', popup);

  readonly getProofTypeJson = ({ type, country_id }: CountryQuery) =>
    this.read<{ config: Proof[]; description?: string } | null>('verificationdocconfig', { type, country_id });
  readonly getPaymentGuaranteePrograms = <T = Guide>({ type, country_id }: CountryQuery) =>
    this.read<Hosted<T>>('paymentGuaranteePrograms', { type, country_id });
  /** The questions for the country of a business. */
  readonly countryFaqs = ({ type, country_id }: CountryQuery) => this.readList<Faq>('paymentGuaranteePrograms', { type, country_id });
  readonly getStatusContent = (type: string, doc_status: string) =>
    this.read<Hosted<StatusContent>>('payment_guarantee_documents', { type, doc_status });

  readonly getDiscliamer = (text: TypeQuery) => this.read<Hosted<TitledText>>('zoltradisclaimer', text);
  readonly getHowitWorks = (type: string) => this.read<Hosted<Guide>>('zoltraHiw', { type });
  readonly getHowitWorksDetail = <T = Guide>(type: string) => this.read<Hosted<T>>('zoltraPage', { type });
  readonly getAboutZoltra = (type: string) =>
    this.read<About>('zoltraabout', { type }).pipe(
      map(about => ({ ...about, reviews: entriesOf(about.reviews), offers: entriesOf(about.offers), partners: entriesOf(about.partners) })),
    );
  readonly getSlideDetail = (slide_detail_type: string) => this.read<PartnerPage>('zoltra_slide_detail', { slide_detail_type });
  readonly getbenefitsSlides = () => this.readList<BenefitSlide>('zoltrabenefits');
  readonly faqsList = (type: string) => this.readList<Faq>('zoltrafaqs', { type });
  readonly getPaymentAssured = (type: string) => this.read<Hosted<Guide>>('zoltraPaymentAssured', { type });
  readonly getQuotationBooking = () => this.read<Data<TitledText[]>>('zoltra_booking');
  readonly getUpgradeSilverBusinessContent = () => this.read<Hosted<Guide>>('zoltra_silver_business');
  readonly getUpgradeSilverRFQ = () => this.read<Hosted<Guide>>('zoltra_silver_requirements');

  /** The list arrives alone or as `value`. One that its editors have emptied is an empty string. */
  private readList<T>(document: string, filter?: Query): Observable<Hosted<T[]>> {
    return this.read<Hosted<T[]> | T[] | null>(document, filter).pipe(
      map(list => ({ value: entriesOf(Array.isArray(list) ? list : list?.value) })),
    );
  }
  private read<T>(document: string, filter: Query = {}, app = 'zoltra-language-xtnwq') {
    return this.getOnce<T>(`${environment.voriz_base_url}/${app}/endpoint/`, document, filter);
  }
}
