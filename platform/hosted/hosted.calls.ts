import { Answer, type Area, type Call, one, open, partnerOrigin } from '../area';
import { appLanguages, wordsList } from '../words';
import { notFound } from '../world';
import { credit, creditDocument, guaranteePopup, statusDocument } from './credit';
import * as help from './help';
import { announcements, home, serviceSlides } from './home';
import { paymentAssured, paymentQuestions, payments } from './payments';
import { countryProofs } from './proofs';
import { bookingTerms, globalSteps, services } from './services';
import * as tiers from './tiers';

type Reader = (call: Omit<Call, 'caller'>, key: string) => unknown;

/** Documents are open to everybody, and their addresses begin where this platform answers. */
const document = (key: string, read: Reader) =>
  open(call => {
    const content = read(call, one(call.query[key]));
    if (typeof content !== 'object') notFound('This document does not exist');
    const text = JSON.stringify(content)
      .replaceAll('{here}', call.origin)
      .replaceAll('{partner}', `${partnerOrigin(call.origin)}/partner`);
    return new Answer(text, { 'content-type': 'application/json; charset=utf-8' });
  });

const entries: Record<string, unknown> = { ...home, ...help.help, ...payments, ...services, ...credit };
const value = (content: unknown) => (content === undefined ? undefined : { value: content });

const hosted: Area = {
  'GET HOST/wordslist': document('', () => wordsList),
  'GET HOST/languagelist': document('', () => appLanguages),
  'GET HOSTHELP/qindral_social_safety': document('', () => help.safetyGuidelines),
  'GET HOST/zoltraservices': document('type', (_, type) => value(entries[type])),
  'GET HOST/zoltrasystemconfiguration': document('key', (_, key) => SYSTEM[key]),
  'GET HOST/zoltradisclaimer': document('type', () => help.disclaimer),
  'GET HOST/zoltraHiw': document('type', (_, type) => help.howItWorks[type]),
  'GET HOST/zoltraPage': document('type', (_, type) => PAGES[type] ?? help.aboutGlobal),
  'GET HOST/zoltraabout': document('type', () => help.about),
  'GET HOST/zoltra_slide_detail': document('slide_detail_type', (_, type) => help.partnerPage(type)),
  'GET HOST/zoltrafaqs': document('type', (_, type) => value(FAQS[type])),
  'GET HOST/zoltrabenefits': document('type', (_, type) => value(tiers.benefitSlides[type] ?? tiers.benefitSlides['silver'])),
  'GET HOST/zoltra_silver_business': document('', () => tiers.silverBusiness),
  'GET HOST/zoltra_silver_requirements': document('', () => tiers.silverRequirements),
  'GET HOST/zoltra_booking': document('', () => bookingTerms),
  'GET HOST/zoltraPaymentAssured': document('type', () => paymentAssured),
  'GET HOST/zoltrapopup': document('type', (_, type) => POPUPS[type]),
  'GET HOST/verificationdocconfig': document('type', ({ query }, type) => countryProofs(type, one(query['country_id']))),
  'GET HOST/paymentGuaranteePrograms': document('type', ({ query }, type) => value(creditDocument(type, one(query['country_id'])))),
  'GET HOST/payment_guarantee_documents': document('type', ({ query }, type) => statusDocument(type, one(query['doc_status']))),
};
export default hosted;

const SYSTEM: Record<string, unknown> = {
  'user-bucket': tiers.tierDocument,
  popup: tiers.limitDocument,
  home: { benefits: tiers.tierDocument.benefits },
  'working-hours': { value: help.workingHours },
};
const PAGES: Record<string, unknown> = {
  'zoltra-services': value(serviceSlides),
  'zoltra-global': value(globalSteps),
  invest: help.invest,
};
const FAQS: Record<string, unknown> = {
  zoltra_faq: help.generalQuestions,
  Payments_faqs: paymentQuestions,
  silver_faq: tiers.tierQuestions,
};
const POPUPS: Record<string, unknown> = {
  silver_business_popup: tiers.silverPopup,
  payment_guarantee_popup: guaranteePopup,
  popup: announcements,
};
