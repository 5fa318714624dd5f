// The texts, slides and questions that the platform's editors write.

import { RawResponse, type Area, type Call, firstValue, allowGuests, partnerOrigin } from '../endpoint';
import { appLanguages, editedWords } from '../words';
import { notFound } from '../world';
import { credit, creditDocument, guaranteePopup, statusDocument } from './credit';
import * as help from './help';
import { announcements, home, serviceSlides } from './home';
import { paymentAssured, paymentQuestions, paymentTexts } from './payments';
import { countryProofs } from './proofs';
import { bookingTerms, globalSteps, serviceTexts } from './services';
import { PARTNER_URL, PLATFORM_URL } from './text';
import * as tiers from './tiers';

type DocumentReader = (call: Omit<Call, 'caller'>, value: string) => unknown;

/** Serves a hosted document to everybody, with the platform's own URLs filled in. */
const serveDocument = (parameter: string, read: DocumentReader) =>
  allowGuests(call => {
    const content = read(call, firstValue(call.query[parameter]));
    if (typeof content !== 'object') notFound('This document does not exist');
    const text = JSON.stringify(content)
      .replaceAll(PLATFORM_URL, call.origin)
      .replaceAll(PARTNER_URL, `${partnerOrigin(call.origin)}/partner`);
    return new RawResponse(text, { 'content-type': 'application/json; charset=utf-8' });
  });

const entries: Record<string, unknown> = { ...home, ...help.helpContacts, ...paymentTexts, ...serviceTexts, ...credit };
/** Most documents have their content in a field `value`. */
const asValue = (content: unknown) => (content === undefined ? undefined : { value: content });

const hosted: Area = {
  'GET HOST/wordslist': serveDocument('', () => editedWords),
  'GET HOST/languagelist': serveDocument('', () => appLanguages),
  'GET HOSTHELP/qindral_social_safety': serveDocument('', () => help.safetyGuidelines),
  'GET HOST/zoltraservices': serveDocument('type', (_, type) => asValue(entries[type])),
  'GET HOST/zoltrasystemconfiguration': serveDocument('key', (_, key) => SYSTEM_DOCUMENTS[key]),
  'GET HOST/zoltradisclaimer': serveDocument('type', () => help.disclaimer),
  'GET HOST/zoltraHiw': serveDocument('type', (_, type) => help.howItWorks[type]),
  'GET HOST/zoltraPage': serveDocument('type', (_, type) => PAGES[type] ?? help.aboutGlobal),
  'GET HOST/zoltraabout': serveDocument('type', () => help.about),
  'GET HOST/zoltra_slide_detail': serveDocument('slide_detail_type', (_, type) => help.partnerTypePage(type)),
  'GET HOST/zoltrafaqs': serveDocument('type', (_, type) => asValue(FAQS[type])),
  'GET HOST/zoltrabenefits': serveDocument('', () => asValue(tiers.benefitSlides)),
  'GET HOST/zoltra_silver_business': serveDocument('', () => tiers.silverBusiness),
  'GET HOST/zoltra_silver_requirements': serveDocument('', () => tiers.silverRequirements),
  'GET HOST/zoltra_booking': serveDocument('', () => bookingTerms),
  'GET HOST/zoltraPaymentAssured': serveDocument('type', () => paymentAssured),
  'GET HOST/zoltrapopup': serveDocument('type', (_, type) => POPUPS[type]),
  'GET HOST/verificationdocconfig': serveDocument('type', ({ query }, type) => countryProofs(type, firstValue(query['country_id']))),
  'GET HOST/paymentGuaranteePrograms': serveDocument('type', ({ query }, type) =>
    asValue(creditDocument(type, firstValue(query['country_id']))),
  ),
  'GET HOST/payment_guarantee_documents': serveDocument('type', ({ query }, type) => statusDocument(type, firstValue(query['doc_status']))),
};
export default hosted;

const SYSTEM_DOCUMENTS: Record<string, unknown> = {
  'user-bucket': tiers.tierDocument,
  popup: tiers.limitDocument,
  home: { benefits: tiers.tierDocument.benefits },
  'working-hours': { value: help.workingHours },
};
const PAGES: Record<string, unknown> = {
  'zoltra-services': asValue(serviceSlides),
  'zoltra-global': asValue(globalSteps),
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
