import { categoryOf } from '../lists/categories';
import { languages } from '../lists/languages';
import { choiceOf, paymentModes } from '../lists/master-lists';
import { users } from '../people/people';
import { userIdOf } from '../people/people.seed';
import { world } from '../world';
import { COMPANIES, nthOrganizationId } from './companies';
import { profiles } from './profiles';

const LANGUAGES: Record<string, string[]> = {
  IN: ['English', 'Hindi'],
  AE: ['Arabic', 'English'],
  MY: ['Malay', 'English'],
  VN: ['Vietnamese', 'English'],
  DE: ['German', 'English'],
  SA: ['Arabic', 'English'],
};

profiles.seed(() =>
  COMPANIES.map((company, i) => {
    const owner = company.people.at(0);
    const user = owner && users.need(userIdOf(owner));
    const categories = company.categories.map(name => categoryOf(name));
    const isAbroad = company.country !== 'IN';
    return {
      organization: nthOrganizationId(i + 1),
      business_name: company.name,
      business_type: '',
      trader_type: company.trader,
      tier: company.tier,
      system_user_id: user?.registry_user_id,
      kycRequestedBy: user?._id,
      pgRequestedBy: owner?.applied ? user?._id : undefined,
      about_us:
        company.about ??
        `${company.categories.join(', ')} from ${company.town}, ${company.trader === 'Importer' ? 'bought' : 'sold'} by the container.`,
      business_started_year: company.since,
      ie_number: isAbroad ? undefined : `05880${String(10000 + i)}`,
      payment_terms: company.trader === 'Importer' ? 'At sight, by letter of credit' : '30% in advance, 70% against documents',
      owner_details: [],
      email_visibility: company.tier !== 'basic',
      phone_visibility: false,
      business_categories: [...new Set(categories.map(d => d.parent ?? d._id))],
      business_sub_categories: categories.filter(d => d.parent).map(d => d._id),
      languages_spoken: (company.languages ?? LANGUAGES[company.country]).map(name => languages.find(l => l.language_name === name)!._id),
      payment_modes: paymentModes.filter(m => ['Letter of credit', 'Bank transfer'].includes(m.payment_mode_name)).map(m => m._id),
      annual_sales_revenue: choiceOf('annual-sales-revenue', company.tier === 'basic' ? 'USD 500,000 to 1 million' : 'USD 5 to 10 million')
        ._id,
      media: [],
      shop_office: [],
      warehouse: [],
      is_warehouse_available: false,
      social_media_links: [],
      // One business has left the platform.
      doc_status: company.name === 'Moyar Husk Mills' ? 'Inactive' : 'Active',
      payment_assured: false,
      legal_type: { IN: company.people.length > 1 ? 'partnership' : 'proprietorship', MY: 'sdn-bhd' }[company.country],
      totalDirectorCount: company.people.length,
      kycStatus: owner && 'Approved',
      kycVerifiedOn: owner && world.at(-200, 'd'),
      crif_status: 'S01',
      bank_statement_action: null,
      draft_detail: null,
      report_credits: 2,
      ...owner?.profile,
    };
  }),
);
