import { organizations } from '../../platform/seeds/organizations';
import { expect, test } from '../over';

test('a business that is not here yet is entered for an order, and one that is fills the form itself', async ({
  page,
  signIn,
  over,
  look,
  platform,
}) => {
  await signIn('meena');
  const closed = over.modal('NewBusinessCreatePage', { traderType: 'sell' }) as Promise<{ org_data: { display_name: string } }>;
  const form = page.locator('app-new-business-create');
  const email = form.getByLabel('E-mail');
  const name = form.getByLabel('Business name');
  await email.fill('omar@qasralbarakah.test');
  await name.focus();
  await expect(name).toHaveValue('Qasr Al Barakah Foodstuff Trading LLC');
  await expect(form.getByText('United Arab Emirates')).toBeVisible();
  await look('new-business-known');

  // What was filled in for one address counts for no other.
  await email.fill('sales@newmarch.test');
  await name.focus();
  await expect(name).toHaveValue('');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Kindly fill all mandatory fields with *')).toBeVisible();
  await name.fill('New March Trading');
  await form.getByLabel('Phone number').fill('9876543210');
  await form.getByRole('button', { name: 'Country', exact: true }).click();
  await page.locator('ion-modal').last().getByText('India', { exact: true }).click();
  await look('new-business');
  // It is there, but nobody heard so.
  await page.route('**/oms/businesses', route => route.fetch().then(() => route.abort('connectionreset')), { times: 1 });
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form.getByText('The connection dropped').first()).toBeVisible();
  await form.getByRole('button', { name: 'Save' }).click();
  expect((await closed).org_data.display_name).toBe('New March Trading');
  expect(organizations(platform.world).filter(o => o.organization_name === 'New March Trading')).toHaveLength(1);
});
