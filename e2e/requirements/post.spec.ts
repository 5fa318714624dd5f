import type { Page } from '@playwright/test';
import { requirements } from '../../platform/market/requirements';
import { loseResponse, pressBack } from '../fixture';
import { expect, test } from '../overlays';
import { picture } from '../picture';

/** Taps rows and buttons of the topmost picker by their text. */
async function pick(page: Page, ...names: string[]): Promise<void> {
  const picker = page.locator('ion-modal.zg-picker').last();
  for (const name of names)
    await picker
      .locator('[role=option] b, .btn')
      .filter({ hasText: new RegExp(`^\\s*${name}( \\d+)?\\s*$`) })
      .click();
}

test('a requirement with pictures is posted in three steps, and its draft survives a reload', async ({ page, signIn, look }) => {
  // The test goes through all steps of the form and starts the app four times.
  test.slow();
  await signIn('omar', '/requirements/create');
  const form = page.locator('app-requirements-create');
  const next = form.locator('app-act [type=submit]');
  await next.click();
  await expect(page.getByText('Kindly fill all mandatory fields')).toBeVisible();
  await expect(form.getByLabel('Goods')).toBeFocused();
  await look('requirement-errors', 'whole');

  await form.getByLabel('Goods').pressSequentially('turm');
  await form.getByRole('option', { name: 'Turmeric powder' }).click();
  await expect(form.getByRole('button', { name: 'Category' })).toContainText('Spices · Turmeric');
  await form.getByLabel('Quantity').fill('1000000');
  await form.getByRole('button', { name: 'MT' }).first().click();
  await pick(page, 'MT');
  await form.getByLabel('Target price').fill('1720');
  await form.getByLabel('Kind of order').selectOption('Trial order');
  await next.click();
  await expect(page.getByText('Kindly select Country of origin')).toBeVisible();
  await form.getByRole('button', { name: 'Country of origin' }).click();
  await page.getByPlaceholder('Search').fill('india');
  await pick(page, 'India', 'Apply');
  await next.click();
  await expect(page.getByText('Quantity is too large')).toBeVisible();
  await form.getByLabel('Quantity').fill('48');
  await look('requirement-1', 'whole');
  await next.click();

  // The app closes while the phone's keyboard is still composing the last word.
  const description = form.getByLabel('What do you need exactly?');
  await description.fill('New crop, 60 ');
  const keyboard = await page.context().newCDPSession(page);
  await keyboard.send('Input.imeSetComposition', { text: 'mesh', selectionStart: 4, selectionEnd: 4 });
  await page.reload();
  await expect(description).toHaveText('New crop, 60 mesh');

  // After an accidental close and a reload, the draft is complete, including the pictures.
  await form.locator('input[type=file]').setInputFiles([picture('crop.png'), picture('bag.png')]);
  await expect(form.getByRole('button', { name: 'Remove bag.png' })).toBeVisible();
  await look('requirement-2', 'whole');
  await expect(form.getByRole('status', { name: 'Uploading' })).toHaveCount(0);
  await form.getByRole('button', { name: 'Close', exact: true }).click();
  await expect(page.locator('app-requirements-list app-requirement-card').first()).toBeVisible();
  await page.goto('/requirements/create');
  await expect(form.getByText('This is what you wrote last time.')).toBeVisible();
  await expect(description).toHaveText('New crop, 60 mesh');
  await form.getByRole('button', { name: 'Remove crop.png' }).click();
  await next.click();

  await form.getByLabel('Mode of shipment').selectOption('Sea');
  await form.getByRole('button', { name: 'Destination country' }).click();
  await page.getByPlaceholder('Search').fill('united arab');
  await pick(page, 'United Arab Emirates');
  await expect(page.getByRole('heading', { name: 'Port of destination' })).toBeVisible();
  await pick(page, 'Jebel Ali');
  await form.getByLabel('Delivery date').fill('2047-01-15');
  await form.getByLabel('Incoterm').selectOption('CIF');
  await form.getByLabel('Payment terms').fill('Letter of credit');
  await look('requirement-3', 'whole');

  await next.click();
  const posted = page.locator('app-rfq-succesfully');
  await expect(posted.getByText('Congratulations')).toBeVisible();
  await look('requirement-posted');
  expect(requirements.all().at(-1)).toMatchObject({
    title: 'Turmeric powder',
    type: 'Buy',
    quantity: 48,
    price: 1720,
    description: '<p>New crop, 60 mesh</p>',
    payment_terms: 'Letter of credit',
    media: [{ type: 'display_picture' }],
  });

  await posted.getByRole('button', { name: 'Invite exporters' }).click();
  await expect(page.locator('app-invite-page app-invitable-business').first()).toBeVisible();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await page.goto('/requirements/create');
  await expect(form.getByLabel('Goods')).toHaveValue('');
});

test('a refused requirement can be sent again, and is posted only once if the responses are lost', async ({
  page,
  signIn,
  platform,
  overlays,
}) => {
  const copied = requirements.find(r => r.title.startsWith('Black pepper 550'))!;
  await signIn('omar', '/tabs/requirements');
  void overlays.modal('RequirementsCreatePage', { data: { copy_id: copied._id } }).catch(() => undefined);
  const form = page.locator('app-requirements-create');
  const next = form.locator('app-act [type=submit]');
  await expect(form.getByLabel('Goods')).toHaveValue(copied.title);
  await next.click();
  await next.click();
  await expect(form.getByLabel('Mode of shipment')).toBeVisible();
  const before = requirements.all().length;
  platform.dev.failNext('POST NET/sn-requirements', 'Please try in an hour');
  await next.click();
  await expect(form.locator('app-act').getByText('Please try in an hour')).toBeVisible();
  await loseResponse(page, '**/sn-requirements', 2);
  await next.click();
  await expect(form.locator('app-act').getByText('The connection dropped')).toBeVisible();
  await next.click();
  await expect(page.locator('app-rfq-succesfully')).toBeVisible();
  expect(requirements.all().length).toBe(before + 1);
});

test('an invitation that was refused can be sent again', async ({ page, signIn, platform, look }) => {
  const [requirement] = requirements.all();
  await signIn('omar', `/requirements/invite/${requirement._id}/Buy`);
  const business = page.locator('app-invitable-business').first();
  platform.dev.failNext('POST NET/sn-requirements/invitations', 'This requirement is closed');
  await business.getByRole('button', { name: 'Invite' }).click();
  await expect(page.getByText('This requirement is closed')).toBeVisible();
  await business.getByRole('button', { name: 'Invite' }).click();
  await expect(business.getByText('Invited')).toBeVisible();
  expect(requirement.invited).toHaveLength(1);
  await look('invite', 'whole');
});

test('a new requirement starts with the values of the last one, and opens once it is posted', async ({ page, signIn, look }) => {
  await signIn('omar', '/requirements/create');
  const form = page.locator('app-requirements-create');
  const next = form.locator('app-act [type=submit]');
  await form.getByLabel('Goods').fill('Turmeric leaves');
  await form.getByRole('button', { name: 'Category' }).click();
  await pick(page, 'Spices', 'Turmeric');
  await form.getByLabel('Quantity').fill('6');
  await form.getByRole('button', { name: 'Country of origin' }).click();
  await page.getByPlaceholder('Search').fill('indonesia');
  await pick(page, 'Indonesia', 'Apply');
  await next.click();
  await form.getByLabel('What do you need exactly?').fill('Dried');
  await next.click();
  // “Sell” removes the user's own country as the destination, and “Buy” restores it.
  await form.getByRole('button', { name: 'Back' }).click();
  await form.getByRole('button', { name: 'Back' }).click();
  await form.getByRole('radio', { name: 'Sell' }).click();
  await form.getByRole('radio', { name: 'Buy' }).click();
  await next.click();
  await next.click();
  await expect(form.getByLabel('Mode of shipment').locator(':checked')).toHaveText('Sea');
  await form.getByLabel('Delivery date').fill('2047-01-15');
  await next.click();
  await page.locator('app-rfq-succesfully').getByRole('button', { name: 'Close' }).click();
  await expect(page.locator('app-my-requirements-detail')).toContainText('Turmeric leaves');
  await look('requirement-new');
  // The seeded requirements begin with the newest one.
  const [newest] = requirements.all();
  const { unit, order_type, mode_of_shipment, destinations, ports, incoterm, payment_terms } = newest;
  expect(requirements.all().at(-1)).toMatchObject({ unit, order_type, mode_of_shipment, destinations, ports, incoterm, payment_terms });
});

test('a copied requirement keeps its goods, terms and pictures', async ({ page, signIn, platform, overlays, look }) => {
  const copied = requirements.find(r => r.title.startsWith('Black pepper 550'))!;
  await signIn('omar', '/tabs/requirements');
  platform.dev.failNext('GET NET/sn-requirements/details/:id');
  void overlays.modal('RequirementsCreatePage', { data: { copy_id: copied._id } }).catch(() => undefined);
  const form = page.locator('app-requirements-create');
  const next = form.locator('app-act [type=submit]');
  await form.getByRole('button', { name: 'Try again' }).click();
  await expect(form.getByLabel('Goods')).toHaveValue(copied.title);
  await expect(form.getByRole('button', { name: 'Country of origin' })).toContainText('Vietnam, India, Indonesia');
  // “Buy” is already chosen, so this tap keeps the shipping terms that depend on it.
  await form.getByRole('radio', { name: 'Buy' }).click();
  await next.click();
  await expect(form.getByLabel('E-mail')).toHaveValue('office@qasralbarakah.test');
  await look('requirement-copy', 'whole');
  await next.click();
  const port = form.getByRole('button', { name: 'Port of destination' });
  await expect(port).toContainText('Port Klang');
  // The phone's back button closes what lies over the form, then leads from step to step.
  await port.click();
  await expect(page.getByRole('option', { name: 'Port Klang' })).toBeVisible();
  await pressBack(page);
  await expect(page.locator('ion-modal')).toHaveCount(1);
  await expect(port).toBeVisible();
  await pressBack(page);
  await expect(form.getByLabel('E-mail')).toBeVisible();
  await pressBack(page);
  await expect(form.getByLabel('Goods')).toHaveValue(copied.title);
  await next.click();
  await next.click();
  // Shipping by air clears the seaport. Changing back to “Sea” restores it.
  await form.getByLabel('Mode of shipment').selectOption('Air');
  await expect(port).not.toContainText('Port Klang');
  await form.getByLabel('Mode of shipment').selectOption('Sea');
  await expect(port).toContainText('Port Klang');

  await form.getByLabel('Payment terms').fill('Half in advance');
  await next.click();
  await expect(page.locator('app-rfq-succesfully')).toBeVisible();
  // The list behind the form shows the new requirement, too, wherever the form was opened.
  await expect(page.locator('app-requirement-card').first()).toContainText(copied.title);
  expect(requirements.filter(r => r.title === copied.title && r._id !== copied._id && !r.deleted)).toHaveLength(1);
  expect(requirements.all().at(-1)).toMatchObject({
    title: copied.title,
    payment_terms: 'Half in advance',
    product_line: copied.product_line,
    sub_categories: copied.sub_categories,
    sources: copied.sources,
    ports: copied.ports,
    incoterm: copied.incoterm,
    media: copied.media,
  });
});
