import { INDIA } from '@app/core/ids';
import { storage } from '@app/core/storage';
import type { BucketDetails, User } from '@app/records/people';
import { member, storeMember } from '../../../../test-session';
import { nextAccountStep } from './account-step';

const tier = (bucket_name: string, next_bucket_name: string, bucket_status = 'Active') => ({
  bucket_name,
  bucket_key: bucket_name.toLowerCase(),
  bucket_status,
  extension: { next_bucket_name },
});
const buckets = [tier('Basic', 'Silver'), tier('Silver', 'Gold'), tier('Gold', 'Platinum'), tier('Platinum', '', 'Upcoming')];

describe('the next step in the account menu', () => {
  const ABROAD = 'germany';
  type Case = { tier?: string; hasLegalType?: boolean; isUsedUp?: boolean; hasApplied?: boolean };
  it.each<[string | undefined, string, string, Partial<User>, Case?]>([
    ['Become Silver', 'a business with an approved KYC', INDIA, { user_kyc_status: 'Approved' }],
    ['Become Silver', 'one whose KYC is being checked', INDIA, { user_kyc_status: 'Pending' }],
    ['Become Silver', 'a colleague who needs no KYC', INDIA, { user_kyc_status: 'Not Required' }],
    ['Become Silver', 'one with a used-up allowance', INDIA, { user_kyc_status: 'Approved' }, { isUsedUp: true }],
    ['We are checking your application', 'one that has applied', INDIA, { user_kyc_status: 'Approved' }, { hasApplied: true }],
    ['Complete KYC to become Silver', 'one that has not started its KYC', INDIA, { user_kyc_status: null }],
    ['Complete KYC to become Silver', 'one without a legal type', INDIA, { user_kyc_status: 'Approved' }, { hasLegalType: false }],
    [
      'Complete KYC to become Silver',
      'one abroad whose director is not verified yet',
      ABROAD,
      { user_kyc_status: 'Approved', onfido_kyc_status: 'Pending' },
    ],
    ['Your KYC was not accepted', 'one with a rejected KYC', INDIA, { user_kyc_status: 'Rejected' }],
    ['Complete KYC', 'one in the highest open tier', INDIA, { user_kyc_status: null }, { tier: 'Gold' }],
    [undefined, 'one with an approved KYC in the highest open tier', INDIA, { user_kyc_status: 'Approved' }, { tier: 'Gold' }],
  ])('is "%s" for %s', (title, _who, country, user, { tier: name = 'Basic', hasLegalType = true, isUsedUp = false, hasApplied } = {}) => {
    storeMember();
    storage.setRecord('organization', { ...member.organization, organization_country: { _id: country } } as typeof member.organization);
    storage.setRecord('user_cred', { ...member.user, ...user });
    storage.setRecord('sn-org-profile', {
      ...member.snOrgProfile,
      legalTypeId: hasLegalType ? { _id: 'l1', legal_type_key: 'pvt' } : undefined,
    });
    const addon_details = { init_chat: { total_count: 5, remaining_count: isUsedUp ? 0 : 1 } } as BucketDetails['addon_details'];
    storage.setRecord('BucketDetails', { buckets, current_bucket: buckets.find(b => b.bucket_name === name), addon_details });
    const step = nextAccountStep(hasApplied);
    expect(step?.title).toBe(title);
    if (isUsedUp) expect(step?.text).toContain('limits are used up');
  });
});
