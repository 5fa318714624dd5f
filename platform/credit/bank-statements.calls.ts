// The partner's page on which a business sends its bank statement to the lender.

import { organizations } from '../businesses/organizations';
import { businessOf } from '../callers';
import { type Area, type Call, languageOf, allowGuests, workflowRoute } from '../endpoint';
import { sealed, unsealed } from '../sealed';
import { statements } from '../verification/credit-checks';
import { world } from '../world';
import { bankStatementPage } from './bank-statement.page';

/** The link to the page where the caller sends the bank statement. */
const link = (call: Call<'uploadBankStatement'>) => {
  const { origin, caller, body } = call;
  const back = encodeURIComponent(String(body.returnUrl));
  const url = `${origin}/partner/statement/${sealed(businessOf(caller))}?lang=${languageOf(call)}&back=${back}`;
  return { data: { data: { transactionLink: { url } } } };
};

const bankStatements: Area = {
  [workflowRoute('perfios-bank-statements-link')]: link,
  [workflowRoute('perfios-bank-statements-link').replace('/run/', '/runWithNoAuth/')]: link,

  'GET PARTNER/statement/:organization': bankStatementPage,
  // The lender's review takes ten seconds.
  'POST PARTNER/statement/:organization': allowGuests<{ status: string }>(({ params, body }) => {
    const organization = organizations.need(unsealed(params['organization']))._id;
    const statement = statements.add({ organization, status: 'PENDING', created_at: world.isoNow() });
    world.later(10, () => (statement.status = body.status === 'REJECTED' ? 'REJECTED' : 'ACCEPTED'));
    return {};
  }),
};
export default bankStatements;
