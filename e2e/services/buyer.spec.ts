import { serviceRequests } from '../../platform/services/service-requests';
import { expect, test } from '../fixture';

test('a buyer enters the seller when asking for an inspection, and can switch the two roles', async ({ page, signIn, look }) => {
  await signIn('nurul', '/my-services');
  const list = page.locator('app-my-service-list');
  await list.getByRole('tab', { name: 'Quality inspection' }).click();
  await list.getByRole('link', { name: 'See the services' }).click();
  await page.locator('app-service-rows').getByRole('button', { name: 'Quality inspection' }).click();
  const form = page.locator('app-service-form');
  const send = form.locator('app-act [type=submit]');
  await form.getByRole('button', { name: 'Goods' }).click();
  await page.getByRole('option', { name: 'Cumin powder' }).click();
  await form.getByLabel('Quantity').fill('15');
  await form.getByLabel('How many containers?').fill('1');
  await form.getByLabel('Weight').check();
  await form.getByLabel('Where are the goods?').fill('Mill of the seller');
  await form.getByRole('button', { name: 'Port of loading' }).click();
  await page.getByRole('option', { name: 'Chennai' }).click();
  await form.getByLabel('You buy from').fill('Kaveri Agro Exports');
  const country = form.getByRole('button', { name: 'Country', exact: true });
  await country.click();
  await page.getByPlaceholder('Search').fill('indi');
  await page.getByRole('option', { name: 'India', exact: true }).click();
  await form.getByLabel('E-mail').fill('office@kaveriagro.test');
  await form.getByLabel('Phone number').fill('90000 00777');
  await look('inspection-of-a-buyer', 'whole');

  // The user can change between buyer and seller without losing what was typed.
  await form.getByRole('button', { name: 'I am the seller' }).click();
  await expect(form.getByLabel('You sell to')).toHaveValue('Kaveri Agro Exports');
  await form.getByRole('button', { name: 'I am the buyer' }).click();
  await expect(form.getByLabel('You buy from')).toHaveValue('Kaveri Agro Exports');
  await send.click();
  await page.getByRole('button', { name: 'See the request' }).click();

  const { field_config } = serviceRequests.all().at(-1)!;
  expect(field_config).toHaveLength(21);
  expect(Object.fromEntries(field_config.map(f => [f.field_name, f.field_value]))).toMatchObject({
    exporter_company_name: 'Kaveri Agro Exports',
    exporter_company_email: 'office@kaveriagro.test',
    exporter_phone_number: { countryCode: 'IN', dialCode: '+91' },
    exporter_country: { country_code: 'IN' },
    importer_company_name: 'Selat Maju Trading Sdn Bhd',
    importer_country: { country_code: 'MY' },
  });
  const detail = page.locator('app-my-service-detail');
  await expect(detail.getByText('How to reach the seller')).toBeVisible();
  await expect(detail.getByText('Kaveri Agro Exports')).toBeVisible();
  await look('request-of-a-buyer', 'whole');

  // The list was empty before the request.
  await detail.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'My services' }).click();
  await expect(list.getByText('Kaveri Agro Exports')).toBeVisible();
});

test('the port of destination follows the country of the buyer, even after the form was closed', async ({ page, signIn }) => {
  const open = async () => {
    await page.getByRole('tab', { name: 'Ask for quotes' }).click();
    await page.getByRole('button', { name: 'Ask for freight quotes' }).click();
  };
  await signIn('meena', '/ff-landing');
  await open();
  const form = page.locator('app-service-form');
  const next = form.locator('app-act [type=submit]');
  const destination = form.getByRole('button', { name: 'Port of destination' });
  await form.getByRole('button', { name: 'Choose from your buyers' }).click();
  await page.getByRole('option', { name: 'Selat Maju' }).click();
  await next.click();
  await expect(destination).toContainText('Port Klang');

  await page.reload();
  await open();
  await expect(destination).toContainText('Port Klang');
  await form.getByRole('button', { name: 'Back' }).click();
  await form.getByRole('button', { name: 'Selat Maju' }).click();
  await page.getByRole('option', { name: 'Morgensiel' }).click();
  await next.click();
  await expect(destination).toContainText('Hamburg');
  // The goods can't go from a port to the same port.
  await form.getByRole('button', { name: 'Port of loading' }).click();
  await page.getByRole('option', { name: 'Hamburg' }).click();
  await expect(page.getByText('Select different Port')).toBeVisible();
});
