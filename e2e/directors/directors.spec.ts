import { routingURL } from '@app/services/routing-navigation.modal';
import { expect, holdRequests, PENANG, test } from '../fixture';

const FORM = `/${routingURL.MpBusinessTypePage}`;
const LIST = `/${routingURL.DirectorsKycVerificationPage}`;

test('a business enters its three directors and invites them', async ({ page, signIn, platform, look }) => {
  test.slow();
  await signIn('my-new', FORM);
  await page.getByRole('radio', { name: 'Sdn Bhd' }).click();
  const count = page.getByLabel('How many directors or partners?');
  // Typing replaces the number that is in the field.
  await count.click();
  await page.keyboard.type('3');
  await expect(count).toHaveValue('3');
  await count.fill('9');
  await expect(count).toHaveValue('5');
  await count.fill('3');
  await look('directors-kind');
  await page.getByRole('button', { name: 'Continue', exact: true }).click();
  await look('directors-question');
  await page.locator('ion-modal').getByRole('button', { name: 'Continue' }).click();

  await expect(page.getByLabel('First name').first()).toHaveValue('Azlan');
  const send = page.getByRole('button', { name: 'Invite the directors' });
  await send.click();
  await expect(page.getByText('Fill this in').first()).toBeVisible();

  for (const [place, name] of [
    [1, 'Siti'],
    [2, 'Farid'],
  ] as const) {
    await page.getByLabel('First name').nth(place).fill(name);
    await page.getByLabel('Last name').nth(place).fill('Rahman');
    await page.getByLabel('E-mail').nth(place).fill('siti@rahman.test');
    await page.getByRole('button', { name: 'Country', exact: true }).nth(place).click();
    await page.getByRole('option', { name: 'Malaysia' }).click();
    await page.getByLabel('Phone number').nth(place).fill(`12345678${place}`);
  }
  await send.click();
  await expect(page.getByText('Each director needs an e-mail address of their own')).toBeVisible();
  await page.getByLabel('E-mail').nth(2).fill('farid@rahman.test');
  await look('directors-form', 'whole');
  await send.click();

  await expect(page.getByRole('heading', { name: 'The directors are invited' })).toBeVisible();
  await look('directors-invited');
  await page.getByRole('button', { name: 'Later' }).click();
  await expect(page).toHaveURL(/home/);

  await page.goto(LIST);
  await expect(page.getByRole('heading', { name: 'Verify your identity' })).toBeVisible();
  await expect(page.getByText('siti@rahman.test')).toBeVisible();
  expect(platform.dev.account('my-new').profile).toMatchObject({ totalDirectorCount: 3, legal_type: 'sdn-bhd' });
});

test('a user who leaves while an invitation is being sent is still told the result', async ({ page, signIn }) => {
  await signIn('my-new', FORM);
  await page.getByRole('radio', { name: 'Sdn Bhd' }).click();
  await page.getByLabel('How many directors or partners?').fill('1');
  await page.getByRole('button', { name: 'Continue', exact: true }).click();
  await page.locator('ion-modal').getByRole('radio', { name: 'No' }).click();
  await page.locator('ion-modal').getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('First name').fill('Siti');
  await page.getByLabel('Last name').fill('Rahman');
  await page.getByLabel('E-mail').fill('siti@rahman.test');
  await page.getByRole('button', { name: 'Country', exact: true }).click();
  await page.getByRole('option', { name: 'Malaysia' }).click();
  await page.getByLabel('Phone number').fill('123456789');
  const release = await holdRequests(page, '**/onboard-business-users/invite');
  await page.getByRole('button', { name: 'Invite the directors' }).click();
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(page).toHaveURL(`/${routingURL.HomePage}`);
  release();
  await expect(page.getByText('The directors are invited')).toBeVisible();
});

test('directors can be reminded, removed and added', async ({ page, signIn, look }) => {
  await signIn('nurul', LIST);
  await expect(page.getByRole('heading', { name: 'One is still missing' })).toBeVisible();
  await look('directors');
  await page.getByRole('button', { name: 'Remind' }).click();
  await expect(page.getByText('Reminder mail sent')).toBeVisible();

  await page.getByRole('button', { name: 'More Aisha Rahim' }).click();
  await page.getByRole('button', { name: 'Remove', exact: true }).click();
  const question = page.getByRole('dialog', { name: 'Remove Aisha Rahim' });
  await question.getByRole('button', { name: 'Remove' }).click();
  await expect(page.getByText('Partner removed from the list')).toBeVisible();
  await expect(page.getByText('aisha@selatmaju.test')).toHaveCount(0);

  await page.getByRole('button', { name: 'Add a director' }).click();
  await page.getByLabel('First name').fill('Mei');
  await page.getByLabel('Last name').fill('Tan');
  await page.getByLabel('E-mail').fill('fail@selatmaju.test');
  await page.getByRole('button', { name: 'Country', exact: true }).click();
  await page.getByRole('option', { name: 'Malaysia' }).click();
  await page.getByLabel('Phone number').fill('123456789');
  await page.getByRole('button', { name: 'Invite the director' }).click();
  await expect(page.getByRole('alert').filter({ hasText: 'Failed to invite Mei Tan' })).toBeVisible();
  await page.getByLabel('E-mail').fill('mei@selatmaju.test');
  await page.getByRole('button', { name: 'Invite the director' }).click();
  await expect(page.getByText('mei@selatmaju.test')).toBeVisible();
});

test.describe('on a phone set to Malay', () => {
  test.use(PENANG);
  test('a director verifies their identity on the partner’s page, and the app then opens the home', async ({ page, signIn, context }) => {
    await signIn('wei', LIST);
    const opened = context.waitForEvent('page');
    await page.getByRole('button', { name: 'Start' }).click();
    const check = await opened;
    await check.getByRole('button', { name: 'Pass' }).click();
    await expect(check.getByText('Thank you')).toBeVisible();
    await check.close();
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    await expect(page).toHaveURL(/home/);
    await page.goto(LIST);
    await expect(page.getByRole('heading', { name: 'One is still missing' })).toBeVisible();
  });
});

test('the home stops asking for KYC once the check was passed in the browser', async ({ page, signIn, context }) => {
  await signIn('my-new', FORM);
  await page.getByRole('radio', { name: 'Sdn Bhd' }).click();
  await page.getByLabel('How many directors or partners?').fill('1');
  await page.getByRole('button', { name: 'Continue', exact: true }).click();
  await page.locator('ion-modal').getByRole('button', { name: 'Continue' }).click();
  await page.locator('app-act').getByRole('button', { name: 'Continue' }).click();
  const opened = context.waitForEvent('page');
  await page.getByRole('button', { name: 'Verify now' }).click();
  const check = await opened;
  await expect(page.getByText('Complete your KYC').first()).toBeVisible();
  await check.getByRole('button', { name: 'Pass' }).click();
  await expect(check.getByText('Thank you')).toBeVisible();
  await check.close();
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(page.getByText('Complete your KYC')).toHaveCount(0);
  // The home now leads to the next tier.
  await expect(page.getByRole('heading', { name: 'Your business is verified' })).toBeVisible();
  await page.getByRole('button', { name: 'See details' }).click();
  await page.getByRole('link', { name: 'Become Silver' }).click();
  await expect(page.getByText('Photos and links')).toBeVisible();
});

test('a user whose identity is already being checked is told so instead of getting a second form', async ({ page, signIn, look }) => {
  await signIn('kyc-pending', FORM);
  await page.getByRole('radio', { name: 'Proprietorship' }).click();
  await page.getByRole('button', { name: 'Continue', exact: true }).click();
  await page.locator('ion-modal').getByRole('button', { name: 'Continue' }).click();
  // A sole proprietor has nobody to invite.
  await page.locator('app-act').getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('button', { name: 'Verify now' }).click();
  const answer = page.getByRole('dialog', { name: 'Your identity is being checked' });
  await expect(answer).toBeVisible();
  await look('directors-being-checked');
  await answer.getByRole('button', { name: 'Okay' }).click();
  await expect(answer).toHaveCount(0);
  await expect(page).toHaveURL(/home/);
});
