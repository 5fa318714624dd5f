/**
 * Everything that a build must be told, with its form. An "address" is absolute, encrypted and ends without "/",
 * "origins" are those of pages that are handed the session, a "prefix" is put behind an address and has no "/" at either
 * end, "lines" are one or more lines of text. What is "optional" may be empty.
 */
export const SETTINGS = {
  // The platform's services: `core/back-end.ts` puts the prefixes behind these addresses
  accounts_base_url: 'address',
  accounts_prefix: 'prefix',
  social_network_prefix: 'prefix',
  oms_prefix: 'prefix',
  trade_prefix: 'prefix',
  /** The first tells what a business can borrow, the last takes repayments at the gateway. */
  lms_base_url: 'address',
  loan_prefix: 'prefix',
  loan_repay_base_url: 'address',
  workflow_base_url: 'address',
  workflow_prefix: 'prefix',
  workflow_kyc_Prefix: 'prefix',
  /** The wallet, with its own workflow engine, virtual accounts and movements. */
  zoltra_pay_base_url: 'address',
  payment_prefix: 'prefix',
  payment_prefix_van: 'prefix',
  payment_prefix_fin_trans: 'prefix',
  /** Files. */
  dam_service_url: 'address',
  dam_service_prefix: 'prefix',
  /** Where the platform keeps uploaded files. No call of the app names it so far. */
  bucketName: 'optional',
  /** Texts, lists and settings that the platform's editors keep. */
  voriz_base_url: 'address',
  /** Takes in what users do. */
  eventSdkBaseUrl: 'address',
  /** Name and password of the workflow, loan and payment services, as HTTP Basic writes them. */
  service_credential: 'text',

  // Chat
  /** The path of the live connection, at `accounts_base_url`. */
  websocket_path: 'text',
  /** The app's name in chats and notifications. */
  product_key: 'text',
  /** Rooms that open on a partner's page, of which the app only counts the unread. */
  matrixServer: 'address',

  // Payments and credit
  /** Hears how a payment at the gateway ended. */
  razorpay_success_base_url: 'address',
  razorpay_checkout_script_url: 'address',
  /** What follows the "@" of the address that the gateway is given for a repayment. */
  razorpay_prefill_email_domain: 'text',
  /** Who is paid when a due names nobody. */
  default_payee_organization_name: 'text',
  default_payee_organization_id: 'text',
  /** Under which name the platform keeps the loan products that are a credit line. */
  loanProductKey: 'text',
  /** Legal name and postal address, as the letter that asks for a guaranteed loan writes them. */
  loan_letter_lender: 'lines',
  loan_letter_operator: 'lines',
  /** Where the papers of the credit line are signed. */
  digioBaseUrl: 'address',
  /** Where those of a loan for a trade are signed, and where that leads back to in a browser. */
  DIGIO_BASE_URL: 'address',
  digio_redirection_url: 'address',
  /** Where a phone returns to from both. */
  digio_phone_return_url: 'address',
  /** Where the bank-statement pages return to: from a chosen bank, and from a hand-in without a choice. */
  bank_statement_return_url: 'address',
  financial_proof_return_url: 'address',

  // Pages and pictures
  /** The partner's module for trades and their chats. */
  zg_csdk: 'address',
  /** Market news. */
  zg_news_url: 'address',
  /** The module for trade documents and for inviting users. */
  transactionBaseUrl: 'address',
  /** The module in which papers are handed in to a lender. */
  loan_sdk_wrapper_url: 'address',
  /** Origins, parted by blanks, that may be handed the session when a page of theirs is framed. */
  trusted_frame_origins: 'origins',
  /** The site whose links open the app. */
  public_site_base_url: 'address',
  /** Shown by the gateway and on signing pages. */
  app_logo_url: 'address',
  /** Stands over the news of an application for credit. */
  application_status_picture_url: 'address',

  // Visits. Without an id nothing is counted or recorded.
  clarity_project_id: 'optional',
  pixel_id: 'optional',
} as const;

type SettingKey = keyof typeof SETTINGS;
export type Settings = { readonly production: boolean } & { readonly [key in SettingKey]: string };

const FORMS: Record<(typeof SETTINGS)[SettingKey], [form: RegExp, words: string]> = {
  address: [/^https:\/\/[^\s/]+(\/[^\s/]+)*$/, 'an absolute https address without "/" at its end'],
  origins: [/^https:\/\/[^\s/]+( https:\/\/[^\s/]+)*$/, 'https origins without "/" at their end, parted by blanks'],
  prefix: [/^[^\s/]+(\/[^\s/]+)*$/, 'a path without "/" at its ends'],
  text: [/^\S.*$/, 'a text'],
  lines: [/\S/, 'a text, its lines parted by "\\n"'],
  optional: [/^/, 'a text, which may be empty'],
};

/** Each setting that is missing, malformed or unknown, in one line. */
export function settingFaults(given: Record<string, unknown>): string[] {
  const asked = Object.entries(SETTINGS).flatMap(([key, kind]) => {
    const [form, words] = FORMS[kind];
    const value = given[key];
    if (value === undefined) return `${key} is missing: ${words}`;
    return typeof value === 'string' && form.test(value) ? [] : `${key} must be ${words}`;
  });
  const unknown = Object.keys(given).filter(key => !Object.hasOwn(SETTINGS, key));
  return [...asked, ...unknown.map(key => `${key} is no setting`)];
}
