/** What a build must be told: addresses without a trailing "/", prefixes without any outer "/". */
export interface Settings {
  production: boolean;
  accounts_base_url: string;
  accounts_prefix: string;
  social_network_prefix: string;
  oms_prefix: string;
  trade_prefix: string;
  lms_base_url: string;
  loan_prefix: string;
  loan_repay_base_url: string;
  razorpay_success_base_url: string;
  razorpay_checkout_script_url: string;
  razorpay_prefill_email_domain: string;
  workflow_base_url: string;
  workflow_prefix: string;
  workflow_kyc_Prefix: string;
  zoltra_pay_base_url: string;
  payment_prefix: string;
  payment_prefix_van: string;
  payment_prefix_fin_trans: string;
  dam_service_url: string;
  dam_service_prefix: string;
  bucketName: string;
  voriz_base_url: string;
  eventSdkBaseUrl: string;
  websocket_path: string;
  product_key: string;
  matrixServer: string;
  digioBaseUrl: string;
  DIGIO_BASE_URL: string;
  digio_redirection_url: string;
  loanProductKey: string;
  zg_csdk: string;
  zg_news_url: string;
  transactionBaseUrl: string;
  loan_sdk_wrapper_url: string;
  public_site_base_url: string;
  /** Origins, separated by blanks, that a framed partner page may have to be handed the session. */
  trusted_frame_origins: string;
  service_credential: string;
  /** May be empty: then nothing is loaded. */
  clarity_project_id: string;
  /** May be empty: then nothing is loaded. */
  pixel_id: string;
}
