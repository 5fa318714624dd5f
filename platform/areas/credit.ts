import { type Area, type Call, run } from '../area';
import { businessOf } from '../callers';
import { creditLineOf, GUARANTEE_PRODUCT, viewMoney } from '../seeds/credit-lines';

const moneyOf = ({ world, caller }: Call) => viewMoney(world, businessOf(caller));

/** The credit line behind a business's orders, and what a business has in money at all. */
const area: Area = {
  'GET LMS/lending-limit/financial-meta-data': moneyOf,
  'GET LOAN/lending-limit/financial-meta-data': moneyOf,

  [run('pg-products-fetch-apply')]: ({ world, caller }) => {
    const line = creditLineOf(world, businessOf(caller));
    const product = { id: GUARANTEE_PRODUCT, name: 'Payment guarantee', loanType: 'GUARANTEE', maxPrincipal: line?.allowedLimit ?? 0 };
    const loans = viewMoney(world, businessOf(caller)).data[0]?.transcationDetail.pgData as { loans?: object[] } | undefined;
    return { success: true, data: { pgEnabledLoanProducts: [product], loans: loans?.loans ?? [] } };
  },
  [run('fetch-documents-to-recollect')]: ({ world, caller }) => {
    const line = creditLineOf(world, businessOf(caller));
    const missing = line?.agreement?.status !== 'COMPLETED';
    return {
      data: {
        recollectionDocs: line?.paysSellers
          ? [{ lenderId: line.lender, isDocUploadNeeded: missing, isAnyDocMandatory: missing, limitAcceptancePending: false }]
          : [],
      },
    };
  },
};
export default area;
