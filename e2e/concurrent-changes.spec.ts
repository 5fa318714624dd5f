import { routingURL } from '@app/services/routing-navigation.modal';
import { items } from '../platform/market/items';
import { idOf } from '../platform/world';
import { button, expect, test } from './fixture';

// A colleague changes a record while this user keeps a draft of it. The draft must show the new values in all fields that this user didn't
// touch, because saving sends the whole record.

test('the draft of a product shows the price that a colleague has changed meanwhile, and saving keeps it', async ({
  page,
  signIn,
  platform,
}) => {
  const own = platform.dev.account('meena').organization!._id;
  const item = items.find(i => i.organization === own && !!i.price && i.status === 'Active')!;
  const form = page.locator('app-add-product');
  await signIn('meena', `/my-product/${item._id}`);
  await button(page, 'Edit product').click();
  await form.getByLabel('Product name').fill('Turmeric of this year');
  item.price = 4321;
  await page.reload();
  await button(page, 'Edit product').click();
  await expect(form.getByLabel('Product name')).toHaveValue('Turmeric of this year');
  await expect(form.getByLabel('Price')).toHaveValue('4,321');
  await form.locator('app-act [type=submit]').click();
  await expect(form).toHaveCount(0);
  expect(item).toMatchObject({ item_name: 'Turmeric of this year', price: 4321, product_line: undefined });
});

test('the draft of the business page shows the address that a colleague has changed meanwhile, and saving keeps it and saves all tabs', async ({
  page,
  signIn,
  platform,
}) => {
  const { profile, organization } = platform.dev.account('meena');
  const photo = { file: idOf('file', 1), type: 'display_picture' };
  Object.assign(profile!, { media: [photo], shop_office: [photo] });
  await signIn('meena', `/${routingURL.EditProfilePage}/${profile!._id}/${organization!._id}`);
  const field = (name: string) => page.locator(`app-edit-profile [formcontrolname=${name}]`);
  await field('about_us').fill('Turmeric from Erode');
  organization!.organization_address_line1 = '20 Turmeric Market Road';
  await page.reload();
  await expect(field('about_us')).toHaveValue('Turmeric from Erode');
  await expect(field('business_address_line1')).toHaveValue('20 Turmeric Market Road');
  await page.getByRole('tab', { name: 'Photos and links' }).click();
  await page.getByLabel('Website').fill('kaveri.test');
  await button(page, 'Save').click();
  await expect(page).toHaveURL(/\/kaveri-agro-exports$/);
  expect(profile).toMatchObject({ about_us: 'Turmeric from Erode' });
  expect(profile!.social_media_links).toContainEqual({ name: 'Website', link: 'https://kaveri.test' });
  expect(organization).toMatchObject({ organization_address_line1: '20 Turmeric Market Road' });
});

test('a draft for the next tier keeps the user’s own changes, and shows current data in all other fields', async ({
  page,
  signIn,
  platform,
}) => {
  const { profile } = platform.dev.account('meena');
  const details = `/${routingURL.CreateBusinessFormPage}?task_key=silver`;
  await signIn('meena', details);
  await page.getByLabel('About the business').fill('Cashew kernels since 2004');
  await page.getByLabel('Postal code').fill('');
  await button(page, /^State/).click();
  await page.getByRole('option', { name: 'Kerala' }).click();
  await button(page, 'Save as draft').click();
  await expect(page).toHaveURL(new RegExp(routingURL.UpgradeBenefitsPage));
  profile!.payment_terms = 'Prepaid';
  await page.goto(details);
  await expect(page.getByLabel('About the business')).toHaveValue('Cashew kernels since 2004');
  await expect(page.getByLabel('Payment terms')).toHaveValue('Prepaid');
  await expect(page.getByLabel('Postal code')).toHaveValue('');
  await expect(button(page, /^State/)).toContainText('Kerala');
  await expect(button(page, /^City/)).toContainText('Choose');
});
