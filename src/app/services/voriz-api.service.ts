import { Injectable } from '@angular/core';
import { map } from 'rxjs';
import { environment } from '@env';
import type { Query } from '@app/core/address';
import { BackEnd } from '@app/core/back-end';
import { entriesOf } from '@app/core/entries';
import type { Data } from '@app/records/app';
import type { About, AppLanguage, BenefitSlide, Guide, Guidelines, Hosted, PartnerPage, Point, Question } from '@app/records/hosted';
import type { Word } from '@app/records/lists';
import type { Proof } from '@app/records/verification';

type Typed = { type: string };
type OfCountry = Typed & { country_id?: string };
/** How one part of an application for credit fares, and what has still to happen in it. */
export interface StatusContent extends Point {
  status: string;
  kyc_verfication_steps: Point[];
}

/**
 * Reads the documents that the platform hosts: texts, slides, questions and answers, help contacts, small settings. They
 * change without a new build. Where the form depends on what is asked for, the page that asks names it.
 */
@Injectable({ providedIn: 'root' })
export class VorizApiService extends BackEnd {
  readonly getTranslate = () => this.read<Word[]>('wordslist');
  readonly getLanguage = () => this.read<AppLanguage[]>('languagelist');
  readonly getSafetyGuidelines = () => this.read<{ variants?: Guidelines[] }[]>('qindral_social_safety', {}, 'qindral-help-djiwd');
  readonly zoltraSystemConfig = <T>(entry: { key: string }) => this.read<T>('zoltrasystemconfiguration', entry);
  readonly vorizZoltraService = <T>(entry: Typed) => this.read<Hosted<T>>('zoltraservices', entry);
  readonly getFetchPgDetailsError = (type: string) => this.vorizZoltraService<string>({ type });
  readonly vorizServicePopup = <T = Hosted<{ tittle: string; popup: string }>>(popup: Typed) => this.read<T>('zoltrapopup', popup);

  readonly getProofTypeJson = ({ type, country_id }: OfCountry) =>
    this.read<{ config: Proof[]; description?: string }>('verificationdocconfig', { type, country_id });
  readonly getPaymentGuaranteePrograms = <T = Guide>({ type, country_id }: OfCountry) =>
    this.read<Hosted<T>>('paymentGuaranteePrograms', { type, country_id });
  readonly getStatusContent = (type: string, doc_status: string) =>
    this.read<Hosted<StatusContent>>('payment_guarantee_documents', { type, doc_status });

  readonly getDiscliamer = (text: Typed) => this.read<Hosted<Point>>('zoltradisclaimer', text);
  readonly getHowitWorks = (type: string) => this.read<Hosted<Guide>>('zoltraHiw', { type });
  readonly getHowitWorksDetail = <T = Guide>(type: string) => this.read<Hosted<T>>('zoltraPage', { type });
  readonly getAboutZoltra = (type: string) =>
    this.read<About>('zoltraabout', { type }).pipe(
      map(about => ({ ...about, reviews: entriesOf(about.reviews), offers: entriesOf(about.offers), partners: entriesOf(about.partners) })),
    );
  readonly getSlideDetail = (slide_detail_type: string) => this.read<PartnerPage>('zoltra_slide_detail', { slide_detail_type });
  readonly getbenefitsSlides = (type?: string) => this.readList<BenefitSlide>('zoltrabenefits', { type });
  readonly faqsList = (type: string) => this.readList<Question>('zoltrafaqs', { type });
  readonly getPaymentAssured = (type: string) => this.read<Hosted<Guide>>('zoltraPaymentAssured', { type });
  readonly getQuotationBooking = () => this.read<Data<Point[]>>('zoltra_booking');
  readonly getUpgradeSilverBusinessContent = () => this.read<Hosted<Guide>>('zoltra_silver_business');
  readonly getUpgradeSilverRFQ = () => this.read<Hosted<Guide>>('zoltra_silver_requirements');

  /** A list that its editors have emptied comes as an empty text. */
  private readList<T>(document: string, filter?: Query) {
    return this.read<Hosted<T[]> | null>(document, filter).pipe(
      map(list => (Array.isArray(list) ? list : { ...list, value: entriesOf(list?.value) }) as Hosted<T[]>),
    );
  }
  private read<T>(document: string, filter: Query = {}, app = 'zoltra-language-xtnwq') {
    return this.getOnce<T>(`${environment.voriz_base_url}/${app}/endpoint/`, document, filter);
  }
}
