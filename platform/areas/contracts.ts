import { type Area, run } from '../area';
import { businessOf } from '../callers';
import { viewDrawings, viewLines, viewSellerLoans } from '../seeds/drawings';

/** Sellers paid by a lender, whom the buyer repays later. */
const area: Area = {
  [run('contract-transaction-history')]: ({ world, caller }) => ({
    data: { ...viewDrawings(world, businessOf(caller)), transactions: [], etms: [] },
  }),
  [run('get-multi-loc-loan-details-v2')]: ({ world, caller }) => ({ data: viewLines(world, businessOf(caller)) }),
  'GET OMS/order/seller-loans': ({ world, caller }) => ({ loans: viewSellerLoans(world, businessOf(caller)) }),
};
export default area;
