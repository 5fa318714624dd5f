import type { UserRow } from '../people/people';
import type { OrganizationRow } from './organizations';
import type { ProfileRow } from './profiles';

/** A user of a seeded business, with the fields in which their records differ from the usual ones. */
export interface Person {
  name: string;
  /** The name to sign in with; without it, the first name at the domain of the business. */
  account?: string;
  country?: 'AE' | 'MY';
  /** A second business that this person works for. */
  secondBusiness?: string;
  /** Whether this person has applied for the credit line of the business. */
  applied?: boolean;
  user?: Partial<UserRow>;
  organization?: Partial<OrganizationRow>;
  profile?: Partial<ProfileRow>;
}

/** A person whose KYC has this status, in a business that has sent its bank statement. */
const withKyc = (kycStatus: string) => ({
  user: { user_kyc_status: kycStatus },
  profile: { kycStatus, bank_statement_action: 'Submitted' },
});
const malaysian = (account: string, name: string): Person[] => [
  {
    account,
    name,
    country: 'MY',
    user: { user_kyc_status: null, onfido_kyc_status: null },
    profile: { kycStatus: undefined, kycRequestedBy: undefined, totalDirectorCount: undefined },
  },
];

/**
 * Accounts that show one special situation each: `name@demo.test`. Each has a business of its own, so that no test disturbs another. Unless
 * said otherwise that business is an Indian exporter of the tier Basic with its KYC approved. Accounts in one inner list share a business,
 * and the first one is its primary user. Where a comment names a file, the situation comes from the records in that file.
 */
export const SITUATIONS: Person[][] = [
  [{ account: 'captcha', name: 'Gayatri Menon', user: { captcha: true } }],
  [{ account: 'groups', name: 'Farhan Qureshi', secondBusiness: 'Khor Zafra General Trading LLC' }],
  [
    {
      account: 'invited',
      name: 'Jyoti Bhandari',
      organization: { organization_city: undefined, organization_pin_code: null },
      profile: { data_create_mode: 'invited', trader_type: 'Importer', ie_number: undefined },
    },
  ],
  [{ account: 'lines', name: 'Manoj Kulkarni', profile: { business_categories: [], business_sub_categories: [] } }],
  // A trader type that no form offers.
  [{ account: 'broker', name: 'Padma Hegde', profile: { trader_type: 'Manufacturer' } }],
  [{ account: 'both', name: 'Sameer Wagle', profile: { trader_type: 'Both' } }],
  [{ account: 'terms', name: 'Varsha Bhat', user: { terms_version: undefined } }],
  [{ account: 'noname', name: 'Anand Kamath', user: { unnamed: true } }],
  // Its weekly allowances are used up (`tiers.seed.ts`).
  [{ account: 'spent', name: 'Chitra Nambiar' }],
  // Its business page is almost empty.
  [
    {
      account: 'basic',
      name: 'Irfan Sait',
      organization: {
        organization_address_line1: '',
        organization_pin_code: null,
        organization_city: undefined,
        organization_state: undefined,
      },
      profile: {
        about_us: '',
        business_started_year: null,
        ie_number: undefined,
        languages_spoken: [],
        payment_modes: [],
        payment_terms: '',
        annual_sales_revenue: undefined,
        report_credits: 0,
      },
    },
  ],
  [{ account: 'pending', name: 'Leela Desai', profile: { change_request: 'edit-profile' } }],
  // The credit bureau still has questions.
  [{ account: 'bureau', name: 'Mohan Rane', profile: { crif_status: 'S11' } }],
  // Has neither a wallet nor any document yet.
  [
    {
      account: 'start',
      name: 'Naveen Acharya',
      user: { user_kyc_status: null },
      organization: { organization_transaction_phone_number: undefined },
      profile: { kycStatus: undefined, kycRequestedBy: undefined, legal_type: undefined, totalDirectorCount: undefined },
    },
  ],
  [{ account: 'kyc-pending', name: 'Pooja Salvi', applied: true, ...withKyc('Pending') }],
  [{ account: 'kyc-rejected', name: 'Rajan Thomas', applied: true, ...withKyc('Rejected') }],
  // The lender has rejected its bank statement (`credit-checks.seed.ts`).
  [{ account: 'bank-rejected', name: 'Shalini Bose', ...withKyc('Approved') }],
  // Has to confirm that nothing is left to pay for two orders (`orders.seed.ts`).
  [{ account: 'ack', name: 'Tarun Mistry', profile: { trader_type: 'Importer' } }],
  // The steps of the credit line, from the start to the signature (`credit-lines.seed.ts`).
  [{ account: 'pg-new', name: 'Uma Shankar' }],
  [{ account: 'pg-ready', name: 'Yusuf Merchant', profile: { bank_statement_action: 'Skipped' } }],
  [{ account: 'pg-pending', name: 'Bhavna Joshi', applied: true, ...withKyc('Approved') }],
  [
    { account: 'pg-sign', name: 'Ganesh Murthy', applied: true, ...withKyc('Approved') },
    { account: 'pg-colleague', name: 'Rekha Murthy', user: { user_kyc_status: 'Not Required' } },
  ],
  [{ account: 'pg-expired', name: 'Dinesh Solanki', applied: true, ...withKyc('Approved') }],
  [{ account: 'pg-unsent', name: 'Asha Pereira', applied: true, ...withKyc('Approved') }],
  // Lenders offer it no credit (`credit-lines.seed.ts`).
  [{ account: 'nocredit', name: 'Vikram Sethi' }],
  [
    { account: 'partner2', name: 'Kavya Chandran', profile: { legal_type: 'partnership', totalDirectorCount: 2 } },
    { account: 'director2', name: 'Suraj Chandran', user: { user_kyc_status: 'Not Required' } },
  ],
  [
    { account: 'partner3', name: 'Meera Dutta', profile: { legal_type: 'partnership', totalDirectorCount: 2 } },
    { account: 'director3', name: 'Rohan Dutta', user: { user_kyc_status: 'Rejected' } },
  ],
  // Its lender asks for two more documents (`lender-papers.seed.ts`).
  [{ account: 'docs', name: 'Zoya Khan', applied: true, ...withKyc('Approved') }],
  // The same steps outside India, where directors prove their identity (`credit-lines.seed.ts`).
  malaysian('my-new', 'Azlan Hamid'),
  malaysian('my-draft', 'Sarah Chong'),
  malaysian('my-pending', 'Ravi Subramaniam'),
  malaysian('my-rejected', 'Hana Ismail'),
];
