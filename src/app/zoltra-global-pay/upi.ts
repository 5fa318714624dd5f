import { Draft } from '@app/core/draft';

/** A request that the user approves in their UPI app, to add money to the wallet. */
export interface UpiRequest {
  upi: string;
  amount: number;
  timeStamp: string;
  /** The ID of the last transaction before the request. */
  newest: number;
  /** No response has come, so the request may not have arrived. */
  isUnsure?: true;
  /** Until when “Add money” goes on waiting for it, unless the user has left the waiting page. */
  awaitedUntil?: number;
}
/** The last request that this app has sent. */
export const upiRequestDraft = () => new Draft<UpiRequest>('SentUpiRequest');

/** A name, "@" and the provider: "meena.ravi@noyyal". */
export const isUpiId = (text: string): boolean => /^[A-Za-z0-9_.-]+@[A-Za-z0-9_.-]+$/.test(text);

const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';
/** A random ID that distinguishes one payment from the next. */
export const getRandomString = (): string => Array.from({ length: 10 }, () => LETTERS[Math.floor(Math.random() * LETTERS.length)]).join('');

/** The link that opens a UPI app with a payment. The name is encoded, because "&" or "#" in it would change the payee or the amount. */
export function upiLink(to: { vpa: string; accountHolderName: string }, amount: number, currency = 'INR'): string {
  const fields = {
    pa: to.vpa,
    pn: to.accountHolderName,
    tid: getRandomString(),
    am: amount,
    cu: currency,
    tn: 'Adding money to ZoltraGlobal Wallet',
    tr: getRandomString(),
    mc: '0763',
  };
  const written = (value: string | number) => encodeURIComponent(value).replaceAll('%40', '@').replaceAll('%20', '+');
  return (
    'upi://pay?' +
    Object.entries(fields)
      .map(([name, value]) => `${name}=${written(value)}`)
      .join('&')
  );
}

/** "2027-01-03 09:05:00", in the phone's time zone. */
export function localTime(moment: Date): string {
  const two = (part: number) => String(part).padStart(2, '0');
  const day = [moment.getFullYear(), two(moment.getMonth() + 1), two(moment.getDate())].join('-');
  return `${day} ${[moment.getHours(), moment.getMinutes(), moment.getSeconds()].map(two).join(':')}`;
}
