import { map, type Observable } from 'rxjs';
import type { WebService } from '@app/services/web.service';
import type { ProofReview } from './proof-flow';

/** How the checks stand as the KYC form hears of it, with the reasons. */
export const kycReviews = (web: WebService) => (): Observable<ProofReview[]> =>
  web
    .getKycDocStatus()
    .pipe(map(list => list.map(({ documentType: name, acceptanceStatus: status, reason }) => ({ name, status, reason }))));

/** The same as the profile's own pages hear of it: there an accepted paper is called approved. */
export const fieldReviews = (web: WebService) => (): Observable<ProofReview[]> =>
  web
    .getDocFieldStatus()
    .pipe(map(list => list.map(({ proof_name: name, request_status: s }) => ({ name, status: s === 'Approved' ? 'Accepted' : s }))));
