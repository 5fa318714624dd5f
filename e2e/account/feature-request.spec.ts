import { expect, test } from '../fixture';

test('a refused feature request keeps what was written and can be sent again', async ({ page, signIn, platform, look }) => {
  await signIn('meena', '/menu');
  const ask = page.getByRole('button', { name: 'Suggest a feature' });
  const form = page.locator('app-request-feature');
  await ask.click();
  await expect(form.getByLabel('E-mail')).toHaveValue('office@kaveriagro.test');
  await form.getByRole('button', { name: 'Send suggestion' }).click();
  await expect(form.getByText('Fill this in')).toHaveCount(2);
  await look('feature-request-errors');

  await form.getByLabel('What should the app do?').fill('Remind me of ship dates');
  await form.getByRole('button', { name: 'Bold' }).click();
  await page.keyboard.type('A day before');
  await form.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/menu');
  await page.reload();
  await ask.click();
  await expect(form.getByLabel('What should the app do?')).toHaveValue('Remind me of ship dates');

  const sent = page.waitForRequest(request => request.url().endsWith('/feature-requests'));
  platform.dev.failNext('POST ACC/feature-requests', 'Please try in an hour');
  await form.getByRole('button', { name: 'Send suggestion' }).click();
  expect((await sent).postDataJSON()).toEqual({
    email_id: 'office@kaveriagro.test',
    title: 'Remind me of ship dates',
    description: '<p><strong>A day before</strong></p>',
  });
  await expect(form.locator('app-act').getByText('Please try in an hour')).toBeVisible();
  await form.getByRole('button', { name: 'Send suggestion' }).click();
  await expect(form.getByText('Thank you')).toBeVisible();
  await look('feature-request-sent');
  await form.getByRole('button', { name: 'Back to your account' }).click();
  await ask.click();
  await expect(form.getByLabel('What should the app do?')).toHaveValue('');
});
