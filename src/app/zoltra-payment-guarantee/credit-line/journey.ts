import type { DirectorInvitation, Profile, User } from '@app/records/people';

/** Where a business goes next on its way to a credit line. */
export type Stop = 'business type' | 'KYC form' | 'bank statement' | 'apply' | 'processing' | 'directors' | 'activate';

/** What decides on it. */
export interface Standing {
  /** The state of the application, as far as one counts. */
  status?: string | null;
  /** The newest first. */
  statements: readonly { status?: string }[];
  user?: Pick<User, 'user_kyc_status'>;
  directors: readonly DirectorInvitation[];
  profile?: Pick<Profile, 'bank_statement_action' | 'legalTypeId' | 'kycRequestedBy' | 'pgRequestedBy'>;
  /** The user has read what the check needs and went on. */
  hasReadInfo: boolean;
}

export interface Way {
  /** What opens over a page has the home below it, and without a next stop the user goes there. */
  viaHome: boolean;
  /** Nothing: the user stays where they are, or on the home. */
  stop?: Stop;
}

const here = (stop?: Stop): Way => ({ viaHome: false, stop });
const viaHome = (stop?: Stop): Way => ({ viaHome: true, stop });
const isGranted = (status?: string | null): boolean => status === 'APPROVED' || status === 'VERIFICATION_COMPLETE';
/** The identity check is handed in, whether somebody has looked at it or not. */
const isHandedIn = (kyc: unknown): boolean => kyc === 'Pending' || kyc === 'Approved';

/** For the user who stands for the business: they hand in what is missing. */
export function primaryUserWay(now: Standing): Way {
  const { profile, statements, status, user } = now;
  if (profile?.bank_statement_action === null) return here('bank statement');
  if (profile?.bank_statement_action === 'Skipped') return withoutStatement(now);
  if (statements.length) return status ? applied({ ...now, status: status.toUpperCase() }) : notApplied(now);
  return user?.user_kyc_status ? withKyc(now) : beforeKyc(now);
}

function notApplied({ user, statements: [statement], hasReadInfo }: Standing): Way {
  const kyc = user?.user_kyc_status;
  if (!kyc && hasReadInfo) return here('business type');
  if (isHandedIn(kyc)) {
    if (['PENDING', 'INITIATED', 'ACCEPTED'].includes(statement.status ?? '')) return viaHome('apply');
    return here(statement.status === 'REJECTED' ? 'bank statement' : undefined);
  }
  return kyc === 'Rejected' ? viaHome('KYC form') : here();
}

function applied({ status, user, statements: [{ status: statement }] }: Standing): Way {
  const kyc = user?.user_kyc_status;
  const isKept = statement === 'PENDING' || statement === 'INITIATED' || statement === 'ACCEPTED';
  if (status === 'PENDING' && kyc === 'Rejected') return viaHome('KYC form');
  if (!isHandedIn(kyc)) return viaHome();
  if (status === 'PENDING' && isKept) return viaHome('processing');
  if ((status === 'APPROVED' || status === 'PENDING') && statement === 'REJECTED') return viaHome('bank statement');
  if (status === 'APPROVED' && (kyc === 'Pending' || statement === 'PENDING' || statement === 'INITIATED')) return viaHome('processing');
  if (kyc !== 'Approved' || statement !== 'ACCEPTED') return viaHome();
  return viaHome(isGranted(status) ? 'activate' : status === 'REJECTED' ? 'processing' : undefined);
}

function withKyc({ user }: Standing): Way {
  if (isHandedIn(user?.user_kyc_status)) return viaHome('bank statement');
  return user?.user_kyc_status === 'Rejected' ? viaHome('KYC form') : here();
}

function beforeKyc({ directors, profile, hasReadInfo }: Standing): Way {
  if (directors.length && profile?.legalTypeId?._id) return viaHome('KYC form');
  return here(hasReadInfo ? 'business type' : undefined);
}

function withoutStatement({ status, user }: Standing): Way {
  const kyc = user?.user_kyc_status;
  if (kyc === 'Rejected') return viaHome(status === 'PENDING' ? undefined : 'KYC form');
  if (!isHandedIn(kyc)) return viaHome();
  if (!status) return viaHome('apply');
  if (!isGranted(status)) return viaHome('processing');
  return viaHome(kyc === 'Approved' ? 'activate' : undefined);
}

/** For everybody else who works for the business. */
export function colleagueWay({ status, user, directors, profile }: Standing): Way {
  const hasCredit = isGranted(status?.toUpperCase());
  const hasApplied = !!profile?.pgRequestedBy?._id;
  switch (user?.user_kyc_status) {
    case null:
    case 'Rejected':
      return viaHome(directors.length && profile?.legalTypeId?._id ? 'KYC form' : 'business type');
    case 'Pending':
      if (!profile?.kycRequestedBy?._id) return viaHome('bank statement');
      return viaHome(hasApplied ? 'processing' : 'directors');
    case 'Approved':
      return viaHome(!hasApplied ? 'directors' : hasCredit ? 'activate' : 'processing');
    case 'Not Required':
      return viaHome(hasCredit ? 'activate' : 'directors');
    default:
      return viaHome();
  }
}

/** From the page with the steps, which knows only the application and the user's own check. */
export function simpleStop(status: string | undefined, kyc: string | null | undefined, hasReadInfo: boolean): Stop | undefined {
  if (kyc === 'Rejected') return !status || status === 'PENDING' ? 'KYC form' : undefined;
  if (!status) return isHandedIn(kyc) ? 'apply' : !kyc && hasReadInfo ? 'business type' : undefined;
  if (status === 'PENDING') return isHandedIn(kyc) ? 'processing' : undefined;
  if (kyc === 'Pending') return status === 'APPROVED' ? 'processing' : undefined;
  if (kyc !== 'Approved') return undefined;
  return isGranted(status) ? 'activate' : status === 'REJECTED' ? 'processing' : undefined;
}

/** Somebody has applied for the business already, and nobody can do it again until the lender has said no. */
export const isUnderWay = (status: string | undefined, kyc: string | null | undefined): boolean =>
  !!status && status !== 'REJECTED' && kyc !== 'Rejected';

/** From the older page about the guarantee, which shows what follows an application in a page of its own. */
export function landingStop(status: string | undefined, kyc: string | null | undefined): Stop | 'steps' | undefined {
  const stop = simpleStop(status, kyc, false);
  // Nothing follows a refusal but a new application.
  return stop === 'processing' && status !== 'REJECTED' ? 'steps' : stop;
}
