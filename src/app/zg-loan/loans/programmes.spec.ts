import type { LoanProduct } from '@app/records/credit';
import { productText } from './programme-choice';
import { mainProgramme, programmesOf } from './programmes';

const product = (id: number, loanTypeName: string, share?: number, loanType = 0): LoanProduct => ({
  id,
  name: `p${id}`,
  loanTypeName,
  loanType,
  additionalInfo: { programMaxCapInPercentage: share },
  currencyDetails: { currency_code: id > 2 ? 'USD' : 'INR' },
});
const family = (...childProducts: LoanProduct[]) => ({ externalId: '1', childProducts });

it('groups the products of all families by programme, with the share and currency of the first', () => {
  const [trade] = programmesOf([family(product(1, 'Trade', 25), product(2, 'Other')), family(product(3, 'Trade', 90))]);
  expect(trade).toMatchObject({ name: 'Trade', share: 25, currency: 'INR', products: [{ id: 1 }, { id: 3 }] });
});

it.each([
  ['the first family has one', [family(product(1, 'A', 10, 1), product(2, 'B', 10))], 'B'],
  ['it lends no share of the line', [family(product(1, 'A'))], undefined],
  ['only another family has one', [family(product(1, 'A', 10, 1)), family(product(2, 'B', 10))], undefined],
  ['nothing is offered', [], undefined],
])('the main programme when %s', (_, families, name) => expect(mainProgramme(families)?.name).toBe(name));

it.each([
  [25, 90, 'Up to 25% of your limit, 90 days'],
  [0, undefined, 'Up to 100% of your limit'],
])('shows the share of the credit line, and the duration if it is known: %s, %s', (share, maxDurationInDays, text) =>
  expect(productText({ ...product(1, 'Trade', share), maxDurationInDays })).toBe(text),
);
