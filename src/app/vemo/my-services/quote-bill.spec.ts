import { billOf, bookedLines } from './quote-bill';

const percent = (discount_value: number) => ({ discount_type: 'Percentage', discount_value });
const flat = (discount_value: number) => ({ discount_type: 'Flat', discount_value });

it.each([
  [1000, [90, 90], percent(10), 118, 1062, 236],
  [5000, [450, 450], flat(1000), 1000, 4900, 1180],
  [99.99, [], percent(12.5), 12.5, 87.49, 20],
  [0.5, [0.5], percent(12.5), 0.13, 0.87, 0.2],
  // The discount never exceeds the price, and the advance never exceeds what is left to pay.
  [500, [], flat(1000), 500, 0, 0],
  [500, [], flat(450), 450, 50, 50],
  [254.24, [45.76], undefined, 0, 300, 60],
])('calculates a quote of %d with the taxes %j and the coupon %j', (sub_total, taxes, coupon, discount, payable, advance) => {
  const bill = billOf({ sub_total, tax_composition: taxes.map(tax_value => ({ tax_value })) }, 'USD', coupon, 20);
  expect(bill).toMatchObject({ discount, payable, advance });
  expect(bill.advance + bill.rest).toBeCloseTo(payable, 10);
});

it('lists the price, the discount, the advance and the remaining amount of a booked quote', () => {
  const quote = { currency: 'USD', discount: 80, advance: 160 };
  const lines = bookedLines({ sub_total: 677.97, tax_composition: [{ tax_value: 122.03 }] }, quote);
  expect(lines.map(({ amount }) => Number(amount.toFixed(2)))).toEqual([677.97, 122.03, 80, 160, 560]);
});
