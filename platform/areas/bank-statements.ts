import { type Area, type Call, languageOf, open, run } from '../area';
import { businessOf } from '../callers';
import { json, meantFor, partnerPage } from '../partner-page';
import { sealed, unsealed } from '../sealed';
import { statements } from '../seeds/credit-checks';
import { users } from '../seeds/people';
import { Refusal, type World } from '../world';

/** Whose statement a link takes. It was made for one person, and works as long as they are with the business. */
function whoseIn(world: World, link: string): [organization: string, user: string] {
  const [organization, user] = unsealed(link).split('_');
  if (!users(world).get(user)?.organizations.includes(organization)) throw new Refusal(404, 'This link does not work');
  return [organization, user];
}

/** The page where the caller's statement is handed in. It returns to the address that the app names. */
const link = (call: Call) => {
  const { origin, caller, body } = call;
  const back = encodeURIComponent(String(body.input?.returnUrl));
  const url = `${origin}/partner/statement/${sealed(`${businessOf(caller)}_${caller.userId}`)}?lang=${languageOf(call)}&back=${back}`;
  return { data: { data: { transactionLink: { url } } } };
};

const bankStatements: Area = {
  [run('perfios-bank-statements-link')]: link,
  [run('perfios-bank-statements-link').replace('/run/', '/runWithNoAuth/')]: link,

  'GET PARTNER/statement/:organization': open(({ world, params }) =>
    partnerPage({
      title: 'Your bank statement',
      body: '<p>The last six months of your main account.</p>',
      script: `
meant(${json(meantFor(world, ...whoseIn(world, params['organization'])))});
for (const [label, status] of [['Send the statement', 'ACCEPTED'], ['Send something unreadable', 'REJECTED']])
  button(label, async () => {
    const answer = await call(location.pathname, { status }).catch(() => null);
    const back = homeward(query.get('back'));
    if (answer?.ok && back) location.href = back;
  }, status !== 'ACCEPTED');
`,
    }),
  ),
  // The lender looks at it for ten seconds.
  'POST PARTNER/statement/:organization': open(({ world, params, body }) => {
    const [organization] = whoseIn(world, params['organization']);
    const statement = statements(world).add({ organization, status: 'PENDING', created_at: new Date(world.now()).toISOString() });
    world.later(10, () => (statement.status = body.status === 'REJECTED' ? 'REJECTED' : 'ACCEPTED'));
    return {};
  }),
};
export default bankStatements;
