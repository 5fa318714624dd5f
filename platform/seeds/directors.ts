import { INDIA } from '@app/core/ids';
import { type Call, languageOf } from '../area';
import { sealed } from '../sealed';
import { type Row, table } from '../world';
import { COMPANIES } from './companies';
import { nthOrganization, organizations } from './organizations';
import { accountOf, userIdOf, type UserRow, users } from './people';

/** A director or partner of a business, asked to prove who they are. */
export interface DirectorRow extends Row {
  organization: string;
  toUser: string;
  firstName: string;
  lastName: string;
  /** How this person was invited; the list says so, and not what the person's own account holds. */
  email: string;
  phone?: UserRow['user_phone_number'];
  /** The invitation let this person into the business. */
  isNew?: boolean;
}

/** Whoever works for a business is one of its directors, except where nobody has been named yet. */
const NOBODY = ['start', 'my-new', 'my-draft', 'my-pending', 'my-rejected'];

export const directors = table<DirectorRow>('director', 7, world => {
  const director = (organization: string, toUser: string) => {
    const user = users(world).need(toUser);
    const [firstName, lastName] = [user.first_name![0].description, user.last_name![0].description];
    return { organization, toUser, firstName, lastName, email: user.user_email.email, phone: user.user_phone_number };
  };
  return [
    ...COMPANIES.flatMap((company, i) =>
      NOBODY.includes(company.people[0]?.account ?? '') || !['IN', 'MY'].includes(company.country)
        ? []
        : company.people.map(person => director(nthOrganization(i + 1), userIdOf(person))),
    ),
    director(accountOf(world, 'nurul').organizations[0], accountOf(world, 'aisha')._id),
  ];
});

/** The page on which a director outside India proves who they are. */
export const identityPage = (call: Pick<Call, 'origin' | 'headers'>, director: string): string =>
  `${call.origin.replace('localhost', '127.0.0.1')}/partner/identity/${sealed(director)}?lang=${languageOf(call)}`;

export function viewDirector(call: Call, row: DirectorRow) {
  const { world } = call;
  const user = users(world).need(row.toUser);
  const isAbroad = organizations(world).need(row.organization).organization_country !== INDIA;
  return {
    _id: row._id,
    toUser: row.toUser,
    onfidoKycUrl: identityPage(call, row._id),
    additionDetails: { firstName: row.firstName, lastName: row.lastName },
    invitedUserDetails: {
      onfidoKycStatus: user.onfido_kyc_status,
      // Abroad the identity check is the only one.
      user_kyc_status: isAbroad ? user.onfido_kyc_status : user.user_kyc_status,
      email: { email: row.email },
      phone: row.phone,
    },
  };
}
