import { sumText } from '@app/core/money';
import type { Currency } from '@app/records/lists';
import { table } from '../world';

/** The app knows the id of this currency. */
export const INR = '6091525bf2d365fa107635e2';

/** How much of each currency one US dollar buys. */
const PER_DOLLAR = `
INR 87.4; USD 1; AED 3.6725; MYR 4.22; EUR 0.86; SAR 3.75; VND 26300; GBP 0.74; SGD 1.29; CNY 7.14; JPY 148; AUD 1.53;
CAD 1.38; CHF 0.8; QAR 3.64; OMR 0.3845; KWD 0.306; BHD 0.376; IDR 16400; THB 32.4; LKR 302; BDT 121.6; PKR 282; NPR 139.8;
KES 129.2; ZAR 17.6; HKD 7.8; KRW 1390; TRY 41; EGP 48.5; BRL 5.4; MXN 18.7; NZD 1.7; SEK 9.5; NOK 10.1; DKK 6.4; PLN 3.66;
RUB 80; PHP 57; TWD 30.2; AFN 68.5; ALL 83; AMD 383; AOA 917; ARS 1350; AWG 1.79; AZN 1.7; BAM 1.68; BBD 2; BIF 2980;
BMD 1; BND 1.29; BOB 6.91; BSD 1; BTN 87.4; BWP 13.4; BYN 3.1; BZD 2.01; CDF 2880; CLP 965; COP 4030; CRC 505; CUP 24;
CVE 94.8; CZK 21; DJF 177.7; DOP 62; DZD 129.7; ERN 15; ETB 141; FJD 2.26; FKP 0.74; GEL 2.7; GHS 11; GIP 0.74; GMD 72;
GNF 8680; GTQ 7.67; GYD 209; HNL 26.2; HTG 131; HUF 340; ILS 3.35; IQD 1310; IRR 42100; ISK 122.5; JMD 160; JOD 0.709;
KGS 87.4; KHR 4005; KMF 423; KPW 900; KYD 0.833; KZT 538; LAK 21600; LBP 89500; LRD 200; LSL 17.6; LYD 5.41; MAD 9;
MDL 16.7; MGA 4430; MKD 52.8; MMK 2100; MNT 3590; MOP 8.03; MRU 39.9; MUR 45.8; MVR 15.4; MWK 1734; MZN 63.9; NAD 17.6;
NGN 1530; NIO 36.8; PAB 1; PEN 3.53; PGK 4.2; PYG 7250; RON 4.35; RSD 100.6; RWF 1447; SBD 8.2; SCR 14.2; SDG 600;
SHP 0.74; SLE 23.3; SOS 571; SRD 38.5; SSP 4600; STN 21.1; SYP 13000; SZL 17.6; TJS 9.4; TMT 3.5; TND 2.9; TOP 2.37;
TTD 6.78; TZS 2490; UAH 41.3; UGX 3550; UYU 40; UZS 12400; VES 145; VUV 119.5; WST 2.7; XAF 564; XCD 2.7; XCG 1.79;
XOF 564; XPF 102.6; YER 240; ZMW 23.5; ZWG 26.8
`;

export interface CurrencyRow extends Currency {
  perDollar: number;
}

const names = new Intl.DisplayNames('en', { type: 'currency' });

/** The currencies that traders use most come first. */
export const currencies = table<CurrencyRow>('currency', 35, () =>
  PER_DOLLAR.trim()
    .split(/;\s+/)
    .map(entry => {
      const [code, rate] = entry.split(' ');
      return { _id: code === 'INR' ? INR : undefined, currency_code: code, currency_name: names.of(code) ?? code, perDollar: Number(rate) };
    }),
);

export const currencyOf = (code: string): CurrencyRow => currencies.named('currency_code', code);

/** What one unit of a currency is worth in another. */
export const conversionFactor = (from: CurrencyRow, to: CurrencyRow): number => to.perDollar / from.perDollar;

export const moneyText = (amount: number, currency: string): string => sumText({ amount, currency });
