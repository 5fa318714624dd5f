/**
 * All settings that a build needs, with their formats. An "address" is an absolute https address without "/" at the
 * end. "origins" are those of pages that may receive the session. A "prefix" is appended to an address and has no "/"
 * at either end. "lines" are one or more lines of text. An "optional" setting may be empty.
 */
export const SETTINGS = {
  // The platform's services. `core/back-end.ts` appends the prefixes to these addresses.
  accounts_base_url: 'address',
  accounts_prefix: 'prefix',
  social_network_prefix: 'prefix',
  oms_prefix: 'prefix',
  trade_prefix: 'prefix',
  /** Returns how much a business can borrow. */
  lms_base_url: 'address',
  loan_prefix: 'prefix',
  /** Accepts repayments at the payment gateway. */
  loan_repay_base_url: 'address',
  workflow_base_url: 'address',
  workflow_prefix: 'prefix',
  workflow_kyc_Prefix: 'prefix',
  /** The wallet, with its own workflow engine, virtual accounts and transactions. */
  zoltra_pay_base_url: 'address',
  payment_prefix: 'prefix',
  payment_prefix_van: 'prefix',
  payment_prefix_fin_trans: 'prefix',
  /** File storage. */
  dam_service_url: 'address',
  dam_service_prefix: 'prefix',
  /** The storage bucket of uploaded files. No request of the app contains it so far. */
  bucketName: 'optional',
  /** The texts, lists and settings that the platform's editors maintain. */
  voriz_base_url: 'address',
  /** Receives analytics events. */
  eventSdkBaseUrl: 'address',
  /** User name and password for the workflow, loan and payment services, encoded as for HTTP Basic authentication. */
  service_credential: 'text',

  // Chat
  /** The path of the WebSocket, at `accounts_base_url`. */
  websocket_path: 'text',
  /** The app's name in chats and notifications. */
  product_key: 'text',
  /** The server of chat rooms that open on a partner's page. The app only counts their unread messages. */
  matrixServer: 'address',

  // Payments and credit
  /** Receives the result of each payment at the gateway. */
  razorpay_success_base_url: 'address',
  razorpay_checkout_script_url: 'address',
  /** The domain of the email address that the gateway receives for a repayment. */
  razorpay_prefill_email_domain: 'text',
  /** The recipient of a payment if the record of the debt names none. */
  default_payee_organization_name: 'text',
  default_payee_organization_id: 'text',
  /** The key of those loan products that are a credit line. */
  loanProductKey: 'text',
  /** Legal names and postal addresses for the letter that requests a guaranteed loan. */
  loan_letter_lender: 'lines',
  loan_letter_operator: 'lines',
  /** The page on which the documents of the credit line are signed. */
  digioBaseUrl: 'address',
  /** The page on which documents of a trade loan are signed, and the address to which it returns in a browser. */
  DIGIO_BASE_URL: 'address',
  digio_redirection_url: 'address',
  /** The address to which both signing pages return on a phone. */
  digio_phone_return_url: 'address',
  /** The addresses to which the bank statement pages return: after the user chose a bank, and after a submission without a choice. */
  bank_statement_return_url: 'address',
  financial_proof_return_url: 'address',

  // Pages and pictures
  /** The partner's module for trades and their chats. */
  zg_csdk: 'address',
  /** Market news. */
  zg_news_url: 'address',
  /** The module for trade documents and for inviting users. */
  transactionBaseUrl: 'address',
  /** The module for submitting documents to a lender. */
  loan_sdk_wrapper_url: 'address',
  /** Origins, separated by spaces, whose pages may receive the session when they are shown in an iframe. */
  trusted_frame_origins: 'origins',
  /** The site whose links open the app. */
  public_site_base_url: 'address',
  /** Shown by the gateway and on signing pages. */
  app_logo_url: 'address',
  /** The picture above the status of a credit application. */
  application_status_picture_url: 'address',

  // Usage statistics. Without an id, nothing is counted or recorded.
  clarity_project_id: 'optional',
  pixel_id: 'optional',
} as const;

type SettingKey = keyof typeof SETTINGS;
export type Settings = { readonly production: boolean } & { readonly [key in SettingKey]: string };

const FORMS: Record<(typeof SETTINGS)[SettingKey], [form: RegExp, words: string]> = {
  address: [/^https:\/\/[^\s/]+(\/[^\s/]+)*$/, 'an absolute https address without "/" at its end'],
  origins: [/^https:\/\/[^\s/]+( https:\/\/[^\s/]+)*$/, 'https origins without "/" at their end, separated by spaces'],
  prefix: [/^[^\s/]+(\/[^\s/]+)*$/, 'a path without "/" at its ends'],
  text: [/^\S.*$/, 'a text'],
  lines: [/\S/, 'a text, its lines separated by "\\n"'],
  optional: [/^/, 'a text, which may be empty'],
};

/** One line for each setting that is missing, malformed or unknown. */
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
