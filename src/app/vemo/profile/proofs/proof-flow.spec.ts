import { TestBed } from '@angular/core/testing';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { of, throwError } from 'rxjs';
import { CreditPull } from '@app/common/choose-bank-name/credit-pull';
import { Overlays } from '@app/core/overlays';
import type { Profile } from '@app/records/people';
import type { KycDocument, Proof, VerificationDocument } from '@app/records/verification';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { PgService } from '@app/services/pg.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { documentsOnRecord } from './documents-on-record';
import { ProfileProofs } from './profile-proofs';
import { type ProofReview } from './proof-flow';

const proof = (key: string, ...papers: string[]): Proof => ({
  documents_key: key,
  documents_type: key,
  documents_sub_type: papers.map(text => ({ text, proof_id: text, photo: ['front'] })),
});
const REQUIRED_PROOFS = [proof('identity', 'Aadhar'), proof('tax', 'Pan Card'), proof('address', 'Electricity bill', 'Rental agreement')];
const held = (type: string, more: Partial<VerificationDocument> = {}): VerificationDocument => ({
  type,
  proof_type: type,
  proof_id: type,
  ...more,
});

describe('the documents on a profile', () => {
  const modal = vi.fn();
  const web = { getDocFieldStatus: vi.fn(), getKYCConsent: vi.fn(), getProfileDetail: vi.fn() };
  const util = { presentToast: vi.fn() };
  const pull = { isPulling: () => false, crifPullStatusApiCheck: vi.fn() };
  beforeEach(() => {
    web.getDocFieldStatus.mockReturnValue(of([]));
    web.getKYCConsent.mockReturnValue(of({ data: { id: 'c1', consent_text: '' } }));
    const configValue = { documents_required: { config: REQUIRED_PROOFS }, action_id: 8 };
    TestBed.configureTestingModule({
      providers: [
        { provide: ActionSheetController, useValue: {} },
        { provide: AwsEventService, useValue: { triggerTraderEvent: vi.fn() } },
        { provide: CreditPull, useValue: pull },
        { provide: Overlays, useValue: { modal } },
        { provide: PgService, useValue: { getPGDocumentList: () => of({ configValue }) } },
        { provide: UtilService, useValue: util },
        { provide: WebService, useValue: web },
      ],
    });
  });
  async function open(profile: Partial<Profile>, needsAllDocuments = true): Promise<ProfileProofs> {
    const proofs = TestBed.runInInjectionContext(() => new ProfileProofs({ needsAllDocuments }));
    await proofs.load(profile as Profile, profile.draft_detail);
    return proofs;
  }

  it.each<[ProofReview['status'] | undefined, string, boolean]>([
    ['NA', 'Uploaded', true],
    [null, 'Uploaded', false],
    ['Pending', 'Pending', true],
    ['Approved', 'Approved', true],
    ['Rejected', 'Rejected', false],
    ['Lost', '', true],
    [undefined, '', false],
  ])('with the review status "%s" show "%s"; locked: %s', async (request_status, shown, isLocked) => {
    web.getDocFieldStatus.mockReturnValue(of(request_status === undefined ? null : [{ proof_name: 'Electricity bill', request_status }]));
    const { flow } = await open({});
    const papers = flow.requiredProofs()[2].documents_sub_type;
    expect([flow.getDocumentStatus(papers), flow.getEnableUploadBtn(papers)]).toEqual([shown, isLocked]);
  });

  it('are taken from the draft rather than from the profile, with the addresses of their files', async () => {
    const draft_detail = { verification_document: [held('tax', { media: [{ media_id: 'm1', media_url: '/m1' }] })] };
    const proofs = await open({ verification_document: [held('identity'), held('tax'), held('address')], draft_detail });
    expect(proofs.flow.documents()).toEqual([
      expect.objectContaining({ type: 'tax', media: [expect.objectContaining({ mediaURL: '/m1' })] }),
    ]);
    expect([proofs.dis_submit_button(), await proofs.canSubmit()]).toEqual([true, false]);
  });

  it('are not shown if their reviews did not load', async () => {
    web.getDocFieldStatus.mockReturnValue(throwError(() => ({ status: 500 })));
    await expect(open({ verification_document: [held('tax')] })).rejects.toEqual({ status: 500 });
  });

  it('that were accepted or replaced after a draft was saved are not asked for again', async () => {
    const approved = ['Aadhar', 'Pan Card'].map(proof_name => ({ proof_name, request_status: 'Approved' }));
    web.getDocFieldStatus.mockReturnValue(of([...approved, { proof_name: 'Electricity bill', request_status: null }]));
    const draft_detail = { verification_document: [held('tax'), held('address', { proof_verification: 'Rejected' })] };
    const onRecord = [held('identity'), held('tax', { proof_id: 'accepted' }), held('address', { proof_id: 'renewed' })];
    const proofs = await open({ verification_document: onRecord, draft_detail });
    expect(proofs.flow.documents().map(({ proof_id }) => proof_id)).toEqual(['identity', 'accepted', 'renewed']);
    expect(proofs.dis_submit_button()).toBe(false);
  });

  it('can be submitted once a rejected one is replaced, even if the platform still reports the rejection', async () => {
    web.getDocFieldStatus.mockReturnValue(of([{ proof_name: 'Pan Card', request_status: 'Rejected' }]));
    const refused = held('tax', { proof_verification: 'Rejected' });
    const proofs = await open({ verification_document: [held('identity'), refused, held('address')] });
    expect([proofs.dis_submit_button(), proofs.flow.fieldRejectedReason().length]).toEqual([true, 1]);
    modal.mockResolvedValueOnce({ documentData: held('tax', { proof_id: 'new' }) });
    await proofs.flow.editDocument('tax', undefined, 'Pan Card');
    expect([proofs.dis_submit_button(), proofs.flow.fieldRejectedReason().length]).toEqual([false, 0]);
    expect(proofs.flow.documents().map(({ type, proof_id }) => [type, proof_id])).toEqual([
      ['identity', 'identity'],
      ['tax', 'new'],
      ['address', 'address'],
    ]);
  });

  it('are added if the platform has stored them although its response was lost', async () => {
    const proofs = await open({ verification_document: [held('tax'), held('address')] });
    web.getDocFieldStatus.mockReturnValue(of([{ proof_name: 'Aadhar', request_status: 'NA' }]));
    web.getProfileDetail.mockReturnValue(of({ data: { verification_document: [held('tax'), held('identity')] } }));
    modal.mockResolvedValueOnce(undefined);
    await proofs.flow.verificationDocument(REQUIRED_PROOFS[0].documents_sub_type[0], 'identity');
    await vi.waitFor(() => expect(proofs.flow.documents().map(({ type }) => type)).toEqual(['tax', 'address', 'identity']));
    expect(proofs.dis_submit_button()).toBe(false);
  });

  it('stay as they are if a dialog closes without a document or the consent does not load', async () => {
    const proofs = await open({ verification_document: [held('identity')] });
    const [aadhaar] = REQUIRED_PROOFS[0].documents_sub_type;
    modal.mockResolvedValueOnce({ type: 'docUpload', docData: null }).mockResolvedValueOnce(undefined);
    await proofs.flow.verificationDocument(aadhaar, 'identity');
    expect(modal.mock.calls.map(([page]) => page as string)).toEqual([
      'KycVerificationAadharPhoneNumberPage',
      'KycVerificationAadharDocuUploadPage',
    ]);
    web.getKYCConsent.mockReturnValue(throwError(() => ({ status: 400, error: { errorMessage: 'Not now' } })));
    await proofs.flow.verificationDocument(aadhaar, 'identity');
    expect(util.presentToast).toHaveBeenCalledWith('Not now');
    expect([modal.mock.calls.length, proofs.flow.documentUploadBtnDisabled]).toEqual([2, false]);
    expect(proofs.flow.documents()).toHaveLength(1);
  });
});

it('takes one stored document for each proof, whichever accepted type it has', () => {
  const stored = (type: string, documentType: string) =>
    ({ _id: documentType, type, documentSubType: type, documentType, documentTypeId: '', documentURL: [] }) as KycDocument;
  const record = [stored('address', 'Rental agreement'), stored('tax', 'Pan Card'), stored('tax', 'Pan Card'), stored('other', 'Passport')];
  expect(documentsOnRecord(REQUIRED_PROOFS, record).map(({ type, proof_type }) => [type, proof_type])).toEqual([
    ['tax', 'Pan Card'],
    ['address', 'Rental agreement'],
  ]);
});
