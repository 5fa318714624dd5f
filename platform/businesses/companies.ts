import { idOf } from '../world';
import { type OrganizationRow, organizations } from './organizations';
import { type Person, SITUATIONS } from './situations';

/**
 * The seeded businesses as plain data: first twelve with a story, whose orders, chats and products fit together, then generated ones that
 * fill the lists. Some of the generated ones belong to the accounts of `SITUATIONS`. The tables of users, organisations and profiles are
 * built from this.
 */
interface Company {
  name: string;
  country: string;
  town: string;
  /** Its trader type, such as "Importer". "FF" is a freight forwarder. */
  trader: string;
  tier: 'basic' | 'silver' | 'gold';
  /** The names of its categories. */
  categories: string[];
  /** The first one is the primary user. Empty while the business waits to be claimed. */
  people: Person[];
  domain: string;
  since: number;
  street: string;
  pin: string;
  about?: string;
  languages?: string[];
}

const STORY_COMPANIES: Company[] = [
  {
    name: 'Kaveri Agro Exports',
    country: 'IN',
    town: 'Erode',
    trader: 'Exporter',
    tier: 'basic',
    categories: ['Turmeric', 'Cumin', 'Dried chilli'],
    people: [
      { name: 'Meena Ravichandran', user: { recent_searches: ['turmeric', 'Qasr Al Barakah', 'black pepper', 'Jebel Ali', 'cumin seed'] } },
      { name: 'Karthik Ravichandran', user: { user_kyc_status: null } },
    ],
    domain: 'kaveriagro.test',
    since: 2012,
    street: '18 Turmeric Market Road',
    pin: '638001',
    about:
      'We buy turmeric, cumin and chilli from 240 growers around Erode, clean and polish it in our own mill, and ship by the container.',
  },
  {
    name: 'Deccan Harvest Exports',
    country: 'IN',
    town: 'Hyderabad',
    trader: 'Exporter',
    tier: 'silver',
    categories: ['Basmati rice', 'Onion', 'Raw cotton'],
    people: [{ name: 'Venkat Pusapati' }],
    domain: 'deccanharvest.test',
    since: 2006,
    street: '5 Godown Lane, Begum Bazaar',
    pin: '500012',
    about: 'Rice, onion and cotton from the Deccan, packed under your own brand. Two mills, 60 containers a month.',
  },
  {
    name: 'Malabar Crest Spices',
    country: 'IN',
    town: 'Kochi',
    trader: 'Exporter',
    tier: 'silver',
    categories: ['Black pepper', 'Turmeric'],
    people: [{ name: 'Anila Kurian' }],
    domain: 'malabarcrest.test',
    since: 1998,
    street: '41 Jew Town Road, Mattancherry',
    pin: '682002',
    about: 'Garbled black pepper and turmeric from the Malabar hills, with our own laboratory for moisture and density.',
  },
  {
    name: 'Thirumalai Agro Mills',
    country: 'IN',
    town: 'Tirupati',
    trader: 'Supplier',
    tier: 'basic',
    categories: ['Groundnut oil', 'Black pepper', 'Dried chilli'],
    people: [{ name: 'Suresh Naidu' }],
    domain: 'thirumalaimills.test',
    since: 2003,
    street: '7 Renigunta Industrial Estate',
    pin: '517506',
    about: 'Oil mill and spice cleaning plant. We supply exporters and packers in the south of India.',
  },
  {
    name: 'Wayanad Hill Produce',
    country: 'IN',
    town: 'Kozhikode',
    trader: 'Exporter',
    tier: 'basic',
    categories: ['Black pepper', 'Turmeric'],
    people: [{ name: 'Fathima Rasheed' }],
    domain: 'wayanadhill.test',
    since: 2018,
    street: '22 Valiyangadi',
    pin: '673001',
    about: 'Pepper and turmeric of small hill farms, traceable to the village.',
  },
  {
    name: 'Palar Dry Fruit Imports',
    country: 'IN',
    town: 'Chennai',
    trader: 'Importer',
    tier: 'basic',
    categories: ['Cashew kernels', 'Black pepper', 'Basmati rice'],
    people: [
      { name: 'Divya Raghunathan', applied: true, profile: { bank_statement_action: 'Submitted', payment_assured: true } },
      { name: 'Arun Prakash', user: { user_kyc_status: 'Not Required' } },
    ],
    domain: 'palardryfruit.test',
    since: 2010,
    street: '63 Godown Street, George Town',
    pin: '600001',
    about: 'We import cashew and dry fruit and sell to 300 shops and sweet makers in Tamil Nadu.',
  },
  {
    name: 'Qasr Al Barakah Foodstuff Trading LLC',
    country: 'AE',
    town: 'Dubai',
    trader: 'Importer',
    tier: 'silver',
    categories: ['Turmeric', 'Cumin', 'Chickpeas', 'Lentils', 'Almonds', 'Dates'],
    people: [
      {
        name: 'Omar Al Suwaidan',
        profile: { business_score: 742, payment_assured: true },
      },
    ],
    domain: 'qasralbarakah.test',
    languages: ['Arabic', 'English', 'Hindi'],
    since: 2009,
    street: 'Warehouse 14, Street 22, Al Quoz 3',
    pin: '',
    about:
      'Importer and distributor of spices, pulses and dry fruit, with a 2,400 m² store in Al Quoz. We buy by the container and pay at sight.',
  },
  {
    name: 'Selat Maju Trading Sdn Bhd',
    country: 'MY',
    town: 'Port Klang',
    trader: 'Importer',
    tier: 'basic',
    categories: ['Black pepper', 'Basmati rice', 'Cashew kernels'],
    people: [
      { name: 'Nurul Izzati Harun', user: { isEnabledFS: true }, profile: { totalDirectorCount: 4 } },
      { name: 'Wei Chuan Lim', user: { onfido_kyc_status: 'Pending' } },
    ],
    domain: 'selatmaju.test',
    since: 2014,
    street: '9 Jalan Kem',
    pin: '42000',
    about: 'Pepper, rice and nuts for food makers in Selangor and Johor.',
  },
  {
    name: 'Arus Teduh Freight Sdn Bhd',
    country: 'MY',
    town: 'Penang',
    trader: 'FF',
    tier: 'basic',
    categories: ['Spices', 'Nuts and dry fruit'],
    people: [{ name: 'Siewling Tan' }],
    domain: 'arusteduh.test',
    since: 2011,
    street: '120 Lebuh Pantai',
    pin: '10300',
    about: 'Sea and air freight between India, the Gulf and the Strait of Malacca, with customs clearance at both ends.',
  },
  {
    name: 'Trà Lĩnh Kernel Co., Ltd',
    country: 'VN',
    town: 'Đồng Xoài',
    trader: 'Exporter',
    tier: 'silver',
    categories: ['Cashew kernels', 'Black pepper'],
    people: [{ name: 'Ha Nguyễn Thu' }],
    domain: 'tralinh.test',
    since: 2008,
    street: '86 Phú Riềng Đỏ',
    pin: '830000',
    about: 'Cashew kernels W240 to W450 and pepper, vacuum packed in our own plant.',
  },
  {
    name: 'Morgensiel Handelskontor GmbH',
    country: 'DE',
    town: 'Hamburg',
    trader: 'Importer',
    tier: 'basic',
    categories: ['Nutmeg', 'Black pepper', 'Cashew kernels'],
    people: [{ name: 'Jonas Wübbena', user: { onfido_kyc_status: null }, profile: { kycStatus: undefined } }],
    domain: 'morgensiel.test',
    since: 1987,
    street: 'Brooktorkai 11',
    pin: '20457',
    about: 'Spices and nuts for mills and roasters in the north of Germany.',
  },
  {
    name: 'Najd Provisions Est.',
    country: 'SA',
    town: 'Dammam',
    trader: 'Importer',
    tier: 'gold',
    categories: ['Basmati rice', 'Cardamom', 'Turmeric'],
    people: [{ name: 'Saad Al Dakhil' }],
    domain: 'najdprovisions.test',
    since: 2001,
    street: 'King Khalid Street 240',
    pin: '32241',
    about: 'Rice and spices for supermarkets in the Eastern Province. We contract by the season.',
  },
];

/** What the generated businesses of a country are made of. Their names combine one word of `first`, `middle` and `end`. */
interface CompanyGroup {
  first: string[];
  middle: string[];
  end: string[];
  /** The town of the businesses with each first name, and its postcode. */
  towns: string[];
  pins: string[];
  road: string;
  trader: string;
  /** The categories of the first business, the second one and so on, then again from the start. */
  categories: string[][];
  people: string[];
}

const combine = (a: string[], b: string[]): string[] => a.flatMap(x => b.map(y => `${x} ${y}`));

const COMPANY_GROUPS: Record<'IN' | 'AE' | 'MY' | 'VN' | 'DE', CompanyGroup> = {
  IN: {
    first: ['Noyyal', 'Moyar', 'Kabini', 'Sileru', 'Sharavi', 'Manjira'],
    middle: ['Grain', 'Husk', 'Kernel'],
    end: ['Exports', 'Mills'],
    towns: ['Coimbatore', 'Salem', 'Mysuru', 'Visakhapatnam', 'Shivamogga', 'Hyderabad'],
    pins: ['641001', '636001', '570001', '530001', '577201', '500003'],
    road: 'Market Road',
    trader: 'Exporter',
    categories: [
      ['Basmati rice', 'Maize'],
      ['Groundnut oil', 'Sesame oil'],
      ['Cashew kernels', 'Turmeric'],
      ['TMT bars'],
      ['Black pepper', 'Cumin'],
    ],
    people: combine(
      ['Lakshmi', 'Ravi', 'Sunita', 'Imran', 'Gowri', 'Prakash', 'Nisha', 'Harish', 'Deepa'],
      ['Pillai', 'Shetty', 'Gowda', 'Patil'],
    ),
  },
  AE: {
    first: ['Wadi Sifr', 'Khor Zafra'],
    middle: ['Foodstuff', 'Provisions', 'Metals', 'General'],
    end: ['Trading LLC'],
    towns: ['Sharjah', 'Dubai'],
    pins: ['', ''],
    road: 'Harbour Road',
    trader: 'Importer',
    categories: [
      ['Turmeric', 'Basmati rice'],
      ['Lentils', 'Chickpeas'],
      ['TMT bars', 'Hot rolled coils'],
      ['Cashew kernels', 'Onion'],
    ],
    people: combine(['Khalid', 'Mariam', 'Yousef', 'Huda'], ['Al Marzam', 'Al Ghazal']),
  },
  MY: {
    first: ['Tasik Embun', 'Sungai Lintang'],
    middle: ['Niaga', 'Hasil', 'Rempah'],
    end: ['Sdn Bhd'],
    towns: ['Shah Alam', 'Johor Bahru'],
    pins: ['40000', '80000'],
    road: 'Harbour Road',
    trader: 'Importer',
    categories: [['Basmati rice', 'Onion'], ['Cashew kernels'], ['Black pepper', 'Dried chilli']],
    people: combine(['Aminah', 'Hafiz', 'Mei Ling'], ['Yusof', 'Rahman']),
  },
  VN: {
    first: ['Suối Lam', 'Bến Sậy'],
    middle: ['Kernel', 'Pepper', 'Cashew'],
    end: ['JSC'],
    towns: ['Biên Hòa', 'Pleiku'],
    pins: ['810000', '600000'],
    road: 'Harbour Road',
    trader: 'Exporter',
    categories: [['Cashew kernels'], ['Black pepper'], ['Cashew kernels', 'Raw cashew nuts']],
    people: combine(['Linh', 'Minh', 'Trang'], ['Phạm', 'Đặng']),
  },
  DE: {
    first: ['Birkensiel', 'Lindenkai'],
    middle: ['Gewürz', 'Nuss'],
    end: ['GmbH'],
    towns: ['Bremen', 'Lübeck'],
    pins: ['28195', '23552'],
    road: 'Am Speicher',
    trader: 'Importer',
    categories: [
      ['Black pepper', 'Turmeric'],
      ['Cashew kernels', 'Almonds'],
    ],
    people: combine(['Frauke', 'Henning'], ['Ahrens', 'Petersen']),
  },
};

const toDomainName = (text: string): string =>
  text
    .replaceAll('đ', 'd')
    .replaceAll('Đ', 'D')
    .normalize('NFD')
    .replace(/[^a-z0-9]/gi, '')
    .toLowerCase();

/** Businesses registered under a phone number, waiting for their owners to claim them. */
export const UNCLAIMED = ['Sharavi Grain Exports', 'Sharavi Grain Mills'];
/** Businesses that no account may own and no list shows: the unclaimed ones, and one that has left the platform. */
const HIDDEN = [...UNCLAIMED, 'Moyar Husk Mills'];

function generateCompanies(): Company[] {
  const companies: Company[] = [];
  const unassigned = [...SITUATIONS];
  for (const [country, group] of Object.entries(COMPANY_GROUPS)) {
    const names = combine(group.first, combine(group.middle, group.end));
    names.forEach((name, i) => {
      const n = companies.length;
      const town = group.first.findIndex(first => name.startsWith(first));
      // The next account of this country gets this business.
      const situation = HIDDEN.includes(name) ? -1 : unassigned.findIndex(people => (people[0].country ?? 'IN') === country);
      const accounts = situation < 0 ? undefined : unassigned.splice(situation, 1)[0];
      companies.push({
        name,
        country,
        town: group.towns[town],
        trader: group.trader,
        tier: 'basic',
        categories: group.categories[i % group.categories.length],
        people: UNCLAIMED.includes(name) ? [] : (accounts ?? [{ name: group.people[i] }]),
        domain: `${toDomainName(name)}.test`,
        since: 1990 + ((n * 7) % 34),
        street: `${4 + ((n * 13) % 90)} ${group.road}`,
        pin: group.pins[town],
      });
    });
  }
  if (unassigned.length) throw new Error(`No business is left for ${unassigned[0][0].account}`);
  // A third of the businesses is silver. Those of accounts stay basic, as `SITUATIONS` says.
  companies
    .filter(c => !c.people[0]?.account && !HIDDEN.includes(c.name))
    .slice(0, companies.length / 3)
    .forEach(c => (c.tier = 'silver'));
  return companies;
}

export const COMPANIES: readonly Company[] = [...STORY_COMPANIES, ...generateCompanies()];

/** The generated businesses that lists may show. Those that belong to no account come first. */
export const GENERATED_COMPANIES: readonly Company[] = COMPANIES.slice(STORY_COMPANIES.length)
  .filter(c => !HIDDEN.includes(c.name))
  .sort((a, b) => Number(!!a.people[0].account) - Number(!!b.people[0].account));

/** A business by its seeded name, even if it has been renamed since. */
export const organizationOf = (name: string): OrganizationRow => {
  const index = COMPANIES.findIndex(company => company.name === name);
  if (index < 0) throw new Error(`No organization ${name}`);
  return organizations.need(nthOrganizationId(index + 1));
};
/** The id of a business by its position in the seeds, for seeds that use many businesses. */
export const nthOrganizationId = (n: number): string => idOf('organization', n);
