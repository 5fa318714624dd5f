import { expect, test } from '../fixture';

test('a route without freight prices offers a call back and the request for quotes', async ({ page, signIn, look }) => {
  await signIn('meena', '/ff-landing');
  const landing = page.locator('app-ff-landing');
  const see = landing.getByRole('button', { name: 'See prices' });
  await see.click();
  await expect(page.getByText('Kindly fill all mandatory fields')).toBeVisible();
  await expect(landing.getByRole('alert')).toHaveText(['Choose where the goods are loaded and where they arrive', 'Choose an option']);
  await landing.getByRole('button', { name: 'Container' }).click();
  await page.getByRole('radio', { name: '20 ft', exact: true }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  const port = async (end: string, name: string) => {
    await landing.getByRole('button', { name: end }).click();
    await page.getByRole('option', { name }).click();
  };
  await port('Port of loading', 'Kochi');
  await port('Port of destination', 'Kochi');
  await expect(page.getByText('Select different Port')).toBeVisible();
  await port('Port of destination', 'Hamburg');
  await expect(landing.getByRole('alert')).toHaveCount(0);
  await look('ff-landing', 'whole');
  await see.click();

  const list = page.locator('app-ff-list');
  await expect(list.getByText('No prices on this route yet')).toBeVisible();
  await look('lane-without-prices');
  await list.getByRole('button', { name: 'Tell us what you need' }).click();
  const desk = page.locator('app-ff-connect-call-dialog');
  await expect(desk.getByText('from Kochi to Hamburg')).toBeVisible();
  await desk.getByRole('button', { name: 'Call me back' }).click();
  const received = page.locator('app-ff-call-received-dialog');
  await expect(received.getByText('Please expect our call')).toBeVisible();
  await received.getByRole('button').click();
  await desk.getByRole('button', { name: 'Ask for freight quotes' }).click();
  const form = page.locator('app-service-form');
  await form.getByRole('radio', { name: 'No' }).click();
  await form.locator('app-act [type=submit]').click();
  await expect(form.getByRole('button', { name: 'Port of loading' })).toContainText('Kochi');
  await expect(form.getByRole('button', { name: 'Port of destination' })).toContainText('Hamburg');
  await expect(form.getByRole('button', { name: 'Containers' })).toContainText('1 × 20 ft');
});

test('the route and goods chosen for a price are taken over into the request for quotes', async ({ page, signIn }) => {
  await signIn('meena', '/ff-landing');
  const landing = page.locator('app-ff-landing');
  const choose = async (field: string, name: string) => {
    await landing.getByRole('button', { name: field }).click();
    await page.getByRole('option', { name }).click();
  };
  await choose('Port of loading', 'Kochi');
  await choose('Port of destination', 'Hamburg');
  await choose('Goods Optional', 'Chickpeas');
  await landing.getByRole('tab', { name: 'Ask for quotes' }).click();
  await landing.getByRole('button', { name: 'Ask for freight quotes' }).click();
  const form = page.locator('app-service-form');
  await form.getByRole('button', { name: 'Choose from your buyers' }).click();
  await page.getByRole('option', { name: 'Selat Maju' }).click();
  await form.locator('app-act [type=submit]').click();
  for (const [field, value] of [
    ['Port of loading', 'Kochi'],
    ['Port of destination', 'Hamburg'],
    ['Goods', 'Chickpeas'],
  ])
    await expect(form.getByRole('button', { name: field })).toContainText(value);
});

test('guests can see services and freight prices, and log in for the rest', async ({ page, signIn, look }) => {
  await signIn('guest', '/ff-landing');
  await page.locator('app-ff-landing').getByRole('button', { name: 'Chennai' }).click();
  const prices = page.locator('app-ff-list');
  await expect(prices.locator('li')).toHaveCount(9);
  await look('lane-prices');
  await prices.getByRole('button', { name: 'Call me back' }).first().click();
  await expect(page.locator('app-login')).toBeVisible();

  await page.goto('/tabs/services');
  await page.locator('app-service-rows').getByRole('button', { name: 'Business verification' }).click();
  await expect(page.getByText('Know who owns it')).toBeVisible();
  await look('verification-landing', 'whole');
  await page.getByRole('button', { name: 'Verify a business' }).click();
  await expect(page.locator('app-login')).toBeVisible();
});
