import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { environment } from '@env';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { Organization, Profile, Tier } from '@app/records/people';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { UtilService } from '@app/services/util.service';
import { member, sessionProviders, storeMember } from '../../../../test-session';
import { businessLink } from './business-link';
import { BusinessQrcardComponent } from './business-qrcard.component';
const PROOFS = ['pan', 'address', 'licence', 'bank'].map(documents_key => ({
  documents_key,
  documents_sub_type: [{ proof_id: `${documents_key}-1` }, { proof_id: `${documents_key}-2` }],
}));
const photo = [{ media_id: { _id: 'm' } }];
const logo = { type: 'display_picture' };
const legalTypeId = { _id: 'l1', legal_type_key: 'private-limited' };
const organization = {
  ...member.organization,
  organization_address_line1: '4 Mill Road',
  organization_city: {},
  organization_state: {},
  organization_country: {},
  organization_pin_code: '638001',
  organization_email: { email: 'a@b.test' },
  organization_phone_number: { phone_number: '9876543210' },
} as Organization;
const complete = {
  ...member.snOrgProfile,
  legalTypeId,
  organization_id: organization,
  about_us: 'Spices since 1998',
  business_started_year: 1998,
  payment_terms: '30 days',
  languages_spoken: [{}],
  payment_modes: [{}],
  shop_office: photo,
  warehouse: photo,
  is_warehouse_available: true,
  media: [logo],
} as Profile;

describe('the business card', () => {
  const report = vi.fn();
  const overlays = { modal: vi.fn() };
  let card: BusinessQrcardComponent;
  let http: HttpTestingController;

  beforeEach(() => {
    storeMember();
    TestBed.configureTestingModule({
      imports: [BusinessQrcardComponent],
      providers: [
        ...sessionProviders(),
        { provide: Overlays, useValue: overlays },
        { provide: AwsEventService, useValue: { triggerTraderEvent: report } },
      ],
    });
    // The template's icons would request files.
    TestBed.overrideTemplate(BusinessQrcardComponent, '');
    http = TestBed.inject(HttpTestingController);
    const page = TestBed.createComponent(BusinessQrcardComponent);
    page.detectChanges();
    card = page.componentInstance;
  });
  const profileIs = (data: Partial<Profile>) =>
    http.match(r => r.url.includes('/sn-org-profile/p1')).forEach(call => call.cancelled || call.flush({ data }));
  const proofsAre = (config: object[]) =>
    http.match(r => r.url.includes('/kyc-doc')).forEach(call => call.flush({ configValue: { documents_required: { config } } }));
  const meters = () => {
    const { silver_business_per, upload_photos_per, submit_document_per } = card.documentPercentageCalculate();
    return card.proof_documents() && [silver_business_per, upload_photos_per, submit_document_per, card.getTotalpercent()];
  };

  it.each<[string, number[], Partial<Profile>]>([
    ['everything there', [100, 100, 0, 100], {}],
    ['no warehouse, so that its photos do not count', [100, 50, 0, 75], { is_warehouse_available: false, media: [] }],
    ['one photo of three', [100, 100 / 3, 0, 67], { warehouse: [], media: [{ type: 'gallery' }] }],
    ['an address without its first line', [90, 100, 0, 95], { organization_id: { ...organization, organization_address_line1: '' } }],
    ['no organisation', [70, 100, 0, 85], { organization_id: undefined }],
    ['empty answers', [60, 100, 0, 80], { languages_spoken: [], payment_modes: [], payment_terms: '', business_started_year: 0 }],
    [
      'documents for two of four proofs, one proof twice, and one document of an unknown type',
      [100, 100, 50, 100],
      {
        verification_document: [
          { type: 'pan', proof_type: '', proof_id: 'pan-1' },
          { type: 'pan', proof_type: '', proof_id: 'pan-2' },
          { type: 'bank', proof_type: '', proof_id: 'bank-1' },
          { type: 'licence', proof_type: '', proof_id: 'pan-1' },
        ],
      },
    ],
  ])('measures a profile with %s', (_, expected, change) => {
    profileIs({ ...complete, ...change });
    proofsAre(PROOFS);
    expect(meters()).toEqual(expected);
    expect(card.getpercent()).toBe(`width: ${(expected[0] + expected[1]) / 2}%;`);
  });

  it('shows no progress without a legal type, and loads it again when the KYC continues', () => {
    profileIs({ ...complete, legalTypeId: undefined });
    http.expectNone(r => r.url.includes('/kyc-doc'));
    expect(meters()).toBeUndefined();
    const { isKycFormResume } = TestBed.inject(UtilService);
    isKycFormResume.next(true);
    isKycFormResume.next(true);
    profileIs(complete);
    proofsAre([]);
    expect(meters()).toEqual([100, 100, 0, 100]);
  });

  it('opens the share sheet and the upgrade to the next tier', () => {
    const upgrade = vi.spyOn(TestBed.inject(UtilService), 'upgradeToSilver').mockResolvedValue();
    card.openShareBottomSheet();
    expect(overlays.modal).toHaveBeenCalledWith('ShareBottomSheetPage');
    card.upgradeSilverBenefits();
    expect(upgrade).toHaveBeenLastCalledWith(undefined, undefined);
    const buckets = [{ bucket_name: 'Silver', bucket_key: 'silver' }] as Tier[];
    const current_bucket = { extension: { next_bucket_name: 'Silver' } } as Tier;
    storage.setRecord('BucketDetails', { buckets, current_bucket, addon_details: {} });
    card.upgradeSilverBenefits();
    expect(upgrade).toHaveBeenLastCalledWith('silver', undefined);
    expect(report.mock.calls.map(([, details]: { userAction: string }[]) => details.userAction)).toEqual([
      'Tap on Share',
      'Tap on become silver business now',
      'Tap on become silver business now',
    ]);
  });
});

it.each([
  ['Kaveri  Agro Exports', 'kaveri--agro-exports'],
  [' Khan & Sons\t', '-khan-&-sons-'],
  ['A/B? #1 100%', 'a%2Fb%3F-%231-100%25'],
  ['काव', '%E0%A4%95%E0%A4%BE%E0%A4%B5'],
])('the address of "%s" ends with %s', (organization_name, slug) => {
  const profile = { ...member.snOrgProfile, organization_id: { ...member.organization, organization_name } };
  expect(businessLink(profile)).toBe(`${environment.public_site_base_url}/business/p1/${slug}`);
});
