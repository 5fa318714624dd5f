import { FOUR_DIGITS, SIX_DIGITS } from '../../platform/codes';
import { expect, tap, test } from '../fixture';
import { PICTURE } from '../picture';

test('a guest signs up, creates a business and completes its page', async ({ page, platform, look }) => {
  await page.goto('/');
  await tap(page, 'Continue as guest');
  await page.getByRole('button', { name: 'Country' }).click();
  await page.getByRole('option', { name: 'India', exact: true }).click();
  await page.getByRole('radio', { name: 'Exporter' }).click();
  await tap(page, 'Start looking');
  await tap(page, 'Log in');
  await page.getByLabel('E-mail').fill('ravi@noyyalleaf.test');
  await tap(page, 'Send code');
  await page.getByLabel('Six-digit code').fill(SIX_DIGITS);
  await page.getByLabel('First name').fill('Ravi');
  await page.getByLabel('Last name').fill('Menon');
  await tap(page, 'Next');

  // The form keeps what the user entered as a guest.
  await page.getByLabel('Phone number').fill('90000 00777');
  await tap(page, 'Continue');
  await page.getByLabel('Four-digit code').fill(FOUR_DIGITS);
  await expect(page.getByRole('radio', { name: 'Exporter' })).toBeChecked();
  await page.getByLabel('Import and export code').fill('0588001122');
  await expect(page.getByLabel('Business name')).toHaveValue('Noyyal Leaf Traders');
  await page.getByRole('button', { name: 'City' }).click();
  await page.getByRole('option', { name: 'Tiruppur' }).click();
  await page.getByLabel('PIN code').fill('641604');
  const chooser = page.waitForEvent('filechooser');
  await tap(page, 'Add a picture');
  await (await chooser).setFiles(PICTURE);
  await expect(page.getByRole('button', { name: 'Change picture' })).toBeVisible();
  await tap(page, 'Create business');
  await tap(page, 'Skip');

  await tap(page, 'Open your page');
  const own = page.locator('app-profile-detail');
  await expect(own.getByRole('button', { name: 'Add your logo' })).toHaveCount(0);
  await look('first-page');
  await tap(page, 'Say what your business does');
  await page.getByLabel('About the business').fill('Turmeric from Erode.');
  await page.getByRole('tab', { name: 'Photos and links' }).click();
  await page.locator('app-pictures input[type=file]').first().setInputFiles(PICTURE);
  await tap(page, 'Save');
  await expect(own.getByText('Turmeric from Erode.')).toBeVisible();
  await expect(own.getByRole('heading', { name: 'Shop and office' })).toBeVisible();

  await tap(page, 'Add a product');
  const product = page.locator('app-add-product');
  await product.getByLabel('Product name').fill('Turmeric');
  await product.getByText('Turmeric bulb').click();
  await product.getByRole('button', { name: 'Add a product' }).click();
  await expect(own.getByRole('button', { name: 'Add a product' })).toHaveCount(0);
  const { profile, organization } = platform.dev.account('ravi@noyyalleaf.test');
  expect(profile).toMatchObject({ trader_type: 'Exporter', about_us: 'Turmeric from Erode.' });
  expect(organization?.organization_media).toHaveLength(1);
});
