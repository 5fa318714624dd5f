import { INDIA, MALAYSIA } from '@app/core/ids';
import type { Proof, ProofKind } from '@app/records/verification';
import { idOf, registerKind } from '../world';

function proofKind(text: string, more: Partial<ProofKind> = {}): ProofKind {
  const key = text.toLowerCase().replace(/\W+/g, '_');
  return {
    text,
    icon: 'document-text-outline',
    proof_id: key,
    photo: ['front'],
    max: 0,
    is_mandatory: false,
    docType: key.toUpperCase(),
    docId: key,
    ...more,
  };
}
const proof = (documents_key: string, documents_type: string, ...documents_sub_type: ProofKind[]): Proof => ({
  documents_key,
  documents_type,
  documents_sub_type,
});

const aadhaar = proof(
  'identity_proof',
  'Proof of identity',
  proofKind('Aadhar', { icon: 'person-circle-outline', consentType: 'aadhaar', photo: ['front', 'back'], max: 12, is_mandatory: true }),
);
const pan = proof(
  'tax_proof',
  'Personal tax number',
  proofKind('Pan Card', { icon: 'card-outline', consentType: 'pan', max: 10, is_mandatory: true }),
);
const iec = proof('trade_proof', 'Import and export code', proofKind('IEC Certificate', { max: 10, is_mandatory: true }));
const businessPan = proof(
  'business_tax_proof',
  'Tax number of the business',
  proofKind('Business PAN', { icon: 'card-outline', consentType: 'pan', max: 10, is_mandatory: true }),
);
const registration = proof(
  'registration_proof',
  'Registration of the business',
  proofKind('Certificate of registration'),
  proofKind('Trade licence', { icon: 'business-outline' }),
);
const address = proof(
  'address_proof',
  'Address of the business',
  proofKind('Electricity bill', { icon: 'bulb-outline' }),
  proofKind('Rental agreement'),
);
const accounts = proof('accounts_proof', 'Accounts of the last year', proofKind('Audited accounts'));
const bank = proof('bank_proof', 'Bank account', proofKind('Cancelled cheque'), proofKind('Bank letter'));
const passport = proof(
  'identity_proof',
  'Proof of identity',
  proofKind('Passport', { icon: 'person-circle-outline' }),
  proofKind('Identity card', { photo: ['front', 'back'] }),
);

/** Whether each person has to submit this document. All others are submitted once for the whole business. */
export const isPersonal = (documents_key: string): boolean => [aadhaar, pan].some(proof => proof.documents_key === documents_key);

/** The documents that each legal type of business must submit before it may use the wallet and credit. */
const BY_LEGAL_TYPE: Record<string, Proof[]> = {
  'private-limited': [aadhaar, pan, iec],
  partnership: [aadhaar, pan, iec],
  proprietorship: [aadhaar, pan, iec],
  'sdn-bhd': [passport, registration],
  perkongsian: [passport, registration],
  'milikan-tunggal': [passport, registration],
  'limited-company': [passport, registration],
  'stock-company': [passport, registration],
  'general-partnership': [passport, registration],
  'sole-trader': [passport, registration],
};

/** What the KYC form sends besides the documents. It gets these values together with the list of documents. */
export const KYC_FORM = { userTypeActionId: 8, userType: 'TRADER', type: 'User', actionName: 'kyc_verification' };
export const legalTypeProofs = (legalType: string) => ({
  configValue: {
    documents_required: { config: BY_LEGAL_TYPE[legalType] ?? BY_LEGAL_TYPE['proprietorship'] },
    action_id: KYC_FORM.userTypeActionId,
    user_type: KYC_FORM.userType,
    type: KYC_FORM.type,
    verb_name: KYC_FORM.actionName,
    mandatory_doc_pres_check: true,
  },
});

/** The documents that prove that a business exists, in the countries that have their own. */
const BY_COUNTRY: Record<string, Proof[]> = {
  [INDIA]: [businessPan, iec, registration],
  [MALAYSIA]: [registration, address],
};

/** The documents that a business submits on its own page, or to have its payments assured. */
export function countryProofs(type: string, country: string) {
  if (type === 'payment')
    return {
      config: [accounts, bank],
      description: 'Two documents show that your business can pay. We check them within two working days.',
    };
  return {
    config: BY_COUNTRY[country] ?? [registration],
    description: 'These documents prove that your business exists. Others see only that we have checked them.',
  };
}

/** What a person consents to before a document is checked with the authority that issued it. */
export const CONSENTS: Record<string, string> = {
  aadhaar:
    'I agree that my Aadhaar number is used once to check my identity with the issuing authority. The number is stored in masked form and is passed on to the lender only.',
  pan: 'I agree that this PAN is compared with the records of the income tax department to check the name of the holder.',
};
registerKind('consent-text', 44);
export const consentId = (type: string): string => idOf('consent-text', Object.keys(CONSENTS).indexOf(type) + 1);
