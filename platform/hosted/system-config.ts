import { INDIA, MALAYSIA } from '@app/core/ids';
import { GUARANTEE_PRODUCT } from '../credit/credit-lines';
import { LENDER_ID, LOAN_TERMS } from '../credit/lender';
import { countryOf } from '../lists/places';
import { ORDER_CONSENT } from './legal';
import { PARTNER_URL } from './text';

const DAY = 864e5;
/** Settings of the services, by the key that the app requests. */
export const SYSTEM_CONFIG: Record<string, unknown> = {
  get 'applicable-countries-phone-otp-verification'() {
    return ['IN', 'AE', 'MY'].map(code => countryOf(code)._id);
  },
  // One reader only needs a truthy value, the other a record.
  'show-crif': { is_applicable: true },
  'order-consent': { ...ORDER_CONSENT, docscript: '{consent}' },
  'annexure-order-types': { commerce: 'goods', logistics: 'transport' },
  'pg-loan-product': [GUARANTEE_PRODUCT],
  'bank-statement-product': [{ userTypeActionName: 'bank_statement_upload' }],
  'home-page-order-filter': { skip: 0, limit: 10, documentType: ['SO', 'PO'], documentStatus: ['Initialized'] },
  'payment-lender-id': LENDER_ID,
  'tarvex-web-url': `${PARTNER_URL}/tarvex`,
  'loan-powered-by': 'Verdalis',
  // Percent.
  'default-booking-advance': 20,
  'raise-dispute-pg-order-duration': 3 * DAY,
  'loan-interest-percentage': LOAN_TERMS.INR.interest,
  // A credit line with a lower limit doesn't count as active.
  'minimum-pay-amount': 10000,
};

const singleValue = (fieldValue: unknown) => [{ fieldValue: [fieldValue] }];

/** What the app shows or hides, and the steps of its tours, by key. */
export const DISPLAY_CONFIG: Record<string, unknown> = {
  'footer-menu': { joyRideSteps: ['home', 'feed', 'trades', 'profile'] },
  'loans-dashboard-tour': { joyRideSteps: ['loan-limits', 'loan-programmes', 'your-loans'] },
  'doc-upload': singleValue(true),
  'bank-update': singleValue(true),
  'loan-range-bar': singleValue({ flag: true }),
};

/** Features that can be switched off without a new build. */
export const FEATURES = ['upi-payment', 'record-payment', 'zoltra-pay', 'net-banking', 'bulk-payment', 'doc-upload', 'net-banking-upload'];

/** The additional fields in the form of a new business, by country. */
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
