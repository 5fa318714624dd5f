import type { BenefitSlide, LimitText, TierStep } from '@app/records/hosted';
import { guide, picture, questions } from './text';

const BASIC = [
  '2 requirements a week',
  '5 proposals or enquiries a week',
  '5 new chats a week',
  '5 contacts a month',
  'Discounts on services',
];
const SILVER = [
  'Requirements, proposals and enquiries without a limit',
  'New chats without a limit',
  'Connection requests to Silver businesses',
  '20 contacts a month',
  '10 business reports',
  'Posts in the feed',
  'See who viewed your business page',
  'Higher discounts on services',
];
const GOLD = ['Everything that Silver has', 'Contacts without a limit', 'An account manager of your own', 'Better credit terms'];
const PLATINUM = ['Everything that Gold has', 'First place in search', 'Invitations to buyers’ meetings'];

const claimText = (next: string) =>
  ` Fill the form, upload your business documents and proofs to become a ${next} Credible Business on Zoltra Global App `;

function tierStep(name: string, next: string, color_code: string, benefits: string[], order: number): TierStep {
  const key = name.toLowerCase();
  return {
    bucket_name: name,
    bucket_key: key,
    order,
    bucket_status: next ? 'Active' : 'Upcoming',
    benefits,
    extension: {
      next_bucket_name: next,
      bucket_header_name: `${name} Business`,
      bucket_header_name_key: `${key}-business`,
      next_claim_status_text: next && `Claim ${next} Credbility`,
      next_claim_status_key: next && `claim-${next.toLowerCase()}-credbility`,
      next_claim_description: next && claimText(next),
      upgrade_text: next && `Become a ${next} Member Now!`,
      upgrade_text_key: next && `become-a-${next.toLowerCase()}-member-now!`,
      color_code,
    },
  };
}

/** The membership tiers, lowest first. */
export const TIERS: TierStep[] = [
  tierStep('Basic', 'Silver', '#5CAA44', BASIC, 1),
  tierStep('Silver', 'Gold', '#067BC2', SILVER, 2),
  tierStep('Gold', 'Platinum', 'red', GOLD, 3),
  tierStep('Platinum', '', 'yellow', PLATINUM, 4),
];

const limitText = (tittle: string, main_text: string): LimitText => ({
  tittle,
  main_text,
  sub_text: 'Your limit resets in',
  button_name: 'Become Silver',
});

/** In the order in which the app reads them: contacts, requirements, chats, answers, connections. */
const limitTexts: LimitText[] = [
  limitText('No contacts left', 'You have opened all the contacts that your tier allows this month. Silver businesses open 20.'),
  limitText(
    'Requirement limit reached',
    'You have posted all the requirements that your tier allows this week. Silver businesses post as many as they like.',
  ),
  limitText('Chat limit reached', 'You have started all the chats that your tier allows this week. Chats that are open stay open.'),
  limitText(
    'Answer limit reached',
    'You have sent all the proposals and enquiries that your tier allows this week. Silver businesses send as many as they like.',
  ),
  limitText(
    'Connection limit reached',
    'You have sent all the connection requests that your tier allows this week. Requests to you can still be accepted.',
  ),
];

export const tierDocument = {
  value: { credibility_journey: TIERS },
  benefits: TIERS.map(t => ({ tier: t.bucket_name, benefits: t.benefits })),
};
export const limitDocument = { value: { silver_popup_details: limitTexts } };

const slide = (bucket_key: string, pictureName: string, title: string, text?: string): BenefitSlide => ({
  bucket_key,
  type: 'display_picture',
  mediaURL: picture(pictureName),
  title,
  text,
});
export const benefitSlides: BenefitSlide[] = [
  slide('silver', 'lane-in-ae-sea-turmeric', 'Answer every requirement', 'Proposals, enquiries and chats have no weekly limit.'),
  slide('silver', 'sign-eye-outline', 'See who viewed your page', 'The list of visitors tells you who to write to next.'),
  slide('silver', 'sign-newspaper-outline', 'Be heard in the feed', 'Post your new crop, your prices and your certificates.'),
  slide('gold', 'sign-call-outline', 'Contacts without a limit'),
  slide('gold', 'sign-person-outline', 'An account manager of your own'),
  slide('gold', 'sign-cash-outline', 'Better credit terms'),
];

export const silverPopup = {
  value: {
    tittle: 'What Silver means',
    popup:
      '<p>A Silver business has shown who owns it, where it works and that its documents are valid. We have checked each document.</p>',
  },
};

export const silverBusiness = {
  value: guide('Trade with Silver businesses', 'Their documents are checked, and they answer within two days on average.', [
    ['See their offers first', 'The Silver list shows only their offers.'],
    ['Connect without waiting', 'Silver businesses can write to each other at once.'],
  ]),
};

export const silverRequirements = {
  value: guide('Requirements of Silver businesses', 'Buyers whose documents are checked.', [
    ['Larger quantities', 'Half of these requirements are for more than one container.'],
    ['Paid on time', 'Most of them pay through the platform.'],
  ]),
};

export const tierQuestions = questions([
  [
    'What do I need for the next tier?',
    'Your KYC, your business details, and photos of your office or warehouse. It takes about ten minutes.',
  ],
  ['How long does the check take?', 'One working day. We write to you as soon as it is done.'],
  ['What does it cost?', 'Nothing. Services that you book later have their own prices.'],
  ['Can I lose my tier?', 'Only when a document expires and you do not replace it. We remind you a month before.'],
]);
