import { organizations } from '../../platform/businesses/organizations';
import { FOUR_DIGITS } from '../../platform/codes';
import { choiceOf } from '../../platform/lists/master-lists';
import { orders } from '../../platform/orders/orders';
import { turmericOrder } from '../../platform/orders/sample-orders';
import { world } from '../../platform/world';
import { expect, test } from '../fixture';
import { detail } from '../orders/order';

test('the side that pays for the freight asks for quotes once, and follows the freight on the order page', async ({
  page,
  signIn,
  phoneOf,
  clock,
  look,
}) => {
  test.slow();
  // With FOB the buyer of these 48 tons pays for the freight from the port of loading.
  const order = orders.need(turmericOrder.id);
  order.form!.shipping_details!.incoterms = choiceOf('incoterm', 'FOB');
  await signIn('omar', turmericOrder.purchasePage);
  await detail(page).getByRole('button', { name: 'Ask for freight quotes' }).dblclick();
  const form = page.locator('app-service-form');
  const nextButton = form.locator('app-act [type=submit]');
  await expect(form).toContainText('You buy from Kaveri Agro Exports');
  await expect(form.getByRole('button', { name: 'Port of loading' })).toContainText('JNPT - Mumbai');
  await expect(form.getByLabel('Quantity')).toHaveValue('48');
  await form.getByLabel('Expected departure').fill(new Date(world.now() + 864e5).toISOString().slice(0, 10));
  await form.getByRole('button', { name: 'Containers', exact: true }).click();
  const containers = page.locator('app-conatiner-details-modal');
  await containers.getByRole('radio', { name: '20 ft', exact: true }).click();
  await containers.getByRole('button', { name: 'Save' }).click();
  await form.getByLabel('Packing').selectOption('Bags');
  await form.getByRole('radio', { name: 'At the factory' }).click();
  await look('freight-of-order-2', 'whole');
  await nextButton.click();
  await form.getByRole('radio', { name: 'No' }).click();
  await nextButton.click();
  await page.getByRole('button', { name: 'See the request' }).click();
  const request = page.locator('app-frieght-forwarding-detail');
  await request.getByRole('button', { name: 'Back' }).click();

  await expect(detail(page).getByRole('button', { name: 'You asked for freight quotes' })).toBeVisible();
  await clock.pass(20);
  await expect(detail(page).getByRole('button', { name: 'Choose a freight quote' })).toContainText('2 quotes');
  await look('freight-of-order-3', 'whole');

  const seller = await phoneOf('meena', turmericOrder.salePage);
  await expect(detail(seller).getByRole('button', { name: 'See the business page' })).toBeVisible();
  await expect(detail(seller).getByText(/freight/i)).toHaveCount(0);

  await page.reload();
  await detail(page).getByRole('button', { name: 'Choose a freight quote' }).click();
  await page.getByRole('button', { name: 'See the cheapest quote' }).click();
  await page.getByRole('button', { name: 'Accept and pay' }).click();
  await page.frameLocator('iframe[title=Payment]').getByRole('button', { name: 'Pay', exact: true }).click();
  await page.locator('app-summary-detail').getByRole('button', { name: 'Close' }).click();
  await request.getByRole('button', { name: 'Back' }).click();
  await expect(detail(page).getByRole('button', { name: 'Freight is booked' })).toContainText('With Arus Teduh Freight');
  await look('freight-of-order-4', 'whole');
  await seller.reload();
  await expect(detail(seller)).toContainText('Your partner has booked Arus Teduh Freight');

  // A week at sea, and the goods are there.
  await clock.sleep(9 * 86_400);
  await page.goto('/notifications');
  await page.getByText(/Kaveri Agro Exports delivered 48 MT/).click();
  await look('freight-of-order-5');
  await page.locator('app-delivery-note-detail').getByRole('button', { name: 'Confirm delivery' }).click();
  const dialog = page.getByRole('dialog').filter({ has: page.locator('app-delivery-note-otp') });
  await dialog.getByLabel('Code').fill(FOUR_DIGITS);
  await expect(dialog).toHaveCount(0);
  await seller.reload();
  await expect(detail(seller).getByText('Goods received')).toBeVisible();
});

test('a freight request for an order takes over its buyer', async ({ page, signIn }) => {
  const { buyer } = orders.need(turmericOrder.id);
  const { organization_name, organization_email } = organizations.need(buyer);
  await signIn('meena', turmericOrder.salePage);
  await detail(page).getByRole('button', { name: 'Ask for freight quotes' }).click();
  const form = page.locator('app-service-form');
  await form.getByRole('button', { name: 'Edit' }).click();
  await expect(form.getByText(organization_name)).toBeVisible();
  await expect(form.getByText(organization_email.email)).toBeVisible();
  await form.locator('app-act [type=submit]').click();
  await expect(form.getByRole('button', { name: 'Port of destination' })).toBeVisible();
});
