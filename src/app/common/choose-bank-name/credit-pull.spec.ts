import { TestBed } from '@angular/core/testing';
import { defer, of, throwError } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { Organization } from '@app/records/people';
import type { CreditReport } from '@app/records/verification';
import { WebService } from '@app/services/web.service';
import { member, storeMember } from '../../../test-session';
import { CreditPull } from './credit-pull';

const report = (status: string): CreditReport => ({ crifResponse: { 'crif-metadata': { status, orderId: 'o', reportId: 'r' } } });

describe('the credit report after KYC documents were submitted', () => {
  const web = {
    crifPullConfig: vi.fn(),
    getCbReportDetail: vi.fn(),
    crifScoreStoreProfile: vi.fn(),
    updateCreditReportDetail: vi.fn(),
  };
  const overlays = { modal: vi.fn() };
  const flag = () => storage.text('updateCrifPullStatus');

  function pull(country_code = 'IN', is_applicable = true): CreditPull {
    storage.setRecord('organization', { ...member.organization, organization_country: { _id: 'c', country_code } } as Organization);
    web.crifPullConfig.mockReturnValue(of({ value: { is_applicable } }));
    return TestBed.inject(CreditPull);
  }
  beforeEach(() => {
    storeMember();
    web.getCbReportDetail.mockReturnValue(of({ data: report('S11') }));
    web.crifScoreStoreProfile.mockReturnValue(of({}));
    web.updateCreditReportDetail.mockReturnValue(of({}));
    TestBed.configureTestingModule({
      providers: [CreditPull, { provide: WebService, useValue: web }, { provide: Overlays, useValue: overlays }],
    });
  });

  it('shows the questions of the bureau once, answered or not', async () => {
    overlays.modal.mockResolvedValueOnce(report('S11')).mockResolvedValueOnce(undefined);
    const credit = pull();
    await credit.afterSubmit();
    expect(overlays.modal).toHaveBeenCalledTimes(2);
    expect(web.crifScoreStoreProfile).toHaveBeenCalledWith('p1', { crif_status: 'S11' });
    expect(flag()).toBe('true');
    await credit.afterSubmit();
    expect(web.getCbReportDetail).toHaveBeenCalledOnce();
  });

  it.each(['getCbReportDetail', 'crifScoreStoreProfile', 'updateCreditReportDetail'] as const)(
    'ignores a failure of %s, and tries again the next time',
    async call => {
      web[call].mockReturnValue(throwError(() => ({ status: 400, error: { errorMessage: 'Not now' } })));
      await pull().afterSubmit();
      expect(flag()).toBe('');
    },
  );

  it('confirms nothing if the page closes while a question is open', async () => {
    const credit = pull();
    const confirm = vi.fn(() => of({}));
    web.updateCreditReportDetail.mockReturnValue(defer(confirm));
    overlays.modal.mockImplementationOnce(async () => void TestBed.resetTestingModule());
    await credit.afterSubmit();
    expect([confirm.mock.calls.length, flag()]).toEqual([0, '']);
  });

  it.each([
    ['AE', true],
    ['IN', false],
  ])('is not requested in %s if `is_applicable` is %s', async (country, isApplicable) => {
    await pull(country, isApplicable).afterSubmit();
    expect(web.getCbReportDetail).not.toHaveBeenCalled();
  });

  it.each<[string | undefined, string | undefined, string, string]>([
    ['Pending', 'Accepted', '', 'true'],
    ['Rejected', 'Accepted', 'true', ''],
    ['Accepted', 'NA', 'true', ''],
    ['Accepted', undefined, 'true', 'true'],
    [undefined, 'Rejected', '', ''],
  ])('with Aadhaar %s and PAN %s the stored status "%s" becomes "%s"', (aadhaar, pan, before, after) => {
    storage.setText('updateCrifPullStatus', before);
    const papers = [
      { name: 'Aadhar', status: aadhaar },
      { name: 'Pan Card', status: pan },
    ].filter(paper => paper.status);
    const credit = pull();
    credit.crifPullStatusApiCheck(papers);
    expect(flag()).toBe(after);
    expect(credit.updateCrifPullStatus).toBe(after === 'true');
  });
});
