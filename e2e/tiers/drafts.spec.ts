import type { Page } from '@playwright/test';
import { routingURL } from '@app/services/routing-navigation.modal';
import { expect, test } from '../fixture';
import { PICTURE } from '../picture';

const CHECKLIST = `/${routingURL.UpgradeBenefitsPage}/silver`;
const tap = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).click();

test('the business details for Silver survive leaving, a reload and a refusal, and can be saved as a draft', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  // A service may store an empty text for an empty list.
  platform.dev.account('basic').profile!.draft_detail = { languages_spoken: '' as never };
  await signIn('basic', CHECKLIST);
  await tap(page, /^Business details/);
  const about = page.getByLabel('About the business');
  await about.fill('Cashew kernels since 2004');
  await tap(page, /^Languages spoken/);
  await page.getByRole('option', { name: 'Hindi' }).click();
  await tap(page, 'Apply');
  await tap(page, 'Back');
  await expect(page.getByRole('dialog')).toContainText('Are you sure you want to navigate away from this page ?');
  await look('upgrade-leave');
  await tap(page, 'No');
  await expect(page).not.toHaveURL(CHECKLIST);
  await expect(about).toHaveValue('Cashew kernels since 2004');

  await page.reload();
  await expect(about).toHaveValue('Cashew kernels since 2004');
  await expect(page.getByText('This is what you wrote last time.')).toBeVisible();
  await look('upgrade-restored');
  platform.dev.failNext('POST NET/sn-org-profile/drafts', 'Please try in an hour');
  await tap(page, 'Save as draft');
  await expect(page.getByText('Please try in an hour').first()).toBeVisible();
  await tap(page, 'Save as draft');
  await expect(page).toHaveURL(CHECKLIST);
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await tap(page, /^Business details/);
  await expect(about).toHaveValue('Cashew kernels since 2004');
  await expect(page.getByLabel('Languages spoken')).toContainText('Hindi');
  await expect(page.getByText('This is what you wrote last time.')).toBeHidden();
  // The next draft also holds the changes of the last one, which it may replace.
  await page.getByLabel('Payment terms').fill('Prepaid');
  const sent = page.waitForRequest(/drafts$/);
  await tap(page, 'Save as draft');
  expect((await sent).postDataJSON()).toMatchObject({ profile: { about_us: 'Cashew kernels since 2004', payment_terms: 'Prepaid' } });
});

test('cover photos keep their order from the editor through the draft to the business page', async ({ page, signIn, platform, look }) => {
  await signIn('basic', CHECKLIST);
  await tap(page, /^Photos and links/);
  await tap(page, 'Add cover photos');
  const editor = page.locator('app-business-card-image-modal');
  await look('upgrade-covers-empty');
  for (const name of ['first', 'second', 'third']) {
    const chooser = page.waitForEvent('filechooser');
    const sent = page.waitForResponse(/\/files$/);
    await editor.getByRole('button', { name: 'Add a picture' }).click();
    await (await chooser).setFiles({ ...PICTURE, name: `${name}.png` });
    await sent;
  }
  await expect(editor.getByRole('img')).toHaveCount(3);
  const covers = (of = page.locator('.covers')) => of.locator('img').evaluateAll(all => all.map(img => (img as HTMLImageElement).src));
  const shown = await covers(editor);
  await look('upgrade-covers');
  await editor.getByRole('button', { name: 'Save' }).click();
  await expect.poll(() => covers()).toEqual(shown);

  await page.getByLabel('Website').fill('moyarkernel.test');
  await tap(page, 'Save as draft');
  await tap(page, /^Photos and links/);
  await expect(page.getByLabel('Website')).toHaveValue('https://moyarkernel.test');
  await expect.poll(() => covers()).toEqual(shown);
  await look('upgrade-photos-draft', 'whole');

  for (const button of ['Add a picture', 'Add a photo']) {
    const chooser = page.waitForEvent('filechooser');
    await tap(page, button);
    await (await chooser).setFiles(PICTURE);
  }
  await tap(page, 'Submit');
  await expect(page).toHaveURL(CHECKLIST);
  await tap(page, /^Photos and links/);
  await expect(page.getByRole('button', { name: 'Change cover photos' })).toBeVisible();
  await expect.poll(() => covers()).toEqual(shown);
  await page.goto(`/business/${platform.dev.account('basic').profile!._id}`);
  const album = page.locator('app-profile-detail .sec').filter({ hasText: 'Cover photos' });
  await expect(album.locator('img')).toHaveCount(3);
  expect(await covers(album)).toEqual(shown);
});

test('the form for the next tier cannot be submitted before its data has loaded', async ({ page, signIn, platform }) => {
  // Some services return null for fields that a draft doesn't have.
  platform.dev.account('basic').organization!.draft_detail = { organization_name: null };
  platform.dev.failNext('GET ACC/organization/:id/detail', 'Closed for repairs');
  await signIn('basic', `/${routingURL.CreateBusinessFormPage}?task_key=silver`);
  await expect(page.getByText('Closed for repairs')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Submit' })).toHaveCount(0);
  await tap(page, 'Try again');
  await expect(page.getByLabel('Business name')).toHaveValue('Moyar Kernel Exports');
});

test('a change cannot be submitted while an earlier one waits for approval', async ({ page, signIn }) => {
  await signIn('pending', `/${routingURL.CreateBusinessFormPage}?task_key=silver`);
  await tap(page, 'Submit');
  await expect(page.getByText('Please wait until your previous change request is approved').first()).toBeVisible();
  await expect(page.getByRole('button', { name: 'Submit' })).toBeEnabled();
});
