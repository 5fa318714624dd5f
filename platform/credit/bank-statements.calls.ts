import { type Area, type Call, languageOf, open, run } from '../area';
import { organizations } from '../businesses/organizations';
import { businessOf } from '../callers';
import { partnerPage } from '../partner-pages/partner-page';
import { sealed, unsealed } from '../sealed';
import { statements } from '../verification/credit-checks';
import { world } from '../world';

/** The page where the caller's statement is handed in. It returns to the address that the app names. */
const link = (call: Call) => {
  const { origin, caller, body } = call;
  const back = encodeURIComponent(String(body.input?.returnUrl));
  const url = `${origin}/partner/statement/${sealed(businessOf(caller))}?lang=${languageOf(call)}&back=${back}`;
  return { data: { data: { transactionLink: { url } } } };
};

const bankStatements: Area = {
  [run('perfios-bank-statements-link')]: link,
  [run('perfios-bank-statements-link').replace('/run/', '/runWithNoAuth/')]: link,

  'GET PARTNER/statement/:organization': open(() =>
    partnerPage({
      title: 'Your bank statement',
      body: '<p>The last six months of your main account.</p>',
      script: `
for (const [label, status] of [['Send the statement', 'ACCEPTED'], ['Send something unreadable', 'REJECTED']])
  button(label, async () => {
    const answer = await call(location.pathname, { status }).catch(() => null);
    const back = webAddress(query.get('back'));
    if (answer?.ok && back) location.href = back;
  }, status !== 'ACCEPTED');
`,
    }),
  ),
  // The lender looks at it for ten seconds.
  'POST PARTNER/statement/:organization': open(({ params, body }) => {
    const organization = organizations.need(unsealed(params['organization']))._id;
    const statement = statements.add({ organization, status: 'PENDING', created_at: world.isoNow() });
    world.later(10, () => (statement.status = body.status === 'REJECTED' ? 'REJECTED' : 'ACCEPTED'));
    return {};
  }),
};
export default bankStatements;
