import { type Row, table, type World } from '../world';
import { COMPANIES } from './companies';
import { nthOrganization } from './organizations';
import { accountOf, userIdOf, users } from './people';

/** A director or partner of a business, asked to prove who they are. */
export interface DirectorRow extends Row {
  organization: string;
  toUser: string;
  firstName: string;
  lastName: string;
}

/** Whoever works for a business is one of its directors, except where nobody has been named yet. */
const NOBODY = ['start', 'my-new', 'my-draft', 'my-pending', 'my-rejected'];

export const directors = table<DirectorRow>('director', 7, world => {
  const director = (organization: string, toUser: string) => {
    const user = users(world).need(toUser);
    return { organization, toUser, firstName: user.first_name![0].description, lastName: user.last_name![0].description };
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
export const identityPage = (origin: string, director: string): string =>
  `${origin.replace('localhost', '127.0.0.1')}/partner/identity/${director}`;

export function viewDirector(world: World, origin: string, row: DirectorRow) {
  const user = users(world).need(row.toUser);
  return {
    _id: row._id,
    toUser: row.toUser,
    onfidoKycUrl: identityPage(origin, row._id),
    additionDetails: { firstName: row.firstName, lastName: row.lastName },
    invitedUserDetails: {
      onfidoKycStatus: user.onfido_kyc_status,
      user_kyc_status: user.user_kyc_status,
      email: user.user_email,
      phone: user.user_phone_number,
    },
  };
}
