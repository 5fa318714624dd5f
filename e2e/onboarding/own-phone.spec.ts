import { FOUR_DIGITS } from '../../platform/codes';
import { cuminOrder } from '../../platform/orders/sample-orders';
import { detail } from '../orders/order';
import { expect, tap, test } from '../fixture';

test('a phone number can be changed from the code dialog and from the menu, with a code to the new one', async ({
  page,
  signIn,
  platform,
  clock,
  look,
}) => {
  const form = page.locator('app-new-user-onboarding');
  const code = page.locator('app-code-dialog');
  const accept = () => detail(page).getByRole('button', { name: 'Accept the order' }).click();
  await signIn('meena', cuminOrder.salePage);
  await accept();
  await expect(code).toContainText('the phone ending 0001');
  await clock.pass(31);
  await code.getByRole('button', { name: 'Send a new code' }).click();
  await look('code-phone');
  await code.getByRole('button', { name: 'Change phone number' }).click();
  await form.getByLabel('Phone number').fill('9000000777');
  await look('own-phone');
  await tap(page, 'Continue');
  await form.getByLabel('code').fill(FOUR_DIGITS);
  await accept();
  await expect(code).toContainText('the phone ending 0777');

  await signIn('omar', '/menu');
  await page.getByRole('button', { name: 'Your phone number' }).click();
  await expect(form).toContainText('United Arab Emirates');
  await form.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'Your phone number' }).click();
  await expect(form).toContainText('United Arab Emirates');
  await form.getByLabel('Phone number').fill('501234567');
  await tap(page, 'Continue');
  await form.getByLabel('code').fill(FOUR_DIGITS);
  await expect(page.getByText('Phone number saved')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Your phone number +971 501234567' })).toBeVisible();
  expect(platform.dev.account('omar').user.user_phone_number).toMatchObject({ phone_number: '501234567', country: 'AE' });
});
