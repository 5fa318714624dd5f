import { organizations } from '../businesses/organizations';
import { businessOf } from '../callers';
import { type Purpose, sendCode, SIX_DIGITS, verifyCode } from '../codes';
import type { Call } from '../endpoint';
import { readAmount, requireValues } from '../read-input';
import { refuse } from '../world';
import { freeBalanceOf } from './ledger';
import { walletOf } from './wallets';

/** The phone number that gets the codes for payments from the wallet. */
function walletPhone({ caller }: Call): string {
  const phone = organizations.need(businessOf(caller)).organization_transaction_phone_number;
  return phone?.verification ? phone.phone_number : refuse('Please confirm the phone of your wallet first');
}

/** Refuses unless the wallet has enough money and this user may pay from it. */
function checkMoney({ caller }: Call, amount: number): void {
  const own = businessOf(caller);
  if (!walletOf(own)) refuse('You have no wallet yet');
  if (caller.user.user_kyc_status !== 'Approved') refuse('Your identity has to be checked first');
  if (amount > freeBalanceOf(own)) refuse('There is not enough money in the wallet');
}

/** A code is valid for one service and one amount. */
const codePurpose = (service: string, amount: number): Purpose => `money: ${service} ${amount}`;

export const sendMoneyCode = (service: string) => (call: Call<{ amount: number; contactNumber: string }>) => {
  const amount = readAmount(call.body.amount, 'INR');
  checkMoney(call, amount);
  const phone = walletPhone(call);
  requireValues(call.body, { contactNumber: phone });
  sendCode(codePurpose(service, amount), phone, SIX_DIGITS);
  return { success: true };
};
export function verifyMoneyCode(call: Call<{ otp: string }>, service: string, amount: number): void {
  checkMoney(call, amount);
  verifyCode(codePurpose(service, amount), walletPhone(call), String(call.body.otp));
}
