import type { HostedVideo } from '@app/records/hosted';
import { choiceOf } from '../lists/master-lists';
import { portOf } from '../lists/ports';
import { aboutGlobal } from './help';
import { SAMPLE_VIDEO, terms, pageUrl } from './text';

const video = (video_tittle: string, video_text: string): HostedVideo => ({ video_tittle, video_text, video_url: SAMPLE_VIDEO });

/** The link to the prices of one lane. The seeded ids in it are the same after every start. */
function laneUrl(from: string, toPort: string, container: string): string {
  const query = {
    fromPort: portOf(from)._id,
    fromPortName: from,
    toPort: portOf(toPort)._id,
    toPortName: toPort,
    container: choiceOf('unit', container)._id,
    containerName: container,
  };
  return pageUrl('FfListPage', `?${new URLSearchParams(query)}`);
}

/** Entries of the document "zoltraservices" around services that are booked. */
export const serviceTexts: Record<string, unknown> = {
  freight_forwarding_detail_video: video('How freight forwarding works', 'From your door to the other port, explained in one minute.'),
  business_verification_detail_video: video('How a business is verified', 'What we check, and what your partner sees.'),
  business_credibility_journey_video: video('Become Silver', 'Which documents you need and why.'),
  business_credibility_post_video: video('Write a post that is read', 'Say what you have, how much, and from when.'),
  business_services: {
    business_services: [
      { title: 'Know who owns it', text: 'Owners, directors and the date of registration.' },
      { title: 'See whether it is real', text: 'Address, phone and tax number are compared with public records.' },
      { title: 'Avoid bad debts', text: 'Court cases and unpaid loans, where the law allows it.' },
    ],
  },
  business_offer: {
    business_services: [
      { title: 'Report within two working days', text: 'By e-mail, as a file.' },
      { title: 'Businesses in 40 countries', text: 'Ask us if yours is not on the list.' },
      { title: 'One price', text: 'Without a subscription.' },
    ],
  },
  freight_forwarding_offer: {
    business_services: [
      { title: 'Prices within a day', text: 'Several forwarders answer one request.' },
      { title: 'The whole price', text: 'With taxes, so that you can compare.' },
      { title: 'A part now, the rest later', text: 'You pay 20% when you book.' },
    ],
    slides: [
      ['Chennai', 'Port Klang', '20 ft'],
      ['Kochi', 'Hamburg', '20 ft'],
    ].map(([from, end, container]) => ({
      title: `${from} – ${end}`,
      text: from === 'Chennai' ? `${container}, from USD 240` : container,
      link_type: 'Internal',
      slide_url: laneUrl(from, end, container),
    })),
  },
  business_verification_terms_conditions: terms('Terms of business verification', [
    'The report shows what public records and the business itself say on the day of the report.',
    'It is meant for you. Please do not publish it.',
    'It does not replace your own judgement, and we are not liable for what the other business does.',
    'If a business cannot be found, you get your money back.',
  ]),
  freight_forwarding_terms_conditions: terms('Terms of freight forwarding', [
    'Prices are those of the forwarder and hold until the date beside them.',
    'The contract of carriage is between you and the forwarder.',
    'Customs, storage and waiting time are extra unless the quote names them.',
    'Goods must be packed and declared as the law of both countries demands.',
  ]),
};

/** In the order of the steps of `aboutGlobal`. */
const STEP_BUTTONS = [
  { page_id: 'create-rfq', button_name: 'post-demand' },
  { page_id: pageUrl('OmsMyOrderListPage'), button_name: 'see-your-orders' },
  { page_id: pageUrl('SecuredServicesPage'), button_name: 'see-services' },
  { page_id: pageUrl('MenuPage'), button_name: 'open-your-account' },
];

/** The terms that apply when a quote is booked. */
export const bookingTerms = {
  data: [
    { title: 'Pay a part now', text: 'The advance confirms the booking. The rest is due before the work begins.' },
    { title: 'If you cancel', text: 'Before you pay, ask the vendor how much of the advance you would get back.' },
    { title: 'Price stays', text: 'The price of the quote holds until its end date.' },
    { title: 'Changes', text: 'Another weight or date can change the price. The vendor asks you first.' },
  ],
};

/** What the platform does for a trade, step by step, each with the page where it is done. */
export const globalSteps = {
  ...aboutGlobal.value,
  steps: aboutGlobal.value.steps?.map((step, i) => ({ ...step, ...STEP_BUTTONS[i] })),
};
