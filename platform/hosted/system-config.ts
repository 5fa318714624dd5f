import { INDIA, MALAYSIA } from '@app/core/ids';
import { GUARANTEE_PRODUCT } from '../credit/credit-lines';
import { LENDER_ID, TERMS } from '../credit/lender';

const DAY = 864e5;
/** Settings of the services, by the key under which the app asks for them. */
export const SYSTEM_CONFIG: Record<string, unknown> = {
  'applicable-countries-phone-otp-verification': [INDIA, MALAYSIA],
  // Truthy for one reader, a record for the other.
  'show-crif': { is_applicable: true },
  'order-consent': {
    docname: 'Order consent',
    doctype: 'consent',
    docversion: '4',
    docscript: '{consent}',
  },
  'annexure-order-types': { commerce: 'goods', logistics: 'transport' },
  'pg-loan-product': [GUARANTEE_PRODUCT],
  'bank-statement-product': [{ userTypeActionName: 'bank_statement_upload' }],
  'home-page-order-filter': { skip: 0, limit: 10, documentType: ['SO', 'PO'], documentStatus: ['Initialized'] },
  'payment-lender-id': LENDER_ID,
  'tarvex-web-url': '{partner}/tarvex',
  'loan-powered-by': 'Verdalis',
  'default-booking-advance': 20,
  'raise-dispute-pg-order-duration': 3 * DAY,
  'loan-interest-percentage': TERMS.INR.interest,
  'minimum-pay-amount': 10000,
};

const one = (fieldValue: unknown) => [{ fieldValue: [fieldValue] }];

/** What the app shows or leaves out, by key. */
export const DISPLAY_CONFIG: Record<string, unknown> = {
  'footer-menu': { joyRideSteps: ['home', 'feed', 'trades', 'profile'] },
  'loans-dashboard-tour': { joyRideSteps: ['loan-limits', 'loan-programmes', 'your-loans'] },
  'doc-upload': one(true),
  'bank-update': one(true),
  'loan-range-bar': one({ flag: true }),
};

/** Functions that can be switched off without a new build. */
export const FEATURES = ['upi-payment', 'record-payment', 'zoltra-pay', 'net-banking', 'bulk-payment', 'doc-upload', 'net-banking-upload'];

/** What the form of a new business asks besides the usual, by country. */
export const COUNTRY_FIELDS: Record<string, { field: string; isRequired: boolean; split?: boolean }[]> = {
  [INDIA]: [
    { field: 'iec-number', isRequired: false },
    { field: 'pan', isRequired: true },
  ],
  [MALAYSIA]: [
    { field: 'registration-no', isRequired: true },
    { field: 'nric', isRequired: false },
    { field: 'sst', isRequired: false, split: true },
    { field: 'tin', isRequired: false, split: true },
  ],
};
