import type { Settings } from './settings';

// The local platform serves the app and answers its calls on one address, so every address starts where the page came from.
const here = globalThis.location?.origin ?? 'http://localhost';
// Framed partner pages live on another origin than the app, as they do outside development.
const partner = here.replace('localhost', '127.0.0.1') + '/partner';

export const environment: Settings = {
  production: false,
  accounts_base_url: here,
  accounts_prefix: 'accounts',
  social_network_prefix: 'network',
  oms_prefix: 'oms',
  trade_prefix: 'trade',
  lms_base_url: `${here}/lms`,
  loan_prefix: 'loans',
  loan_repay_base_url: `${here}/repay`,
  razorpay_success_base_url: `${here}/gateway`,
  razorpay_checkout_script_url: `${here}/partner/checkout.js`,
  razorpay_prefill_email_domain: 'example.test',
  workflow_base_url: `${here}/workflow`,
  workflow_prefix: 'engine',
  workflow_kyc_Prefix: 'kyc',
  zoltra_pay_base_url: `${here}/pay`,
  payment_prefix: 'wallet',
  payment_prefix_van: 'van',
  payment_prefix_fin_trans: 'transactions',
  dam_service_url: here,
  dam_service_prefix: 'dam',
  bucketName: 'local',
  voriz_base_url: `${here}/hosted`,
  eventSdkBaseUrl: `${here}/events`,
  websocket_path: '/chat-socket',
  product_key: 'local',
  matrixServer: `${here}/matrix`,
  digioBaseUrl: `${partner}/sign`,
  DIGIO_BASE_URL: `${partner}/digio`,
  digio_redirection_url: `${here}/digio-processing`,
  loanProductKey: 'pg-loan-product',
  zg_csdk: `${partner}/trades`,
  zg_news_url: `${partner}/news`,
  transactionBaseUrl: `${partner}/transactions`,
  loan_sdk_wrapper_url: `${partner}/loan-sdk`,
  public_site_base_url: here,
  trusted_frame_origins: new URL(partner).origin,
  service_credential: 'bG9jYWw6bG9jYWw=',
  clarity_project_id: '',
  pixel_id: '',
};
