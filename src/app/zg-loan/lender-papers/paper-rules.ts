import type { DigitalAsset, LenderMandate, LenderMandates, LoanAction, LoanInfos, RecollectionTasks } from '@app/records/credit';

// The rules of the page with a lender's documents: the status of each document and signature, and whether the borrower can act on it. The
// lender's records call a document a "digital asset" (DA).

/** The status of a document, a signature or a mandate. */
export const DIGITAL_ASSET_STATUS = {
  APPROVED: 'APPROVED',
  REJECTED: 'REJECTED',
  SUBMITTED: 'SUBMITTED',
  PENDING: 'PENDING',
  USER_INPUT_REQUIRED: 'USER_INPUT_REQUIRED',
  MANUAL_VERIFICATION_REQUIRED: 'MANUAL_VERIFICATION_REQUIRED',
} as const;
const { APPROVED, REJECTED, SUBMITTED, PENDING, USER_INPUT_REQUIRED, MANUAL_VERIFICATION_REQUIRED } = DIGITAL_ASSET_STATUS;

/** The statuses in which the borrower has to act. */
const ACTIONABLE_DA_STATUS: readonly string[] = [PENDING, USER_INPUT_REQUIRED, REJECTED];
export const isActionable = ({ status }: { status: string }): boolean => ACTIONABLE_DA_STATUS.includes(status);

export const DIGITAL_ASSET_NAMES = {
  BANK_STATEMENT: 'BANK_STATEMENT',
  CPV_BUSINESS: 'CPV_BUSINESS',
  USER_IMAGE: 'USER_IMAGE',
  UDYAM_AADHAAR: 'UDYAM_AADHAAR',
  VIDEO_KYC: 'VIDEO_KYC',
} as const;
const { BANK_STATEMENT, CPV_BUSINESS, VIDEO_KYC } = DIGITAL_ASSET_NAMES;

/** A document that the lender needs, or a group of documents of which one is enough. */
export interface PaperCard extends Omit<DigitalAsset, 'id' | 'rejectionDetails'> {
  id?: number;
  isMandatory: boolean;
  group?: string;
  isGroup?: true;
  rejectionDetails?: DigitalAsset['rejectionDetails'];
}

/** The status of a signature, whether it can't be given now, and the explanation. */
export type CardState = readonly [status: string, isDisabled: boolean, subtitle: string];

/** The ID of the lender whose borrowers start the direct debit mandate themselves. All other lenders initiate it. */
const IDFC = 12;

// Loan actions

/** The newest action of this name. */
export const getLoanAction = (actions: readonly LoanAction[], name: string): LoanAction | undefined =>
  actions.filter(({ action }) => action === name).reduce<LoanAction | undefined>((a, b) => (a && a.id >= b.id ? a : b), undefined);
export const getLoanActionStatus = (actions: readonly LoanAction[] = [], name: string): string =>
  getLoanAction(actions, name)?.actionStatus || 'NO_STATUS';

// Agreement and direct debit

/** The result of the signing page counts until the lender has confirmed the signature. */
export function agreementStatusOf(infos: LoanInfos = {}): string {
  const { LOAN_AGREEMENT_STATUS, LOAN_AGREEMENT_REDIRECTION_STATUS: returned } = infos;
  const status = LOAN_AGREEMENT_STATUS ?? '';
  return status.toUpperCase() === 'REQUESTED' && returned ? `redirection_${returned}` : status;
}

export function formattedAgreementDetails(status: string | undefined, message: string, storedMessage?: string): CardState {
  switch (status?.toUpperCase()) {
    case undefined:
    case '':
      return [PENDING, true, 'Please wait while we initiate your loan agreement'];
    case 'COMPLETED':
      return [APPROVED, false, ''];
    case 'REDIRECTION_SUCCESS':
      return [SUBMITTED, false, 'Signed Successfully'];
    case 'REDIRECTION_FAILURE':
    case 'REDIRECTION_CANCEL':
      return [REJECTED, false, message || storedMessage || ''];
    default:
      return [PENDING, false, ''];
  }
}

/** Prefers signed mandates to pending ones, and among these mandatory ones to others. */
export function getFinalMandatoryMandateDetails(mandates: readonly LenderMandate[] = []): LenderMandate | undefined {
  const first = (status: string, isMandatory: boolean) =>
    mandates.find(mandate => mandate.active && mandate.status === status && !!mandate.mandatory === isMandatory);
  return first('AUTH_SUCCESS', true) ?? first('AUTH_SUCCESS', false) ?? first('AUTH_PENDING', true) ?? first('AUTH_PENDING', false);
}
export const mandateOf = (entry?: LenderMandates): LenderMandate | undefined =>
  entry?.eligible ? entry.finalValidatedNachMandates : getFinalMandatoryMandateDetails(entry?.data);

/** `returned`: how the borrower came back from the signing page, such as "success". */
export function formattedMandateDetails(
  entry: LenderMandates | undefined,
  mandate: LenderMandate | undefined,
  returned: string,
  message: string,
  lender: number,
): CardState {
  if (entry?.eligible) return [APPROVED, false, ''];
  if (!mandate && lender !== IDFC) return [PENDING, true, 'Please wait while we initiate your Nach'];
  const isPhysical = mandate?.mandateType?.toUpperCase() === 'PHYSICAL';
  if (mandate?.status === 'AUTH_SUCCESS') {
    const physical = 'Physical Mandate is been asked. Please wait till the nach is approved from bank';
    return [SUBMITTED, false, isPhysical ? physical : 'Approval may take up to 48 hours from bankk'];
  }
  if (isPhysical) return [PENDING, true, 'Physical Mandate is been asked. Please complete it offline'];
  if (returned) return returned === 'success' ? [SUBMITTED, false, 'Signed Successfully'] : [REJECTED, false, message];
  return [PENDING, false, ''];
}

// Documents

function groupStatus(cards: readonly PaperCard[]): string {
  const found = [APPROVED, MANUAL_VERIFICATION_REQUIRED, SUBMITTED].find(status => cards.some(card => card.status === status));
  return found ?? (cards.every(({ status }) => status === PENDING || status === USER_INPUT_REQUIRED) ? PENDING : REJECTED);
}

/** The cards that the borrower sees. Documents of one group share a card. */
export function DamHelper(request: RecollectionTasks['collectionRequest'] | undefined, digitalAssets: readonly DigitalAsset[] = []) {
  const cards = digitalAssets.map((asset): PaperCard => {
    const wanted = request?.assets.find(({ digitalAssetId }) => digitalAssetId === asset.id);
    return { ...asset, isMandatory: String(wanted?.isMandatory) === 'true', group: wanted?.group || '' };
  });
  const assetsWithOutGroup = cards.filter(({ group }) => !group);
  const assetsWithGroup = cards.filter(({ group }) => !!group);
  const groups = [...new Set(assetsWithGroup.map(({ group }) => group!))].map((name): PaperCard => {
    const members = assetsWithGroup.filter(({ group }) => group === name);
    const [{ collectionRequestId, userId, realmId }] = members;
    if (members.length === 1) return members[0];
    return {
      collectionRequestId,
      userId,
      realmId,
      name,
      status: groupStatus(members),
      isMandatory: members.some(({ isMandatory }) => isMandatory),
      isGroup: true,
      rejectionDetails: members.flatMap(({ rejectionDetails }) => rejectionDetails ?? []).filter(Boolean),
    };
  });
  return { assetsWithOutGroup, assetsWithGroup, finalDigitalAssets: [...assetsWithOutGroup, ...groups] };
}

const statementOf = (cards: readonly PaperCard[]) => cards.find(({ name }) => name === BANK_STATEMENT);

/** Whether a document can't be uploaded yet, because others have to come first. */
export function checkIsDocDisabled(
  card: PaperCard | undefined,
  isDocScreeningPending: boolean,
  isLimitAcceptancePending: boolean,
  cards: readonly PaperCard[],
): boolean {
  if (!card?.name) return true;
  if (card.name === VIDEO_KYC) return false;
  if (isDocScreeningPending) {
    if (isActionable(card)) return true;
    if (card.name === BANK_STATEMENT && isLimitAcceptancePending) return true;
  }
  if (card.name === CPV_BUSINESS) return false;
  // A mandatory bank statement comes first. An optional one comes after all mandatory documents and before the other optional ones.
  const statement = statementOf(cards);
  const waitsForStatement = !!statement && isActionable(statement) && isActionable(card);
  if (statement?.isMandatory) return card.name !== BANK_STATEMENT && waitsForStatement;
  const isMandatoryOpen = cards.some(other => other.isMandatory && isActionable(other));
  if (card.name === BANK_STATEMENT) return isMandatoryOpen;
  return !isMandatoryOpen && waitsForStatement;
}

export function getDisableText(name: string, isDocScreeningPending: boolean, cards: readonly PaperCard[]): string {
  if (name === VIDEO_KYC) return '';
  if (isDocScreeningPending) return 'Wait until previous documents are verified';
  const statement = statementOf(cards);
  if (!statement || !isActionable(statement)) return '';
  return name === BANK_STATEMENT ? 'Wait until mandatory docs are uploaded' : 'Upload bank statement to proceed';
}

/** The reason of the lender's latest rejection. */
export function getDARejectionReason(card: Pick<PaperCard, 'rejectionDetails'>): string {
  const rejectionDetails = card.rejectionDetails ?? [];
  const latest = Math.max(0, ...rejectionDetails.map(({ timestamp }) => parseInt(String(timestamp ?? 0), 10) || 0));
  const last = rejectionDetails.find(({ timestamp }) => String(timestamp) === String(latest));
  return last?.subClassification || last?.classification || last?.comment || '';
}
export function getAssetsSubTitle(card: PaperCard, isLimitAcceptancePending = false): string {
  if (card.status === SUBMITTED) return 'Submitted Successfully';
  if (card.status === REJECTED) return getDARejectionReason(card);
  return card.name === BANK_STATEMENT && card.status === APPROVED && isLimitAcceptancePending ? 'Accept the revised limit' : '';
}

// Submission

export const isSubmitHidden = (cards: readonly PaperCard[], isDocScreeningPending: boolean): boolean =>
  isDocScreeningPending || cards.every(({ status }) => status === APPROVED);

export function isSubmitDisabled(cards: readonly PaperCard[], signatures: readonly string[], isWithLender: boolean): boolean {
  if (isWithLender || signatures.some(status => isActionable({ status }))) return true;
  const open = cards.filter(({ status }) => status !== APPROVED);
  const mandatory = open.filter(({ isMandatory, name }) => isMandatory && name !== VIDEO_KYC);
  if (mandatory.length) return mandatory.some(isActionable);
  return !open.some(({ status }) => status === SUBMITTED || status === MANUAL_VERIFICATION_REQUIRED);
}
/** The names of the documents that are submitted to the lender. */
export const assetNamesOf = (cards: readonly PaperCard[]): string[] =>
  cards.filter(({ status }) => status === SUBMITTED || status === MANUAL_VERIFICATION_REQUIRED).map(({ name }) => name);
