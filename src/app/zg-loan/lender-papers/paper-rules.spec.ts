import type { DigitalAsset, LenderMandate, LenderMandates } from '@app/records/credit';
import * as rules from './paper-rules';

const card = (name: string, status: string, isMandatory = true, more: Partial<rules.PaperCard> = {}) =>
  ({ name, status, isMandatory, ...more }) as rules.PaperCard;
const PENDING = 'PENDING';

it('uses the newest action of a kind', () => {
  const actions = [
    { id: 1, action: 'DOC_VERIFICATION', actionStatus: PENDING },
    { id: 3, action: 'DOC_VERIFICATION', actionStatus: 'DONE' },
    { id: 9, action: 'DOC_UPLOAD', actionStatus: '' },
  ];
  const names = ['DOC_VERIFICATION', 'DOC_UPLOAD', 'LIMIT_ACCEPTANCE'];
  expect(names.map(name => rules.getLoanActionStatus(actions, name))).toEqual(['DONE', 'NO_STATUS', 'NO_STATUS']);
});

it.each<[string | undefined, string | undefined, string, rules.CardState]>([
  [undefined, undefined, '', [PENDING, true, 'Please wait while we initiate your loan agreement']],
  ['requested', undefined, '', [PENDING, false, '']],
  ['requested', 'success', '', ['SUBMITTED', false, 'Signed Successfully']],
  ['REQUESTED', 'cancel', 'Cancelled', ['REJECTED', false, 'Cancelled']],
  ['REQUESTED', 'failure', '', ['REJECTED', false, '']],
  ['COMPLETED', 'cancel', 'Cancelled', ['APPROVED', false, '']],
])('an agreement with status %s and signing result %s', (LOAN_AGREEMENT_STATUS, LOAN_AGREEMENT_REDIRECTION_STATUS, message, expected) => {
  const status = rules.agreementStatusOf({ LOAN_AGREEMENT_STATUS, LOAN_AGREEMENT_REDIRECTION_STATUS });
  expect(rules.formattedAgreementDetails(status, '', message)).toEqual(expected);
});

const mandate = (status: string, mandatory = true, more: Partial<LenderMandate> = {}) =>
  ({ id: 1, status, mandatory, active: true, mandateType: 'API_MANDATE', ...more }) as LenderMandate;
const physical = { mandateType: 'Physical' };
it.each<[string, LenderMandate[], number, rules.CardState]>([
  ['is missing', [], 3, [PENDING, true, 'Please wait while we initiate your Nach']],
  ['is missing, but is started by the borrower', [], 12, [PENDING, false, '']],
  ['is pending', [mandate('AUTH_PENDING')], 3, [PENDING, false, '']],
  ['is signed, while another one is pending', [mandate('AUTH_PENDING'), mandate('AUTH_SUCCESS', false)], 3, ['SUBMITTED', false, 'Approval may take up to 48 hours from bankk']],
  ['was signed, but is no longer active', [mandate('AUTH_SUCCESS', true, { active: false })], 3, [PENDING, true, 'Please wait while we initiate your Nach']],
  ['is on paper', [mandate('AUTH_PENDING', true, physical)], 3, [PENDING, true, 'Physical Mandate is been asked. Please complete it offline']],
  ['is on paper and signed', [mandate('AUTH_SUCCESS', true, physical)], 3, ['SUBMITTED', false, 'Physical Mandate is been asked. Please wait till the nach is approved from bank']],
])('the state of a direct debit that %s', (_, data, lender, expected) => {
  const entry: LenderMandates = { lenderId: lender, eligible: false, data };
  expect(rules.formattedMandateDetails(entry, rules.mandateOf(entry), '', '', lender)).toEqual(expected);
}); // prettier-ignore
it('uses the direct debit that the lender has validated', () => {
  const entry = { lenderId: 3, eligible: true, finalValidatedNachMandates: mandate('AUTH_SUCCESS', true, { umrn: 'U' }), data: [] };
  expect(rules.mandateOf(entry)?.umrn).toBe('U');
  expect(rules.formattedMandateDetails(entry, undefined, '', '', 3)).toEqual(['APPROVED', false, '']);
});

it.each([
  [['APPROVED', 'REJECTED'], 'APPROVED'],
  [['SUBMITTED', 'MANUAL_VERIFICATION_REQUIRED'], 'MANUAL_VERIFICATION_REQUIRED'],
  [['SUBMITTED', PENDING], 'SUBMITTED'],
  [[PENDING, 'USER_INPUT_REQUIRED'], PENDING],
  [[PENDING, 'REJECTED'], 'REJECTED'],
])('a group of documents with the statuses %s is %s', (statuses, expected) => {
  const assets = statuses.map((status, id) => ({ id, name: `P${id}`, status }) as DigitalAsset);
  const wanted = assets.map(({ id }) => ({ digitalAssetId: id, isMandatory: id ? 'true' : 'TRUE', group: 'Address' }));
  const { finalDigitalAssets } = rules.DamHelper({ assets: wanted }, [
    { id: 9, name: 'Alone', status: PENDING } as DigitalAsset,
    ...assets,
  ]);
  expect(finalDigitalAssets).toMatchObject([
    { name: 'Alone', isMandatory: false },
    { name: 'Address', status: expected, isMandatory: true, isGroup: true },
  ]);
});

it.each<[string, [card: rules.PaperCard, isScreening?: boolean, isLimitOpen?: boolean], rules.PaperCard[], boolean, string]>([
  ['a selfie before the statement', [card('USER_IMAGE', PENDING)], [card('BANK_STATEMENT', PENDING)], true, 'Upload bank statement to proceed'],
  ['a selfie after the statement', [card('USER_IMAGE', PENDING)], [card('BANK_STATEMENT', 'SUBMITTED')], false, ''],
  ['the statement, mandatory', [card('BANK_STATEMENT', PENDING)], [card('USER_IMAGE', PENDING)], false, 'Wait until mandatory docs are uploaded'],
  ['the statement, optional', [card('BANK_STATEMENT', PENDING, false)], [card('USER_IMAGE', PENDING)], true, 'Wait until mandatory docs are uploaded'],
  ['a selfie beside an optional statement', [card('USER_IMAGE', PENDING)], [card('BANK_STATEMENT', PENDING, false)], false, 'Upload bank statement to proceed'],
  ['a selfie while the lender checks others', [card('USER_IMAGE', PENDING), true], [], true, 'Wait until previous documents are verified'],
  ['the video call while the lender checks others', [card('VIDEO_KYC', PENDING), true], [], false, ''],
  ['the statement while a new limit has to be accepted', [card('BANK_STATEMENT', 'APPROVED'), true, true], [], true, 'Wait until previous documents are verified'],
])('says whether a document has to wait: %s', (_, [one, isScreening = false, isLimitOpen = false], others, isDisabled, hint) => {
  const cards = [one, ...others];
  expect([rules.checkIsDocDisabled(one, isScreening, isLimitOpen, cards), rules.getDisableText(one.name, isScreening, cards)]).toEqual([isDisabled, hint]);
}); // prettier-ignore

it('shows the lender’s latest reason for rejecting a document', () => {
  const rejectionDetails = [
    { timestamp: 5, comment: 'Old' },
    { timestamp: '12', classification: 'Unreadable', comment: 'New' },
  ];
  expect(rules.getAssetsSubTitle(card('USER_IMAGE', 'REJECTED', true, { rejectionDetails }))).toBe('Unreadable');
  expect(rules.getDARejectionReason({ rejectionDetails: [{ comment: 'No day' } as never] })).toBe('');
  expect(rules.getDARejectionReason({ rejectionDetails: null as never })).toBe('');
});

it.each<[string, rules.PaperCard[], string, boolean, boolean]>([
  ['one optional document is uploaded', [card('A', 'SUBMITTED', false), card('B', PENDING, false)], 'APPROVED', false, false],
  ['a mandatory one is missing', [card('A', 'SUBMITTED', false), card('B', PENDING)], 'APPROVED', false, true],
  ['only the video call is missing', [card('A', 'APPROVED'), card('VIDEO_KYC', PENDING)], 'APPROVED', false, true],
  ['a signature is missing', [card('A', 'SUBMITTED')], PENDING, false, true],
  ['everything is signed and uploaded', [card('A', 'SUBMITTED')], 'SUBMITTED', false, false],
  ['the lender has everything', [card('A', 'SUBMITTED')], 'APPROVED', true, true],
])('whether submitting is disabled when %s', (_, cards, signature, isWithLender, isDisabled) => {
  expect(rules.isSubmitDisabled(cards, [signature], isWithLender)).toBe(isDisabled);
});
it('hides the submit button once everything is approved', () => {
  expect([[], [card('A', 'APPROVED')], [card('A', PENDING)]].map(cards => rules.isSubmitHidden(cards, false))).toEqual([true, true, false]);
});
