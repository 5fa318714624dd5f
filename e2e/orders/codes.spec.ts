import type { Page } from '@playwright/test';
import type { OmsOrderBody, OmsStatusUpdateRequest } from '@app/records/orders';
import { organizations } from '../../platform/businesses/organizations';
import { FOUR_DIGITS } from '../../platform/codes';
import { consentIdOf, orders, referenceOf } from '../../platform/orders/orders';
import { cuminOrder } from '../../platform/orders/sample-orders';
import { button } from '../fixture';
import { expect, test } from '../overlays';

const CREATE = '**/vemo-create-order';
const LIST = '**/order/get-order-list?*';
const QASR = 'Qasr Al Barakah Foodstuff Trading LLC';

const dialog = (page: Page) => page.locator('app-oms-otp');
const code = (page: Page) => dialog(page).getByLabel('Code');
const placeButton = (page: Page) => dialog(page).getByRole('button', { name: 'Place the order for' });

/** Requests a new code. Opening the dialog has already sent the first one. */
async function askForCode(page: Page, clock: { pass(seconds: number): Promise<void> }): Promise<void> {
  await expect(code(page)).toBeFocused();
  await expect(button(page, 'Send a new code')).toHaveCount(0);
  await clock.pass(31);
  await button(page, 'Send a new code').click();
  await expect(dialog(page).getByText(/seconds/)).toBeVisible();
}

/** The order as the order form passes it to the dialog. */
function newOrder(): OmsOrderBody {
  const line = { itemName: 'Cumin seed', quantity: 8, unitCode: 'MT', rate: 3150, amount: 25200, amountWithTax: 25200 };
  return {
    tradeType: 'Sell',
    organization_id: organizations.named('organization_name', QASR)._id,
    importer_or_exporter_details: { company_name: QASR },
    itemDocuments: [line],
    grandTotal: 25200,
    currencyCode: 'USD',
  } as unknown as OmsOrderBody;
}

test('an order whose response was lost is found, not placed twice', async ({ page, signIn, clock, overlays, look }) => {
  await signIn('meena');
  const omsOrderFormValue = newOrder();
  void overlays.modal('OmsOtpPage', { omsOrderFormValue }).catch(() => undefined);
  await askForCode(page, clock);
  await expect(dialog(page)).toContainText('You sell to ' + QASR);
  await look('order-code');

  await expect(placeButton(page)).toBeVisible();
  await code(page).fill('1111');
  await expect(dialog(page).getByRole('alert')).toHaveText('This code is not right. Please check it');
  await look('order-code-wrong');

  let created = 0;
  await page.route(CREATE, async route => {
    created++;
    await route.fetch();
    await route.abort('connectionreset');
  });
  await code(page).fill(FOUR_DIGITS);
  await expect(page.getByRole('heading', { name: 'Order sent' })).toBeVisible();
  await expect(page.getByText('The other side has your order. ')).toBeVisible();
  expect(created).toBe(1);
  await look('order-initiated');
  await button(page, 'See the order').click();
  await expect(page).toHaveURL(/\/oms\/sales-order\/\d+2$/);
});

test('trying again after a lost response finds the placed order, even with another price', async ({ page, signIn, clock, overlays }) => {
  await signIn('meena');
  const omsOrderFormValue = newOrder();
  const closed = overlays.modal('OmsOtpPage', { omsOrderFormValue });
  await askForCode(page, clock);
  let created = 0;
  await page.route(CREATE, async route => {
    created++;
    await route.fetch();
    await page.route(LIST, list => list.abort('connectionreset'));
    await route.abort('connectionreset');
  });
  await code(page).fill(FOUR_DIGITS);
  await expect(dialog(page).getByRole('alert')).toContainText('The connection dropped');
  await button(page, 'Close').click();
  expect(await closed).toBe('unknown');

  await page.unroute(LIST);
  // Back in the form, the user has changed the price.
  void overlays.modal('OmsOtpPage', { omsOrderFormValue: { ...omsOrderFormValue, grandTotal: 24000 } }).catch(() => undefined);
  await code(page).fill(FOUR_DIGITS);
  await page.getByRole('dialog', { name: 'This was sent already' }).getByRole('button', { name: 'Ok' }).click();
  await expect(page.getByRole('heading', { name: 'Order sent' })).toBeVisible();
  expect(created).toBe(1);
});

test('an order is accepted with a code, and the result is shown', async ({ page, signIn, clock, overlays, look }) => {
  await signIn('meena');
  const order = orders.need(cuminOrder.id);
  const omsStatusValue: OmsStatusUpdateRequest = {
    id: cuminOrder.saleId,
    status: 'Accepted',
    status_key: 'accepted',
    status_code: 2,
    orderId: referenceOf(order),
    consentId: consentIdOf(order),
    isPgEnabled: false,
    customer_organization_id: order.buyer,
  };
  const sum = { amount: 37800, currency: 'USD' };
  const more = { sourcePage: 'saleOrderDetailPage', orderId: cuminOrder.id, sum, partner: QASR };
  const closed = overlays.modal('OmsOtpPage', { omsStatusValue, ...more });
  await askForCode(page, clock);
  await code(page).fill(FOUR_DIGITS);
  expect(await closed).toBe(true);
  await expect(page.getByRole('heading', { name: 'Order accepted' })).toBeVisible();
  await expect(page.locator('app-order-card')).toContainText('37,800.00');
  await look('order-confirmed');
  await button(page, 'See the order').click();
  await expect(page).toHaveURL(cuminOrder.salePage);
});
