import type { Call } from '../area';
import { organizations } from '../businesses/organizations';
import { businessOf } from '../callers';
import { type Purpose, sendCode, SIX_DIGITS, takeCode } from '../codes';
import { amountSent } from '../sent';
import { refuse } from '../world';
import { freeOf } from './ledger';
import { walletOf } from './wallets';

/** The phone that confirms what leaves the wallet. */
function walletPhone({ caller }: Call): string {
  const phone = organizations.need(businessOf(caller)).organization_transaction_phone_number;
  return phone?.verification ? phone.phone_number : refuse('Please confirm the phone of your wallet first');
}

/** Whether this much may leave the wallet now, and at this user's word. */
function checkMoney({ caller }: Call, amount: number): void {
  const own = businessOf(caller);
  if (!walletOf(own)) refuse('You have no wallet yet');
  if (caller.user.user_kyc_status !== 'Approved') refuse('Your identity has to be checked first');
  if (amount > freeOf(own)) refuse('There is not enough money in the wallet');
}

/** A code counts for one service and one amount. */
const purpose = (service: string, amount: number): Purpose => `money: ${service} ${amount}`;

export const sendMoneyCode = (service: string) => (call: Call<{ amount: number }>) => {
  const amount = amountSent(call.body.amount, 'INR');
  checkMoney(call, amount);
  sendCode(purpose(service, amount), walletPhone(call), SIX_DIGITS);
  return { success: true };
};
export function takeMoneyCode(call: Call<{ otp: string }>, service: string, amount: number): void {
  checkMoney(call, amount);
  takeCode(purpose(service, amount), walletPhone(call), String(call.body.otp));
}
