import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { member, sessionProviders, storeMember, recordedNavigation } from '../../../../test-session';
import { MenuPage } from './menu.page';

const LEGAL_TYPE = { _id: 'l1', legal_type_key: 'private-limited' };
const KYC_FORM = 'PaymentGuaranteeFormPage {"task_key":"private-limited","businessTypeId":"l1","fromPage":"bcjDocumentUpload"}';
const BUSINESS_TYPE = 'forward /business-type';
const DIRECTORS = 'forward /directors-kyc';

describe('the KYC from the account menu', () => {
  it.each<[string, boolean, boolean, string | null | undefined]>([
    [BUSINESS_TYPE, false, true, 'Approved'],
    [BUSINESS_TYPE, true, false, 'Approved'],
    [KYC_FORM, true, true, 'Rejected'],
    [KYC_FORM, true, true, null],
    [KYC_FORM, true, true, undefined],
    [DIRECTORS, true, true, 'Approved'],
    [DIRECTORS, true, true, 'Not Required'],
  ])('opens %s (directors: %s, legal type: %s, KYC: %s)', async (where, hasDirectors, hasLegalType, user_kyc_status) => {
    storeMember();
    storage.setRecord('user_cred', { ...member.user, user_kyc_status });
    storage.setRecord('sn-org-profile', { ...member.snOrgProfile, legalTypeId: hasLegalType ? LEGAL_TYPE : undefined });
    const opened: string[] = [];
    const overlays = {
      dialog: () => Promise.resolve(true),
      modal: (key: string, inputs: object) => Promise.resolve(void opened.push(`${key} ${JSON.stringify(inputs)}`)),
    };
    TestBed.configureTestingModule({
      imports: [MenuPage],
      providers: [
        ...sessionProviders(),
        { provide: Overlays, useValue: overlays },
        { provide: AwsEventService, useValue: { triggerTraderEvent: vi.fn() } },
      ],
    });
    const page = TestBed.createComponent(MenuPage).componentInstance;
    page.ionViewWillEnter();
    page.kyc.upgradeToSilver();
    const invitationDataList = hasDirectors ? [{ _id: 'd1' }] : [];
    TestBed.inject(HttpTestingController)
      .expectOne(r => r.url.endsWith('/onboard-business-users/list/o1'))
      .flush({ invitationDataList });
    const navigations = recordedNavigation();
    await vi.waitFor(() => expect([...opened, ...navigations]).toHaveLength(1));
    expect([...opened, ...navigations][0]).toContain(where);
  });
});
