import { routingURL } from '@app/services/routing-navigation.modal';
import { expect, test } from '../fixture';
import { skipIntroductions } from '../home/home';

const CHECKLIST = `/${routingURL.UpgradeBenefitsPage}/silver`;

test('the tiers can be compared, and lead to the steps for the next one', async ({ page, signIn, look }) => {
  await skipIntroductions(page);
  await signIn('meena', `/${routingURL.LegacyHomePage}`);
  await page.getByRole('button', { name: 'Compare the tiers' }).click();
  await expect(page.getByText('20 contacts a month')).toBeVisible();
  await look('tiers-compare');
  await page.locator('app-upgrade-silver-modal').getByRole('button', { name: 'Become Silver' }).click();
  await expect(page).toHaveURL(CHECKLIST);

  await page.getByRole('button', { name: 'Explore Silver benefits' }).click();
  await expect(page.getByRole('heading', { name: 'Answer every requirement' })).toBeVisible();
  await look('tiers-benefits');
  await page.getByRole('button', { name: 'See the steps' }).click();
  await expect(page).toHaveURL(CHECKLIST);
  await page.getByRole('button', { name: 'See how it works' }).click();
  await expect(page.locator('video')).toBeVisible();
  await look('tiers-film');
});

test('a Silver business can read the benefits of Gold', async ({ page, signIn, look }) => {
  await signIn('omar', `/${routingURL.UpgradeBenefitsPage}/gold`);
  await page.getByRole('button', { name: 'Explore Gold benefits' }).click();
  await expect(page.getByRole('heading', { name: 'Contacts without a limit' })).toBeVisible();
  await look('tiers-benefits-gold');
});
