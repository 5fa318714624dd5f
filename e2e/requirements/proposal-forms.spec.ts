import { countries } from '../../platform/lists/countries';
import { choiceOf } from '../../platform/lists/master-lists';
import { answers } from '../../platform/market/answers';
import { items } from '../../platform/market/items';
import { requirements } from '../../platform/market/requirements';
import { expect, test } from '../overlays';

test('a proposal starts with the values of the requirement, and keeps what was typed if it is refused', async ({
  page,
  signIn,
  platform,
  overlays,
  look,
}) => {
  const requirement = requirements.find(r => r.title === 'Cumin seed')!;
  await signIn('meena', '/invited-users');
  const closed = overlays.modal('SendProposalCreatePage', { id: requirement._id });
  const form = page.locator('app-send-proposal-create');
  const send = form.locator('app-act [type=submit]');
  await expect(form.getByLabel('Quantity')).toHaveValue('24');
  await look('proposal', 'whole');
  await send.click();
  await expect(page.getByText('Kindly fill all mandatory fields')).toBeVisible();
  await expect(form.getByLabel('Your price')).toBeFocused();
  await look('proposal-errors', 'whole');

  await form.getByLabel('Your price').fill('3050');
  await form.getByLabel('Valid until').fill('2047-01-15');
  // The form starts with the port of the last proposal, as long as the mode of shipment is the same.
  const port = form.getByRole('button', { name: 'Port of loading' });
  await expect(port).toContainText('JNPT');
  await form.getByLabel('Mode of shipment').selectOption('Air');
  await send.click();
  await expect(page.getByText('Select Source Country and Port')).toBeVisible();
  await form.getByLabel('Mode of shipment').selectOption('Sea');
  await port.click();
  await page.getByRole('option', { name: 'Mundra' }).click();

  platform.dev.failNext('POST NET/sn-sales-documents/proposals', 'Please try in an hour');
  await send.click();
  await expect(form.locator('app-act').getByText('Please try in an hour')).toBeVisible();
  await expect(form.getByLabel('Your price')).toHaveValue('3,050');
  await send.click();
  expect(await closed).toEqual({ sended_proposal: true });
  await expect(page.getByText('Proposal created successfully!')).toBeVisible();
  await expect(page).toHaveURL('/my-proposals');
  expect(answers.all().at(-1)).toMatchObject({
    kind: 'proposal',
    source: requirement._id,
    rate: 3050,
    currency: requirement.currency,
    unit: requirement.unit,
    rate_unit: requirement.rate_unit,
    incoterm: requirement.incoterm,
    description: requirement.description,
    terms: requirement.payment_terms,
  });
});

test('an enquiry about goods that are sent by air offers airports', async ({ page, signIn, overlays }) => {
  const offered = requirements.find(r => r.type === 'Sell')!;
  offered.mode_of_shipment = choiceOf('mode-of-shipment', 'Air')._id;
  offered.destinations = ['India', 'United Arab Emirates'].map(name => countries.named('country_name', name)._id);
  await signIn('omar', '/invited-users');
  // The form is still open when the test ends, which rejects this promise.
  void overlays.modal('SendEnquiryPage', { id: offered._id }).catch(() => undefined);
  // The seller delivers to several countries. The form chooses the buyer's own.
  await expect(page.locator('app-send-enquiry').getByRole('button', { name: 'Destination country' })).toContainText('United Arab Emirates');
  await page.locator('app-send-enquiry').getByRole('button', { name: 'Port of destination' }).click();
  await page.getByPlaceholder('Search').fill('dubai');
  await page.getByRole('option', { name: 'Dubai Airport' }).click();
  await expect(page.locator('app-send-enquiry')).toContainText('Dubai Airport');
});

test('an enquiry is sent with its files, for a requirement and for a product', async ({ page, signIn, overlays, look }) => {
  const offered = requirements.all().findLast(r => r.type === 'Sell')!;
  const product = items.find(i => i.item_name.includes('pepper'))!;
  const form = page.locator('app-send-enquiry');
  const subjects = [
    { id: offered._id },
    { productValue: { _id: product._id, item_name: 'Pepper' }, productOraganizationId: product.organization, enquiryType: 'product' },
  ];
  for (const subject of subjects) {
    await signIn('omar', '/invited-users');
    const closed = overlays.modal('SendEnquiryPage', subject);
    await form.getByLabel('Quantity').fill('12');
    if (!subject.id) {
      // The first enquiry about a product takes over the port of the last one about an offer.
      await expect(form.getByRole('button', { name: 'Port of destination' })).toContainText('Jebel Ali');
      await form.getByRole('button', { name: 'Unit' }).first().click();
      await page.getByRole('option', { name: 'MT' }).click();
    }
    await form.getByLabel('Quality').fill('Moisture below 12%');
    await form
      .locator('input[type=file]')
      .setInputFiles({ name: 'terms.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });
    await form.getByRole('button', { name: 'Port of destination' }).click();
    await page.getByPlaceholder('Search').fill('jebel');
    await page.getByRole('option', { name: 'Jebel Ali' }).click();
    await form.getByLabel('Delivery date').fill('2047-02-01');
    await form.getByLabel('Incoterm').selectOption('CIF');
    await form.getByLabel('Valid until').fill('2047-01-15');
    await form.getByLabel('Terms and conditions').fill('Letter of credit');
    await look(subject.id ? 'enquiry' : 'enquiry-product', 'whole');
    await form.locator('app-act [type=submit]').click();
    expect(await closed).toEqual({ sended_inquiry: true });
    expect(answers.all().at(-1)).toMatchObject({
      kind: 'enquiry',
      source: subject.id ?? product._id,
      to: subject.id ? offered.organization : product.organization,
      quantity: 12,
      attachment: [{ type: 'attachment' }],
    });
    await expect(page).toHaveURL(subject.id ? '/my-proposals' : '/my-enquiries/products');
    await expect(page.locator('app-answer-row').first()).toContainText(subject.id ? offered.title : product.item_name);
  }
});
