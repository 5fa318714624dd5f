import { COMPANIES, nthOrganizationId } from '../businesses/companies';
import { accountOf, users } from '../people/people';
import { userIdOf } from '../people/people.seed';
import { directors } from './directors';

/** Accounts whose business has no directors yet. In the other businesses in India and Malaysia, everybody is a director. */
const WITHOUT_DIRECTORS = ['start', 'my-new', 'my-draft', 'my-pending', 'my-rejected'];

directors.seed(() => {
  const director = (organization: string, toUser: string) => {
    const user = users.need(toUser);
    return {
      organization,
      toUser,
      firstName: user.first_name![0].description,
      lastName: user.last_name![0].description,
      email: user.user_email.email,
      phone: user.user_phone_number,
    };
  };
  return [
    ...COMPANIES.flatMap((company, i) =>
      WITHOUT_DIRECTORS.includes(company.people[0]?.account ?? '') || !['IN', 'MY'].includes(company.country)
        ? []
        : company.people.map(person => director(nthOrganizationId(i + 1), userIdOf(person))),
    ),
    director(accountOf('nurul').organizations[0], accountOf('aisha')._id),
  ];
});
