import type { About, PartnerPage } from '@app/records/hosted';
import type { Words } from '@app/records/lists';
import { LANGUAGE_CODES } from '../words';
import { guide, PLATFORM_URL, picture, questions } from './text';

const HELP_PHONE = '+91 90000 00900';

/** Entries of the document "zoltraservices" with the contact details of the help desk. */
export const helpContacts: Record<string, unknown> = {
  ff_help_calendar: `${PLATFORM_URL}/partner/calendar`,
  ff_help_whatsapp: HELP_PHONE,
  ff_help_mail: 'help@zoltraglobal.test',
  zoltra_pay_help: { phone_no: HELP_PHONE },
  ff_help: { phone_no: '+91 90000 00901' },
  ff_help_call: {
    title: 'Talk to the freight desk',
    text: 'We call you back within 30 minutes during working hours.',
    phone_no: '+91 90000 00901',
    whatsapp_no: '+91 90000 00901',
  },
};

export const workingHours = { start_time: 10, end_time: 19, disabled_days: [0] };

export const disclaimer = {
  value: {
    title: 'About the information on this page',
    text:
      '<p>The business has written this page itself. We check documents only where a mark says so.</p>' +
      '<p>Before you pay, ask for the documents that belong to the goods, and pay through the platform, so that we can help if something goes wrong.</p>',
  },
};

export const howItWorks: Record<string, unknown> = {
  home: {
    value: guide('How importers buy', 'From your requirement to a container in your port.', [
      ['Say what you need', 'Post a requirement with quantity, price and port.'],
      ['Compare proposals', 'Exporters answer with their price and date.'],
      ['Place the order', 'Both sides confirm with a code. The documents are kept with the order.'],
      ['Pay step by step', 'Each due date is in the order. Pay from the wallet or by bank transfer.'],
      ['Follow the goods', 'Shipping documents arrive in the app as soon as they are ready.'],
    ]),
  },
  exporter: {
    value: guide('How exporters sell', 'From your warehouse to a buyer who pays.', [
      ['Show your products', 'Add pictures, prices and where the goods come from.'],
      ['Answer requirements', 'Send a proposal to buyers who need your goods.'],
      ['Agree the order', 'Price, terms and dates are in one place.'],
      ['Ship with help', 'Compare freight prices and book an inspection.'],
      ['Get your money early', 'A lender can pay you when the order is accepted.'],
    ]),
  },
};

export const generalQuestions = questions([
  [
    'Who can use Zoltra Global?',
    'Importers, exporters, suppliers, freight forwarders, customs agents and local transporters with a registered business.',
  ],
  [
    'What does it cost?',
    'Looking, posting and answering is free. Services such as freight and inspection show their price before you book.',
  ],
  [
    'Why do you send a code instead of asking for a password?',
    'A code works once and only on your e-mail address. Nobody can guess or reuse it.',
  ],
  ['Can I use it for more than one business?', 'Yes. After logging in you choose which business you want to work for.'],
  ['Who sees my phone number?', 'Nobody, unless you allow it on your business page or answer a request for your contact.'],
  [
    'What if the other side does not keep the agreement?',
    'Open a dispute from the order. Our team looks at the documents and talks to both sides.',
  ],
]);

export const invest = {
  value: guide(
    'Earn on money that is idle',
    'Money you don’t need this month can earn until you need it.',
    [
      ['Say how much', 'From the balance of your wallet, for 30 days or longer.'],
      ['See what you earn', 'You see the rate of each offer before you agree.'],
      ['Get it back in time', 'The money returns to your wallet on the day that you chose.'],
    ],
    'Investments open to businesses one after the other. We tell you when it is your turn.',
  ),
};

export const aboutGlobal = {
  value: guide(
    'Trade across borders, in one place',
    'Zoltra Global brings together buyers, sellers and the people who move goods.',
    [
      ['Find partners', 'Businesses from more than 40 countries, with checked documents.'],
      ['Agree trades', 'From requirement to proposal to order, without typing anything twice.'],
      ['Ship', 'Freight, inspection and insurance from people who know the route.'],
      ['Pay and finance', 'A wallet for trade, and credit on accepted orders.'],
    ],
    'Have a question? Talk to us from any page.',
  ),
};

const partnerTypes: Record<string, PartnerPage> = {
  freight: {
    ...guide('Freight partners', 'Forwarders who quote for your route within a day.', [
      ['Ask once', 'One request goes to several forwarders.'],
      ['Compare', 'See price, carrier and days side by side.'],
      ['Book', 'Pay a part now and the rest when the goods are on board.'],
    ]),
    picture: picture('lane-in-my-sea-steel'),
  },
  inspection: {
    ...guide('Inspection partners', 'Somebody looks at the goods before you pay for them.', [
      ['Choose the day', 'At the mill, in the warehouse or at the port.'],
      ['Get the report', 'Weight, moisture, purity and photos, in the app.'],
    ]),
    picture: picture('sign-search-outline'),
  },
  lenders: {
    ...guide('Lenders', 'Banks and finance companies that know trade.', [
      ['Apply once', 'Your documents are kept and reused.'],
      ['See the cost first', 'You see interest and charges before you apply.'],
    ]),
    picture: picture('sign-card-outline'),
  },
};
/** The page about a type of partner. Types without one get the page about freight. */
export const partnerTypePage = (type: string): PartnerPage => partnerTypes[type] ?? partnerTypes['freight'];

export const about: About = {
  title: 'About Zoltra Global',
  text: 'We help small and mid-sized businesses to trade across borders with people they have not met.',
  reviews: [
    {
      name: 'Venkat Pusapati',
      business: 'Deccan Harvest Exports',
      rating: 5,
      text: 'Three new buyers in the first season, and the documents are always where I look for them.',
    },
    {
      name: 'Omar Al Suwaidan',
      business: 'Qasr Al Barakah Foodstuff Trading LLC',
      rating: 5,
      text: 'I compare ten proposals before my first coffee.',
    },
    {
      name: 'Ha Nguyễn Thu',
      business: 'Trà Lĩnh Kernel Co., Ltd',
      rating: 4,
      text: 'Freight prices for my lane are clear. I would like more ports.',
    },
  ],
  offers: [
    { title: 'Partners', text: 'Find businesses that deal in your goods.', picture: picture('sign-people-outline') },
    { title: 'Orders', text: 'Agree, ship and pay with one set of documents.', picture: picture('sign-document-text-outline') },
    { title: 'Money', text: 'A wallet for trade, and credit when you need it.', picture: picture('sign-card-outline') },
  ],
  partners: Object.entries(partnerTypes).map(([slide_type, { title, text, picture }]) => ({ slide_type, title, text, picture })),
};

/** The title and the points of the safety guidelines, each in all languages of the app. */
const SAFETY_TITLE: Words[string] = ['Trade safely', 'सुरक्षित व्यापार करें', 'Berniaga dengan selamat'];
const SAFETY_POINTS: Words[string][] = [
  [
    '<b>Know who you trade with.</b> Look for the Silver mark, and ask for the registration documents.',
    '<b>जानें कि आप किससे व्यापार कर रहे हैं।</b> सिल्वर निशान देखें और पंजीकरण के दस्तावेज़ माँगें।',
    '<b>Kenali rakan niaga anda.</b> Cari tanda Silver dan minta dokumen pendaftaran.',
  ],
  [
    '<b>Keep the talk here.</b> What is written in the chat can be shown later. A call cannot.',
    '<b>बातचीत यहीं रखें।</b> चैट में लिखी बात बाद में दिखाई जा सकती है, फ़ोन पर कही बात नहीं।',
    '<b>Simpan perbualan di sini.</b> Apa yang ditulis dalam sembang boleh ditunjukkan kemudian. Panggilan telefon tidak boleh.',
  ],
  [
    '<b>Never share a code.</b> We do not ask for it, and neither does your bank.',
    '<b>अपना कोड किसी को न बताएँ।</b> न हम उसे पूछते हैं, न आपका बैंक।',
    '<b>Jangan kongsi kod.</b> Kami tidak memintanya, begitu juga bank anda.',
  ],
  [
    '<b>Pay to the business, not to a person.</b> The name of the account must be the name on the order.',
    '<b>भुगतान कंपनी को करें, किसी व्यक्ति को नहीं।</b> खाते का नाम वही हो जो ऑर्डर पर लिखा है।',
    '<b>Bayar kepada perniagaan, bukan kepada orang.</b> Nama akaun mesti sama dengan nama pada pesanan.',
  ],
  [
    '<b>Ask for a sample or an inspection</b> before the first large order.',
    '<b>पहले बड़े ऑर्डर से पहले</b> नमूना या जाँच माँगें।',
    '<b>Minta sampel atau pemeriksaan</b> sebelum pesanan besar yang pertama.',
  ],
  [
    '<b>Tell us</b> when somebody asks you to pay outside the platform. Open the business page and choose Report.',
    '<b>हमें बताएँ</b> अगर कोई प्लेटफ़ॉर्म के बाहर भुगतान करने को कहे। कंपनी का पेज खोलें और “शिकायत करें” चुनें।',
    '<b>Beritahu kami</b> jika seseorang meminta bayaran di luar platform. Buka halaman perniagaan dan pilih Lapor.',
  ],
];
export const safetyGuidelines = [
  {
    variants: LANGUAGE_CODES.map((language, column) => ({
      language,
      title: SAFETY_TITLE[column],
      value: `<ol>${SAFETY_POINTS.map(point => `<li>${point[column]}</li>`).join('')}</ol>`,
    })),
  },
];
