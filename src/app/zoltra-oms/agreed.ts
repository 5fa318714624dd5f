import { clean } from '@app/core/numbers';
import { priceIn, quantityIn } from '@app/core/units';
import { translate } from '@app/core/words';
import type { SalesDocumentRecord } from '@app/records/market';
import type { OrderLine } from '@app/records/orders';
import type { Fact } from '@app/ui/facts.component';
import { linesOf } from './oms-order-create/order-body';
import { goodsText, priceText } from './order-terms';

/** What both sides have agreed on for the goods, where an order that follows says otherwise: its sender may have mistyped it. */
export function agreedOtherwise(
  { status, items, currency }: Pick<SalesDocumentRecord, 'status' | 'items' | 'currency'>,
  ordered: readonly OrderLine[],
  orderedIn: string,
): Fact[] {
  if (status !== 'Accepted') return [];
  const agreedIn = currency?.currency_code ?? orderedIn;
  const agreed = linesOf(items, agreedIn);
  const [first] = agreed;
  if (!first) return [];
  const isOtherPrice = ({ rate, unitCode }: OrderLine, i: number) => {
    const line = agreed[i] ?? first;
    return !!line.rate && (agreedIn !== orderedIn || priceIn(line.rate, line.unitCode, unitCode) !== clean(rate));
  };
  const isSame = quantityIn(first.unitCode, agreed) === quantityIn(first.unitCode, ordered);
  const price = { amount: first.rate, currency: agreedIn, unit: first.unitCode };
  return [
    { label: translate('agreed-at-another-price'), value: ordered.some(isOtherPrice) ? priceText(price) : '' },
    { label: translate('agreed-for-another-quantity'), value: isSame ? '' : goodsText(agreed) },
  ].filter(({ value }) => !!value);
}
