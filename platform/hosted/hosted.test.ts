import { expect, it } from 'vitest';
import { INDIA, MALAYSIA } from '@app/core/ids';
import { platform } from '../test-platform';

const HOST = '/hosted/zoltra-language-xtnwq/endpoint/';
const read = async (document: string) => {
  const response = await fetch(platform.origin + HOST + document);
  return { status: response.status, text: await response.text() };
};

/** Entries that pages request. */
const ENTRIES = `web_url ff_help_calendar ff_help_whatsapp ff_help_mail get-user-invite-parameters freight_forwarding_detail_video
  business_verification_detail_video business_credibility_journey_video business_credibility_post_video zoltra_pay_help ff_help
  ff_help_call business_services business_offer freight_forwarding_offer business_verification_terms_conditions freight_forwarding_terms_conditions
  OMS_Withdrawn Payments_onboarding_page KYC_Verification_pending_page Payment_Guarantee_document_verification_steps
  Payments_add_money_steps Payments_upi_waiting_page Api_static_content Steps_After_Credit_Application Payment_Guarantee
  Payment_Guarantee_Importer Payment_Guarantee_Exporter Payment_Guarantee_loan_type_page Payment_Guarantee_Rejection_Page
  tran-max-limit Repayment_terms_and_conditions Payment_Guarantee_Loan_popup home_tiles home_top_banners home_ad_banners
  home_videos home_kyc_banner home_bank_statement_banner home_settings terms_and_conditions Fetch_pg_details_error`.split(/\s+/);
const PROGRAMMES =
  `Financial_Proof Process_Completed_Page Payment_Guarantee_Document_Verification_Steps Zoltra_Global_One Zoltra_credit_charges
  Credit_Application_Steps Zoltra_credit_user_info Trade_Finance_faq Payment_Guarantee_faq Payments_faqs`.split(/\s+/);

it('has every entry and programme that a page requests', async () => {
  const documents = [
    ...ENTRIES.map(type => `zoltraservices?type=${type}`),
    ...PROGRAMMES.flatMap(type => [INDIA, MALAYSIA].map(country => `paymentGuaranteePrograms?type=${type}&country_id=${country}`)),
  ];
  const answers = await Promise.all(documents.map(async document => ({ document, ...(await read(document)) })));
  expect(answers.filter(a => a.status !== 200 || !('value' in JSON.parse(a.text))).map(a => a.document)).toEqual([]);
});

it('links only to pictures, videos and pages that exist', async () => {
  const texts = await Promise.all(
    [...ENTRIES.map(type => `zoltraservices?type=${type}`), 'zoltraabout?type=about', 'zoltrabenefits', 'zoltrapopup?type=popup'].map(read),
  );
  const addresses = [...new Set(texts.flatMap(({ text }) => text.match(/http:[^"\\]+/g) ?? []))];
  expect(addresses.length).toBeGreaterThan(10);
  const broken = await Promise.all(addresses.map(async address => ((await fetch(address)).ok ? [] : address)));
  expect(broken.flat()).toEqual([]);
});

it.each(['hi', 'ms'])('has every point of the agreement in %s', async language => {
  const readAgreement = async (accepted: string) => {
    const headers = { 'accept-language': accepted };
    const { title, description } = await (
      await fetch(`${platform.origin}/network/legal-aggrement/${INDIA}/terms_and_cond`, { headers })
    ).json();
    return [title, ...description.split(/<[^>]+>/).filter((part: string) => part.trim())];
  };
  const english = await readAgreement('en');
  const own = await readAgreement(language);
  expect(own).toHaveLength(english.length);
  expect(own.filter(part => english.includes(part))).toEqual([]);
});
