import { INDIA } from '@app/core/ids';
import { type Call, languageOf, partnerOrigin } from '../area';
import { COMPANIES } from '../businesses/companies';
import { nthOrganization, organizations } from '../businesses/organizations';
import { accountOf, userIdOf, type UserRow, users } from '../people/people';
import { sealed } from '../sealed';
import { type Row, table } from '../world';

/** A director or partner of a business, asked to prove who they are. */
export interface DirectorRow extends Row {
  organization: string;
  /** Their account, once they have agreed to belong to the business. */
  toUser?: string;
  /** Who has named them. */
  by?: string;
  firstName: string;
  lastName: string;
  /** How this person was invited; the list says so, and not what the person's own account holds. */
  email: string;
  phone?: UserRow['user_phone_number'];
}

/** Whoever works for a business is one of its directors, except where nobody has been named yet. */
const NOBODY = ['start', 'my-new', 'my-draft', 'my-pending', 'my-rejected'];

export const directors = table<DirectorRow>('director', 7, () => {
  const director = (organization: string, toUser: string) => {
    const user = users.need(toUser);
    const [firstName, lastName] = [user.first_name![0].description, user.last_name![0].description];
    return { organization, toUser, firstName, lastName, email: user.user_email.email, phone: user.user_phone_number };
  };
  return [
    ...COMPANIES.flatMap((company, i) =>
      NOBODY.includes(company.people[0]?.account ?? '') || !['IN', 'MY'].includes(company.country)
        ? []
        : company.people.map(person => director(nthOrganization(i + 1), userIdOf(person))),
    ),
    director(accountOf('nurul').organizations[0], accountOf('aisha')._id),
  ];
});

/** The page on which a director outside India proves who they are. */
export const identityPage = (call: Pick<Call, 'origin' | 'headers'>, director: string): string =>
  `${partnerOrigin(call.origin)}/partner/identity/${sealed(director)}?lang=${languageOf(call)}`;

export function viewDirector(call: Call, row: DirectorRow) {
  // Until they agree, only what the invitation says is shown.
  const user = users.get(row.toUser);
  const isAbroad = organizations.need(row.organization).organization_country !== INDIA;
  const identity = user ? user.onfido_kyc_status : isAbroad ? 'Pending' : null;
  return {
    _id: row._id,
    toUser: row.toUser,
    // Only the director proves who they are.
    onfidoKycUrl: row.toUser === call.caller.userId ? identityPage(call, row._id) : undefined,
    additionDetails: { firstName: row.firstName, lastName: row.lastName },
    invitedUserDetails: {
      onfidoKycStatus: identity,
      // Abroad the identity check is the only one.
      user_kyc_status: isAbroad ? identity : (user?.user_kyc_status ?? null),
      email: { email: row.email },
      phone: row.phone,
    },
  };
}
