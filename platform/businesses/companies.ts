import { idOf } from '../world';
import { type OrganizationRow, organizations } from './organizations';
import { type Person, SITUATIONS } from './situations';

/**
 * Who trades here, as plain data: the twelve businesses of the stories, then the cast that fills the lists. Some of the
 * cast belong to an account that shows a special situation. The tables of users, organisations and profiles are made of this.
 */
export interface Company {
  name: string;
  country: string;
  town: string;
  trader: string;
  tier: 'basic' | 'silver' | 'gold';
  /** Categories, by their names. */
  deals: string[];
  /** The first one is its primary user. Nobody, while it waits to be claimed. */
  people: Person[];
  domain: string;
  since: number;
  street: string;
  pin: string;
  about?: string;
  languages?: string[];
}

const STORIES: Company[] = [
  {
    name: 'Kaveri Agro Exports',
    country: 'IN',
    town: 'Erode',
    trader: 'Exporter',
    tier: 'basic',
    deals: ['Turmeric', 'Cumin', 'Dried chilli'],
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
    deals: ['Basmati rice', 'Onion', 'Raw cotton'],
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
    deals: ['Black pepper', 'Turmeric'],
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
    deals: ['Groundnut oil', 'Black pepper', 'Dried chilli'],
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
    deals: ['Black pepper', 'Turmeric'],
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
    deals: ['Cashew kernels', 'Black pepper', 'Basmati rice'],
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
    deals: ['Turmeric', 'Cumin', 'Chickpeas', 'Lentils', 'Almonds', 'Dates'],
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
    deals: ['Black pepper', 'Basmati rice', 'Cashew kernels'],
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
    deals: ['Spices', 'Nuts and dry fruit'],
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
    deals: ['Cashew kernels', 'Black pepper'],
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
    deals: ['Nutmeg', 'Black pepper', 'Cashew kernels'],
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
    deals: ['Basmati rice', 'Cardamom', 'Turmeric'],
    people: [{ name: 'Saad Al Dakhil' }],
    domain: 'najdprovisions.test',
    since: 2001,
    street: 'King Khalid Street 240',
    pin: '32241',
    about: 'Rice and spices for supermarkets in the Eastern Province. We contract by the season.',
  },
];

interface Troupe {
  first: string[];
  middle: string[];
  end: string[];
  towns: string[];
  trader: string;
  deals: string[][];
  people: string[];
  pins: string[];
}

const each = (a: string[], b: string[]): string[] => a.flatMap(x => b.map(y => `${x} ${y}`));

const TROUPES: Record<'IN' | 'AE' | 'MY' | 'VN' | 'DE', Troupe> = {
  IN: {
    first: ['Noyyal', 'Moyar', 'Kabini', 'Sileru', 'Sharavi', 'Manjira'],
    middle: ['Grain', 'Husk', 'Kernel'],
    end: ['Exports', 'Mills'],
    towns: ['Coimbatore', 'Salem', 'Mysuru', 'Visakhapatnam', 'Shivamogga', 'Hyderabad'],
    pins: ['641001', '636001', '570001', '530001', '577201', '500003'],
    trader: 'Exporter',
    deals: [
      ['Basmati rice', 'Maize'],
      ['Groundnut oil', 'Sesame oil'],
      ['Cashew kernels', 'Turmeric'],
      ['TMT bars'],
      ['Black pepper', 'Cumin'],
    ],
    people: each(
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
    trader: 'Importer',
    deals: [
      ['Turmeric', 'Basmati rice'],
      ['Lentils', 'Chickpeas'],
      ['TMT bars', 'Hot rolled coils'],
      ['Cashew kernels', 'Onion'],
    ],
    people: each(['Khalid', 'Mariam', 'Yousef', 'Huda'], ['Al Marzam', 'Al Ghazal']),
  },
  MY: {
    first: ['Tasik Embun', 'Sungai Lintang'],
    middle: ['Niaga', 'Hasil', 'Rempah'],
    end: ['Sdn Bhd'],
    towns: ['Shah Alam', 'Johor Bahru'],
    pins: ['40000', '80000'],
    trader: 'Importer',
    deals: [['Basmati rice', 'Onion'], ['Cashew kernels'], ['Black pepper', 'Dried chilli']],
    people: each(['Aminah', 'Hafiz', 'Mei Ling'], ['Yusof', 'Rahman']),
  },
  VN: {
    first: ['Suối Lam', 'Bến Sậy'],
    middle: ['Kernel', 'Pepper', 'Cashew'],
    end: ['JSC'],
    towns: ['Biên Hòa', 'Pleiku'],
    pins: ['810000', '600000'],
    trader: 'Exporter',
    deals: [['Cashew kernels'], ['Black pepper'], ['Cashew kernels', 'Raw cashew nuts']],
    people: each(['Linh', 'Minh', 'Trang'], ['Phạm', 'Đặng']),
  },
  DE: {
    first: ['Birkensiel', 'Lindenkai'],
    middle: ['Gewürz', 'Nuss'],
    end: ['GmbH'],
    towns: ['Bremen', 'Lübeck'],
    pins: ['28195', '23552'],
    trader: 'Importer',
    deals: [
      ['Black pepper', 'Turmeric'],
      ['Cashew kernels', 'Almonds'],
    ],
    people: each(['Frauke', 'Henning'], ['Ahrens', 'Petersen']),
  },
};

const plain = (text: string): string =>
  text
    .replaceAll('đ', 'd')
    .replaceAll('Đ', 'D')
    .normalize('NFD')
    .replace(/[^a-z0-9]/gi, '')
    .toLowerCase();

/** Registered under a phone number and waiting for the one whom they belong to. */
export const UNCLAIMED = ['Sharavi Grain Exports', 'Sharavi Grain Mills'];
/** No account may own one of these, and no list shows them. */
const HIDDEN = [...UNCLAIMED, 'Moyar Husk Mills'];

function cast(): Company[] {
  const companies: Company[] = [];
  const waiting = [...SITUATIONS];
  for (const [country, troupe] of Object.entries(TROUPES))
    troupe.first.forEach((first, f) =>
      each(troupe.middle, troupe.end).forEach(rest => {
        const name = `${first} ${rest}`;
        const n = companies.length;
        const at = HIDDEN.includes(name) ? -1 : waiting.findIndex(group => (group[0].country ?? 'IN') === country);
        const accounts = at < 0 ? undefined : waiting.splice(at, 1)[0];
        const nth = f * troupe.middle.length * troupe.end.length + each(troupe.middle, troupe.end).indexOf(rest);
        companies.push({
          name,
          country,
          town: troupe.towns[f],
          trader: troupe.trader,
          tier: 'basic',
          deals: troupe.deals[nth % troupe.deals.length],
          people: UNCLAIMED.includes(name) ? [] : (accounts ?? [{ name: troupe.people[nth] }]),
          domain: `${plain(name)}.test`,
          since: 1990 + ((n * 7) % 34),
          street: `${4 + ((n * 13) % 90)} ${country === 'IN' ? 'Market Road' : country === 'DE' ? 'Am Speicher' : 'Harbour Road'}`,
          pin: troupe.pins[f],
        });
      }),
    );
  if (waiting.length) throw new Error(`No business is left for ${waiting[0][0].account}`);
  // One in three, taken from those whose place in the lists no account depends on.
  companies
    .filter(c => !c.people[0]?.account && !HIDDEN.includes(c.name))
    .slice(0, companies.length / 3)
    .forEach(c => (c.tier = 'silver'));
  return companies;
}

export const COMPANIES: readonly Company[] = [...STORIES, ...cast()];

/** The cast that lists may show: those first whose business no account depends on. */
export const EXTRAS: readonly Company[] = COMPANIES.slice(STORIES.length)
  .filter(c => !HIDDEN.includes(c.name))
  .sort((a, b) => Number(!!a.people[0].account) - Number(!!b.people[0].account));

/** A business by the name that it has in the seeds. By now it may have another one. */
export const organizationOf = (name: string): OrganizationRow => {
  const place = COMPANIES.findIndex(company => company.name === name);
  if (place < 0) throw new Error(`No organization ${name}`);
  return organizations.need(nthOrganization(place + 1));
};
/** The id of a business by its place in the seeded world, for seeds that are made of many businesses. */
export const nthOrganization = (n: number): string => idOf('organization', n);
