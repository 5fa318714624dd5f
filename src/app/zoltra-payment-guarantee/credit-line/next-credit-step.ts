import type { DirectorInvitation, Profile, User } from '@app/records/people';

/** The possible next steps of a business towards a credit line. */
export type CreditStep = 'business type' | 'KYC form' | 'bank statement' | 'apply' | 'processing' | 'directors' | 'activate';

/** The data that determine the next step. */
export interface CreditState {
  /** The status of the application, if one counts. */
  status?: string | null;
  /** The newest statements first. */
  statements: readonly { status?: string }[];
  user?: Pick<User, 'user_kyc_status'>;
  directors: readonly DirectorInvitation[];
  profile?: Pick<Profile, 'bank_statement_action' | 'legalTypeId' | 'kycRequestedBy' | 'pgRequestedBy'>;
  /** The user has read what the identity check needs, and continued. */
  hasReadInfo: boolean;
}

export interface Redirect {
  /** Opens the home page first: a modal needs it below, and without a next step the user stays there. */
  viaHome: boolean;
  /** The page or modal to open. Without one, the user stays on the current page, or on the home page. */
  step?: CreditStep;
}

const direct = (step?: CreditStep): Redirect => ({ viaHome: false, step });
const viaHome = (step?: CreditStep): Redirect => ({ viaHome: true, step });
const isApproved = (status?: string | null): boolean => status === 'APPROVED' || status === 'VERIFICATION_COMPLETE';
/** Whether the documents of the identity check were submitted, reviewed or not. */
const hasSubmittedKyc = (kyc: unknown): boolean => kyc === 'Pending' || kyc === 'Approved';

/** The next step of the business's primary user, who submits what is missing. */
export function primaryUserRedirect(now: CreditState): Redirect {
  const { profile, statements, status, user } = now;
  if (profile?.bank_statement_action === null) return direct('bank statement');
  if (profile?.bank_statement_action === 'Skipped') return withoutStatement(now);
  if (statements.length) return status ? applied({ ...now, status: status.toUpperCase() }) : notApplied(now);
  return user?.user_kyc_status ? withKyc(now) : beforeKyc(now);
}

/** A bank statement was sent, but the business hasn't applied yet. */
function notApplied({ user, statements: [statement], hasReadInfo }: CreditState): Redirect {
  const kyc = user?.user_kyc_status;
  if (!kyc && hasReadInfo) return direct('business type');
  if (hasSubmittedKyc(kyc)) {
    if (['PENDING', 'INITIATED', 'ACCEPTED'].includes(statement.status ?? '')) return viaHome('apply');
    return direct(statement.status === 'REJECTED' ? 'bank statement' : undefined);
  }
  return kyc === 'Rejected' ? viaHome('KYC form') : direct();
}

/** A bank statement was sent, and the business has applied. */
function applied({ status, user, statements: [{ status: statement }] }: CreditState): Redirect {
  const kyc = user?.user_kyc_status;
  const isStatementUsable = statement === 'PENDING' || statement === 'INITIATED' || statement === 'ACCEPTED';
  if (status === 'PENDING' && kyc === 'Rejected') return viaHome('KYC form');
  if (!hasSubmittedKyc(kyc)) return viaHome();
  if (status === 'PENDING' && isStatementUsable) return viaHome('processing');
  if ((status === 'APPROVED' || status === 'PENDING') && statement === 'REJECTED') return viaHome('bank statement');
  if (status === 'APPROVED' && (kyc === 'Pending' || statement === 'PENDING' || statement === 'INITIATED')) return viaHome('processing');
  if (kyc !== 'Approved' || statement !== 'ACCEPTED') return viaHome();
  if (isApproved(status)) return viaHome('activate');
  return viaHome(status === 'REJECTED' ? 'processing' : undefined);
}

/** No bank statement was sent, but the identity check has begun. */
function withKyc({ user }: CreditState): Redirect {
  if (hasSubmittedKyc(user?.user_kyc_status)) return viaHome('bank statement');
  return user?.user_kyc_status === 'Rejected' ? viaHome('KYC form') : direct();
}

/** Neither a bank statement nor the documents of the identity check were sent. */
function beforeKyc({ directors, profile, hasReadInfo }: CreditState): Redirect {
  if (directors.length && profile?.legalTypeId?._id) return viaHome('KYC form');
  return direct(hasReadInfo ? 'business type' : undefined);
}

/** The user has skipped the bank statement. */
function withoutStatement({ status, user }: CreditState): Redirect {
  const kyc = user?.user_kyc_status;
  if (kyc === 'Rejected') return viaHome(status === 'PENDING' ? undefined : 'KYC form');
  if (!hasSubmittedKyc(kyc)) return viaHome();
  if (!status) return viaHome('apply');
  if (!isApproved(status)) return viaHome('processing');
  return viaHome(kyc === 'Approved' ? 'activate' : undefined);
}

/** The next step of all other users of the business. */
export function colleagueRedirect({ status, user, directors, profile }: CreditState): Redirect {
  const hasCredit = isApproved(status?.toUpperCase());
  const hasApplied = !!profile?.pgRequestedBy?._id;
  switch (user?.user_kyc_status) {
    case null:
    case 'Rejected':
      return viaHome(directors.length && profile?.legalTypeId?._id ? 'KYC form' : 'business type');
    case 'Pending':
      if (!profile?.kycRequestedBy?._id) return viaHome('bank statement');
      return viaHome(hasApplied ? 'processing' : 'directors');
    case 'Approved':
      if (!hasApplied) return viaHome('directors');
      return viaHome(hasCredit ? 'activate' : 'processing');
    case 'Not Required':
      return viaHome(hasCredit ? 'activate' : 'directors');
    default:
      return viaHome();
  }
}

/** The next step from the page that explains the steps, which knows only the application and the user's own identity check. */
export function nextCreditStep(status: string | undefined, kyc: string | null | undefined, hasReadInfo: boolean): CreditStep | undefined {
  if (kyc === 'Rejected') return !status || status === 'PENDING' ? 'KYC form' : undefined;
  if (!status) {
    if (hasSubmittedKyc(kyc)) return 'apply';
    return !kyc && hasReadInfo ? 'business type' : undefined;
  }
  if (status === 'PENDING') return hasSubmittedKyc(kyc) ? 'processing' : undefined;
  if (kyc === 'Pending') return status === 'APPROVED' ? 'processing' : undefined;
  if (kyc !== 'Approved') return undefined;
  if (isApproved(status)) return 'activate';
  return status === 'REJECTED' ? 'processing' : undefined;
}

/**
 * Whether the business has already applied. It can't apply again unless the lender rejects the application. A user whose own identity
 * check is missing or was rejected begins with that.
 */
export const hasOpenApplication = (status: string | undefined, kyc: string | null | undefined): boolean =>
  !!status && status !== 'REJECTED' && !!kyc && kyc !== 'Rejected';

/** The next step from the older page about the guarantee, which shows the state of an application on a page of its own. */
export function landingPageStep(status: string | undefined, kyc: string | null | undefined): CreditStep | 'steps' | undefined {
  const step = nextCreditStep(status, kyc, false);
  // After a rejection, the only next step is a new application.
  return step === 'processing' && status !== 'REJECTED' ? 'steps' : step;
}
