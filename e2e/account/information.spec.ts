import { expect, test } from '../fixture';

test('“About us” opens a partner’s page for members, and the login for guests', async ({ page, signIn, platform, look }) => {
  platform.dev.failNext('GET HOST/zoltraabout');
  await signIn('meena', '/about');
  await page.getByRole('button', { name: 'Try again' }).click();
  const partner = page.getByRole('button', { name: 'Inspection partners' });
  await expect(partner).toBeVisible();
  await look('about', 'whole');
  await partner.click();
  await expect(page).toHaveURL('/service-partner/inspection');
  await signIn('guest', '/about');
  await partner.click();
  await expect(page).toHaveURL('/login');
});

test('the safety guidelines come in the language that was chosen', async ({ page, signIn, look }) => {
  await signIn('meena', '/safety-guidelines');
  await expect(page.getByText('Choose the language in which')).toBeVisible();
  await look('safety-without-language');
  await page.getByRole('button', { name: 'Choose your language' }).click();
  await expect(page.getByRole('radio', { name: 'English' })).toBeChecked();
  await page.getByRole('button', { name: 'Use this language' }).click();
  await expect(page.getByRole('heading', { name: 'Trade safely' })).toBeVisible();
  await expect(page.getByText('Choose the language in which')).toBeHidden();

  await signIn('meena', '/safety-guidelines');
  await page.getByRole('button', { name: 'Choose your language' }).click();
  await page.getByRole('radio', { name: 'हिन्दी' }).click();
  await page.getByRole('button', { name: 'Use this language' }).click();
  await expect(page.getByRole('heading', { name: 'सुरक्षित व्यापार करें' })).toBeVisible();
  await look('safety');
});
