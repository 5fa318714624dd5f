import { customers } from '../../platform/services/customers';
import { serviceRequests } from '../../platform/services/service-requests';
import { expect, loseResponse, test } from '../fixture';

test('an escrow request can include a new buyer, is sent once despite lost responses, and gets quotes after a while', async ({
  page,
  signIn,
  clock,
  look,
}) => {
  test.slow();
  await signIn('meena', '/tabs/services');
  const escrow = page.getByRole('button', { name: 'Customised escrow' });
  await expect(escrow).toBeVisible();
  await look('services', 'whole');
  await escrow.click();
  const form = page.locator('app-service-form');
  const send = form.locator('app-act [type=submit]');
  await send.click();
  await expect(page.getByText('Kindly fill all mandatory fields with *')).toBeVisible();
  await look('escrow-errors', 'whole');

  await form.getByRole('button', { name: 'Goods' }).click();
  await page.getByRole('option', { name: 'Turmeric powder' }).click();
  await form.getByLabel('Amount of the invoice').fill('850000');
  await form.getByLabel('Payment terms').fill('All when the goods arrive');
  await form.locator('input[type=file]').setInputFiles({ name: 'deal.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });

  // The buyer and the seller can't be the same business.
  await form.getByLabel('You sell to').fill('Kaveri Agro Exports');
  await form.getByRole('button', { name: 'Country', exact: true }).click();
  await page.getByPlaceholder('Search').fill('indi');
  await page.getByRole('option', { name: 'India', exact: true }).click();
  await form.getByLabel('E-mail').fill('office@kaveriagro.test');
  await form.getByLabel('Phone number').fill('90000 00777');
  await send.click();
  await expect(page.getByText('Importer and Exporter organization name should not be same')).toBeVisible();
  await expect(form.getByLabel('You sell to')).toHaveValue('');

  // If a new buyer already has an account, the form takes over their public data.
  await form.getByRole('button', { name: 'Add a buyer' }).click();
  const buyer = page.locator('app-add-new-business-importer');
  await buyer.getByLabel('E-mail').fill('divya@palardryfruit.test');
  await buyer.getByLabel('Business name').focus();
  await expect(buyer.getByLabel('Business name')).toHaveValue('Palar Dry Fruit Imports');
  // What the user changes afterwards stays.
  await buyer.getByLabel('Registration number').fill('PDF-2041');
  await buyer.getByLabel('E-mail').focus();
  await buyer.getByLabel('Business name').focus();
  await expect(buyer.getByLabel('Registration number')).toHaveValue('PDF-2041');
  // Another e-mail address means somebody else, who must not be linked to this account.
  await buyer.getByLabel('E-mail').fill('sales@palardryfruit.test');
  await buyer.getByLabel('Phone number').fill('90000 00778');
  await look('new-importer');
  await buyer.getByRole('button', { name: 'Save' }).click();
  await expect(form.getByText('Palar Dry Fruit Imports')).toBeVisible();
  expect(customers.all().at(-1)).toMatchObject({ customer_email: 'sales@palardryfruit.test', is_user_exist: false });

  // The request arrives, but its response is lost, and so is the response to the app's own retry.
  const before = serviceRequests.all().length;
  await loseResponse(page, '**/service-requests', 2);
  await send.click();
  await expect(form.locator('app-act').getByText('The connection dropped')).toBeVisible();
  await send.click();
  const sent = page.locator('app-service-successfully');
  await expect(sent.getByText('Your request has been sent')).toBeVisible();
  await look('service-sent');
  const all = serviceRequests.all();
  expect(all.length).toBe(before + 1);
  expect(all.at(-1)!.field_config.map(({ field_name }) => field_name)).toEqual(
    (
      'exporter_company_name exporter_company_email exporter_phone_number exporter_iec_code exporter_country importer_company_name ' +
      'importer_company_name_readonly importer_registration_number importer_country importer_phone_number importer_email product_name ' +
      'product_name_readonly invoice_amount payment_term sales_agreement quantity unit currency'
    ).split(' '),
  );

  await sent.getByRole('button', { name: 'See the request' }).click();
  const detail = page.locator('app-my-service-detail');
  await expect(detail.getByText('Quotes are on their way')).toBeVisible();
  await expect(detail.getByText('INR 850,000.00').or(detail.getByText('INR 8,50,000.00'))).toBeVisible();
  await expect(detail.getByText('deal.pdf')).toBeVisible();
  await clock.pass(20);
  await expect(detail.getByRole('heading', { name: '2 quotes' })).toBeVisible();
  await look('escrow-quotes', 'whole');
});

test('an inspection request has fields of its own, and sends each value once', async ({ page, signIn }) => {
  await signIn('meena', '/tabs/services');
  const services = page.locator('app-secured-services');
  const form = page.locator('app-service-form');
  const send = form.locator('app-act [type=submit]');
  const goods = async () => {
    await form.getByRole('button', { name: 'Goods' }).click();
    await page.getByRole('option', { name: 'Cumin powder' }).click();
    await form.getByRole('button', { name: 'Choose from your buyers' }).click();
    await page.getByRole('option', { name: 'Selat Maju' }).click();
  };

  await services.getByRole('button', { name: 'Quality inspection' }).click();
  await goods();
  await form.getByLabel('Quantity').fill('1000000');
  await form.getByLabel('How many containers?').fill('1');
  await form.getByLabel('Weight').check();
  await form.getByLabel('Quality and purity').check();
  await form.getByLabel('Where are the goods?').fill('Own mill');
  await form.getByRole('button', { name: 'Port of loading' }).click();
  await page.getByRole('option', { name: 'Chennai' }).click();
  await send.click();
  await expect(page.getByText('Quantity is too large')).toBeVisible();
  await form.getByLabel('Quantity').fill('15');
  await send.click();
  await expect(page.getByText('Your request has been sent')).toBeVisible();
  const config = serviceRequests.all().at(-1)!.field_config;
  const fields = Object.fromEntries(config.map(f => [f.field_name, f.field_value]));
  expect(fields).toMatchObject({
    importer_company_name: 'Selat Maju Trading Sdn Bhd',
    product_name: { category_name: 'Cumin powder' },
    quantity: 15,
    unit: 'MT',
    port_of_loading: 'Chennai',
    inspection_services: ['inspection-weight', 'inspection-quality'],
    currency: null,
  });
  expect(config).toHaveLength(21);
  await page.getByRole('button', { name: 'See the request' }).click();
  await expect(page.locator('app-my-service-detail').getByText('Weight, Quality and purity')).toBeVisible();
});

test('a request to verify a business asks only for the other one, since the own one is known', async ({ page, signIn }) => {
  await signIn('meena', '/business-verification');
  const form = page.locator('app-service-form');
  await page.locator('app-business-verification app-act').getByRole('button').click();
  await form.getByLabel('Name of the business').fill('Birkensiel Nuss GmbH');
  await form.getByRole('button', { name: 'Country', exact: true }).click();
  await page.getByPlaceholder('Search').fill('germ');
  await page.getByRole('option', { name: 'Germany' }).click();
  await form.getByLabel('E-mail').fill('office@birkensiel.test');
  await form.getByLabel('Phone number').fill('1512 3000900');
  await form.locator('app-act [type=submit]').click();
  await expect(page.getByText('We have received your request')).toBeVisible();
  const verification = serviceRequests.all().at(-1)!;
  expect(verification.navigation).toBe('business_verification');
  expect(verification.field_config.map(f => f.field_name)).toEqual(
    (
      'exporter_company_name exporter_company_email exporter_phone_number exporter_iec_code ' +
      'organization_name business_country owner_name business_email business_phone_number'
    ).split(' '),
  );
});
