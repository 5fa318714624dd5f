import type { Words } from '@app/records/lists';

/** The fields of the platform's form for a bank account. */
export default {
  'bank-accountHolderName': ['Name of the account holder', 'खाताधारक का नाम', 'Nama pemegang akaun'],
  'bank-accountNumber': ['Account number', 'खाता नंबर', 'Nombor akaun'],
  'bank-bankCode': ['Bank code (IFSC or SWIFT)', 'बैंक कोड (IFSC या SWIFT)', 'Kod bank (IFSC atau SWIFT)'],
  'bank-bankName': ['Bank', 'बैंक', 'Bank'],
  'bank-currency': ['Currency', 'करेंसी', 'Mata wang'],
  'bank-lineItems': ['More details', 'और जानकारी', 'Butiran lain'],
} satisfies Words;
