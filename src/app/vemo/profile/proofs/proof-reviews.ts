import { map, type Observable } from 'rxjs';
import { entriesOf } from '@app/core/entries';
import type { WebService } from '@app/services/web.service';
import type { ProofReview } from './proof-flow';

/** The review statuses for the KYC form, with the reasons for rejections. */
export const kycReviews = (web: WebService) => (): Observable<ProofReview[]> =>
  web
    .getKycDocStatus()
    .pipe(map(list => entriesOf(list).map(({ documentType: name, acceptanceStatus: status, reason }) => ({ name, status, reason }))));

/** The same for the profile's own pages. Their endpoint says "Approved" instead of "Accepted". */
export const profileReviews = (web: WebService) => (): Observable<ProofReview[]> =>
  web
    .getDocFieldStatus()
    .pipe(
      map(list => entriesOf(list).map(({ proof_name: name, request_status: s }) => ({ name, status: s === 'Approved' ? 'Accepted' : s }))),
    );
