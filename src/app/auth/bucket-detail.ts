import type { BucketDetails, Tier } from '@app/records/people';

// The tiers that the app assumes after a sign-in, until the server has sent the real ones.

const BASIC_ALLOWANCES =
  'Post 2 requirements a week. Send 5 proposals or enquiries a week. Start 5 new chats a week. ' +
  'Ask for 5 business contacts a month. Get discounts on trade services.';
const SILVER_BENEFITS =
  'Become a Silver Member: connect with Silver businesses, chat without limits, post requirements and send proposals and ' +
  'enquiries without limits, ask for up to 20 business contacts a month, get further discounts on trade services, and see ' +
  'who viewed your profile.';

interface TierTexts {
  name: string;
  next?: string;
  status?: string;
  colour: string;
  /** No page shows this text. */
  long: string;
}
const key = (text: string): string => text.toLowerCase().replace(/ /g, '-');

function tier({ name, next = '', status = 'Active', colour, long }: TierTexts, order: number): Tier {
  const header = `${name} Business`;
  const claim = next && `Claim ${next} Credbility`;
  const upgrade = next && `Become a ${next} Member Now!`;
  return {
    _id: '',
    bucket_name: name,
    bucket_key: key(name),
    order: order + 1,
    bucket_status: status,
    bucket_short_description: '',
    bucket_long_description: long,
    extension: {
      next_bucket_name: next,
      bucket_header_name: header,
      bucket_header_name_key: key(header),
      next_claim_status_text: claim,
      next_claim_status_key: key(claim),
      next_claim_description:
        next && ` Fill the form, upload your business documents and proofs to become a ${next} Credible Business on Zoltra Global App `,
      upgrade_text: upgrade,
      upgrade_text_key: key(upgrade),
      home_page_bucket_description: 'HTML addin',
      color_code: colour,
    },
  };
}

const weeklyAllowance = (count: number, count_utilized: number) => ({
  has_access: true,
  count,
  count_utilized,
  remaining_count: count - count_utilized,
  frequency: 'Weekly',
});

/** All tiers. The business counts as Gold, so that nothing is blocked meanwhile. */
export function bucketDetail(): BucketDetails {
  const texts: TierTexts[] = [
    { name: 'Basic', next: 'Silver', colour: '#5CAA44', long: BASIC_ALLOWANCES },
    { name: 'Silver', next: 'Gold', colour: '#067BC2', long: BASIC_ALLOWANCES },
    { name: 'Gold', next: 'Platinum', colour: 'red', long: SILVER_BENEFITS },
    { name: 'Platinum', status: 'Upcoming', colour: 'yellow', long: SILVER_BENEFITS },
  ];
  const buckets = texts.map(tier);
  const addon_details = {
    init_chat: weeklyAllowance(5, 3),
    add_Requirement: weeklyAllowance(2, 1),
    proposals_left: weeklyAllowance(5, 4),
    contact_info_request_left: weeklyAllowance(5, 4),
    silver_rfq: { has_access: false },
    silver_business: { has_access: false },
    'view_profile-visit': { has_access: true },
  };
  return { buckets, current_bucket: buckets[2], addon_details };
}
