import type { Locator, Page } from '@playwright/test';
import { answers } from '../../platform/market/answers';
import '../../platform/market/requirements'; // declares the ids below
import { idOf } from '../../platform/world';
import { expect, tap, test } from '../fixture';
import { addAcceptedProposal, CUMIN } from '../orders/order';

const TURMERIC = idOf('requirement', 1);
/** A requirement to buy, which Meena's business has already answered. */
const PEPPER = idOf('requirement', 2);
/** A requirement of Meena's business to sell. */
const NEW_CROP = idOf('requirement', 6);
const STATUS = 'PATCH NET/sn-sales-documents/status/:id';
const row = (page: Page, name: string) => page.locator('app-answer-row', { hasText: name });

/** Fills in what every proposal and enquiry needs: the port of loading if there is a price, else the port of destination. */
async function fillInTerms(page: Page, form: Locator, price?: string): Promise<void> {
  await form.getByLabel('Quality').fill('99% pure');
  if (price) await form.getByLabel('Your price').fill(price);
  await form.getByRole('button', { name: price ? 'Port of loading' : 'Port of destination' }).click();
  await page.getByPlaceholder('Search').fill(price ? 'mundra' : 'klang');
  await page
    .getByRole('option', { name: price ? 'Mundra' : 'Port Klang' })
    .first()
    .click();
  await form.getByLabel('Incoterm').selectOption('FOB');
  await form.getByLabel('Valid until').fill('2047-01-15');
  await form.getByLabel('Terms and conditions').fill('30% in advance');
}
const submit = (form: Locator) => form.locator('app-act [type=submit]').click();

// Two phones make these tests slow.
test.slow();

test('a seller without proposals left is told when there are new ones', async ({ page, signIn }) => {
  await signIn('spent', `/requirements/requirement-detail/${TURMERIC}`);
  await tap(page, 'Send proposal');
  await expect(page.getByRole('dialog')).toContainText('Your limit resets');
});

test('a buyer compares the proposals and accepts one, and its seller sees that at once', async ({
  page,
  signIn,
  phoneOf,
  platform,
  look,
}) => {
  const requirementPath = `/requirements/requirement-detail/${CUMIN}`;
  const seller = await phoneOf('meena', requirementPath);
  await tap(seller, 'Send proposal');
  const form = seller.locator('app-send-proposal-create');
  await fillInTerms(seller, form, '2990');
  platform.dev.failNext('POST NET/sn-sales-documents/proposals', 'Please try in an hour');
  await submit(form);
  await expect(form.locator('app-act').getByText('Please try in an hour')).toBeVisible();
  await submit(form);
  await expect(row(seller, 'Cumin seed')).toContainText('Waiting for the buyer');

  await signIn('omar', `/my-requirements/detail/${CUMIN}`);
  await expect(page.getByRole('tab', { name: 'Proposals 13' })).toBeVisible();
  await look('desk-owner');
  await tap(page, 'Newest first');
  await page.getByRole('radio', { name: 'Lowest price first' }).click();
  await look('desk-sort');
  await tap(page, 'Apply');
  await expect(page.locator('app-answer-row').first()).toContainText('2,990');
  await expect(page.getByText('compared at today’s exchange rate')).toBeVisible();
  // Proposals that load later can be accepted, too.
  await expect(async () => {
    await page.locator('app-answer-row').last().scrollIntoViewIfNeeded({ timeout: 1000 });
    await expect(page.locator('app-answer-row')).toHaveCount(13, { timeout: 2000 });
  }).toPass();

  await row(page, 'Kaveri').click();
  await expect(page.locator('app-answer-terms')).toContainText('71,760.00');
  // After “Cancel” the user can continue with the proposal.
  await tap(page, 'Reject');
  await tap(page, 'Cancel');
  await page.getByRole('checkbox', { name: 'Reject all other proposals' }).check();
  await look('desk-answer');
  // The buyer learns that the acceptance succeeded although the response is lost, even if they have opened the proposal again meanwhile.
  let loseResponse = () => {};
  const whenLost = new Promise<void>(resolve => (loseResponse = resolve));
  await page.route(
    '**/sn-sales-documents/status/**',
    async route => {
      await route.fetch();
      await whenLost;
      await route.abort('connectionreset');
    },
    { times: 1 },
  );
  await tap(page, 'Accept USD 71,760.00');
  await row(page, 'Kaveri').click();
  await expect(page.locator('app-answer-sheet')).toContainText('Sending');
  loseResponse();
  await expect(page.getByText('You accepted USD 71,760.00 from Kaveri Agro Exports')).toBeVisible();
  await expect(row(page, 'Kaveri')).toContainText('Accepted');
  await expect(page.locator('app-answer-row', { hasText: 'Rejected' })).toHaveCount(12);
  await expect(page.locator('app-answer-sheet').getByRole('button', { name: 'Place the order' })).toBeVisible();

  await row(seller, 'Cumin seed').click();
  await expect(seller.getByText('Accepted')).toBeVisible();
  await expect(seller.getByRole('button', { name: 'Withdraw or change' })).toBeHidden();
});

test('taking an acceptance back ends the proposal, which the buyer is told before and the seller afterwards', async ({
  page,
  signIn,
  phoneOf,
  platform,
}) => {
  await addAcceptedProposal(platform);
  await signIn('omar', `/my-requirements/detail/${CUMIN}`);
  await row(page, 'Kaveri').click();
  await tap(page, 'Take the acceptance back');
  await expect(page.getByRole('dialog', { name: 'withdraw this proposal' })).toContainText('This proposal ends with it');
  const releaseRequirement = platform.dev.hold('GET NET/sn-requirements/get-my-requirement/:id');
  await tap(page, 'Confirm');
  await expect(page.getByText('You took the acceptance back')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Place the order' })).toHaveCount(0);
  releaseRequirement();
  const seller = await phoneOf('meena', '/my-proposals');
  await expect(row(seller, 'Cumin seed')).toContainText('The buyer took the acceptance back');
});

test('an enquiry gets a quotation, which its seller withdraws before the buyer has decided', async ({ page, signIn, phoneOf, look }) => {
  const buyer = await phoneOf('nurul', `/requirements/requirement-detail/${NEW_CROP}`);
  await tap(buyer, 'Send enquiry');
  const enquiry = buyer.locator('app-send-enquiry');
  await enquiry.getByLabel('Quantity').fill('12');
  await enquiry.getByLabel('Delivery date').fill('2047-02-01');
  await fillInTerms(buyer, enquiry);
  await submit(enquiry);
  await expect(enquiry).toBeHidden();
  await buyer.goto(`/my-enquiries/view/${NEW_CROP}`);
  await expect(buyer.getByText('Waiting for the seller')).toBeVisible();

  await signIn('meena', `/my-requirements/enquiries/${NEW_CROP}`);
  await expect(row(page, 'Selat Maju')).toContainText('Your turn');
  await look('desk-enquiries');
  await row(page, 'Selat Maju').click();
  await tap(page, 'Send a quotation');
  const quotation = page.locator('app-send-proposal-create');
  await fillInTerms(page, quotation, '1640');
  await submit(quotation);
  await expect(row(page, 'Selat Maju')).toContainText('Waiting for the buyer');
  await buyer.reload();
  await expect(buyer.getByRole('button', { name: 'Accept USD 19,680.00' })).toBeVisible();

  await row(page, 'Selat Maju').click();
  await tap(page, 'Withdraw the quotation');
  await expect(page.getByRole('dialog', { name: 'Are you sure' })).toContainText('the enquiry waits for a new quotation');
  await tap(page, 'Confirm');
  await expect(row(page, 'Selat Maju')).toContainText('Your turn');
  // The next quotation starts with the values of this one.
  await row(page, 'Selat Maju').click();
  await tap(page, 'Send a quotation');
  await expect(quotation.getByLabel('Your price')).toHaveValue('1,640');

  // The buyer's page is out of date. Their tap shows an error and updates the page.
  await tap(buyer, 'Accept USD 19,680.00');
  await expect(buyer.getByText('This proposal is no longer open')).toBeVisible();
  await expect(buyer.getByText('Waiting for the seller')).toBeVisible();

  // The next enquiry also starts with the values of the last one.
  await tap(buyer, 'Withdraw the enquiry');
  await tap(buyer, 'Confirm');
  await tap(buyer, 'Send enquiry');
  await expect(enquiry.getByLabel('Quantity')).toHaveValue('12');
  await expect(enquiry.getByLabel('Quality')).toContainText('99% pure');
});

test('an enquiry that has led to an order leads on to the orders', async ({ page, signIn }) => {
  for (const answer of answers.filter(a => a.source === NEW_CROP)) answer.status = 'Ordered';
  await signIn('omar', `/my-enquiries/view/${NEW_CROP}`);
  await tap(page, 'Orders placed');
  await expect(page).toHaveURL(/side=placed/);
});

test('a proposal stays if withdrawing it fails, and can be sent anew once it is withdrawn', async ({ page, signIn, platform, look }) => {
  platform.dev.failNext('GET NET/sn-requirements/details/:id');
  await signIn('meena', `/my-proposals/view/${PEPPER}`);
  await expect(page.getByText('The requirement did not load')).toBeVisible();
  await tap(page, 'Try again');
  await look('desk-proposer', 'whole');
  await tap(page, 'Chat');
  await expect(page).toHaveURL(/\/chat\//);
  await page.goBack();

  platform.dev.failNext(STATUS, 'The service is closed for the night');
  for (const said of ['The service is closed for the night', 'Quotation Cancelled']) {
    await tap(page, 'Withdraw or change');
    await tap(page, 'Confirm');
    await expect(page.getByText(said)).toBeVisible();
  }
  await expect(page.getByRole('button', { name: 'Send proposal' })).toBeVisible();
  await look('desk-withdrawn');
  // To change a proposal, the seller sends it again, so the form starts with its values.
  await tap(page, 'Send proposal');
  const next = page.locator('app-send-proposal-create');
  await expect(next.getByLabel('Your price')).toHaveValue('6,610');
  await expect(next.getByLabel('Terms and conditions')).toContainText('30% in advance');

  await page.goto('/my-proposals');
  await expect(row(page, 'Black pepper')).toContainText('Withdrawn');
  await look('my-proposals');
  await page.getByRole('button', { name: /^More/ }).click();
  await look('my-proposals-sheet');
  await tap(page, 'Send proposal');
});

test('owners are led to their own page of a requirement, and can close and delete it there', async ({ page, signIn, look }) => {
  await signIn('omar', `/my-proposals/view/${CUMIN}`);
  await expect(page).toHaveURL(`/my-requirements/detail/${CUMIN}`);
  await page.getByRole('tab', { name: 'Chats 2' }).click();
  await look('desk-chats');
  await tap(page, 'More');
  await tap(page, 'Close requirement');
  await tap(page, 'Ok');
  await expect(page.getByText('Closed Status Successfully')).toBeVisible();
  await look('my-requirements');
  await tap(page, 'Delete requirement');
  await tap(page, 'Delete');
  await expect(page.locator('app-requirement-card')).toHaveCount(1);
  await page.locator('app-requirement-card').getByRole('button').first().click();
  await expect(page.locator('app-my-requirements-detail')).toContainText('No proposals yet');
});

test('a first proposal appears without a reload, and once it is ordered the requirement can be closed', async ({
  page,
  signIn,
  clock,
  look,
}) => {
  const received = answers.filter(answer => answer.source === CUMIN);
  for (const answer of received) answer.status = 'Cancelled';
  await signIn('omar', `/my-requirements/detail/${CUMIN}`);
  await expect(page.getByText('No proposals yet')).toBeVisible();
  received[0].status = 'Ordered';
  await clock.pass(20);
  await expect(page.locator('app-answer-row')).toHaveCount(1);
  await look('desk-ordered');
  await tap(page, 'Close requirement');
  await expect(page.getByRole('dialog', { name: 'Close requirement' })).toBeVisible();
});

test('enquiries about products open the chat in which they are answered', async ({ page, signIn, look }) => {
  await signIn('meena', '/enquiries-received');
  await look('enquiries-received');
  await page.locator('app-answer-row').first().click();
  await look('enquiry');
  await tap(page, 'Answer in the chat');
  await expect(page).toHaveURL(/\/chat\//);

  await page.goto('/my-enquiries/products');
  await tap(page, 'Malabar Crest Spices');
  await expect(page).toHaveURL(/malabar-crest-spices/);
});
