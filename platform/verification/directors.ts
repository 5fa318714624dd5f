import type { DirectorInvitation } from '@app/records/people';
import { INDIA } from '@app/core/ids';
import { organizations } from '../businesses/organizations';
import { type Call, languageOf, partnerOrigin } from '../endpoint';
import { type UserRow, users } from '../people/people';
import { sealed } from '../sealed';
import { type Row, table } from '../world';

/** A director or partner of a business, who has to prove their identity. */
export interface DirectorRow extends Row {
  organization: string;
  /** Their account, once they have agreed to join the business. */
  toUser?: string;
  /** The user who named them. */
  by?: string;
  firstName: string;
  lastName: string;
  /** The contact details in the invitation. The list shows these, not those in the person's own account. */
  email: string;
  phone?: UserRow['user_phone_number'];
}

export const directors = table<DirectorRow>('director', 7);

/** The page on which a director outside India proves their identity. */
export const identityCheckUrl = (call: Pick<Call, 'origin' | 'headers'>, director: string): string =>
  `${partnerOrigin(call.origin)}/partner/identity/${sealed(director)}?lang=${languageOf(call)}`;

export function viewDirector(call: Call, row: DirectorRow): DirectorInvitation {
  // Until they agree, only what the invitation says is shown.
  const user = users.get(row.toUser);
  const isAbroad = organizations.need(row.organization).organization_country !== INDIA;
  const statusBeforeJoining = isAbroad ? 'Pending' : null;
  const identity = user ? user.onfido_kyc_status : statusBeforeJoining;
  return {
    _id: row._id,
    toUser: row.toUser,
    // Only the directors themselves get the link to their identity check.
    onfidoKycUrl: row.toUser === call.caller.userId ? identityCheckUrl(call, row._id) : undefined,
    additionDetails: { firstName: row.firstName, lastName: row.lastName },
    invitedUserDetails: {
      onfidoKycStatus: identity,
      // Outside India, the identity check is the only one.
      user_kyc_status: isAbroad ? identity : (user?.user_kyc_status ?? null),
      email: { email: row.email },
      phone: row.phone,
    },
  };
}
