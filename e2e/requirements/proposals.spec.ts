import type { Browser, Page } from '@playwright/test';
import '../../platform/seeds/requirements'; // declares the ids below
import type { Platform } from '../../platform/server';
import { idOf } from '../../platform/world';
import { expect, test } from '../fixture';

const [PEPPER, CUMIN, NEW_CROP] = [2, 5, 6].map(n => idOf('requirement', n));
const STATUS = 'PATCH NET/sn-sales-documents/status/:id';
const row = (page: Page, name: string) => page.locator('app-answer-row', { hasText: name });
const choose = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

/** The window of the other business, on a phone of its own. */
async function other(browser: Browser, platform: Platform, account: string, path: string): Promise<Page> {
  const context = await browser.newContext({ baseURL: platform.origin, viewport: { width: 390, height: 844 } });
  await context.addInitScript(entries => {
    if (!localStorage.getItem('accessToken')) for (const [key, value] of Object.entries(entries)) localStorage.setItem(key, value);
  }, platform.dev.signIn(account));
  const page = await context.newPage();
  await page.goto(path);
  return page;
}
const propose = (platform: Platform, account: string, estimated_price: number) =>
  platform.dev.asPartner(account, 'POST NET/sn-sales-documents/proposals', {
    sn_requirement_id: CUMIN,
    quantity: 24,
    estimated_price,
    unit: idOf('unit', 1),
    currency: idOf('currency', 2),
  });

test('a buyer compares the proposals and accepts one, and its seller sees that the others are out', async ({
  page,
  signIn,
  browser,
  platform,
  look,
}) => {
  await propose(platform, 'meena', 2990);
  await signIn('omar', `/my-requirements/detail/${CUMIN}`);
  const seller = await other(browser, platform, 'meena', `/my-proposals/view/${CUMIN}`);
  await expect(seller.getByText('Waiting for the buyer')).toBeVisible();

  await expect(page.getByRole('tab', { name: 'Proposals 13' })).toBeVisible();
  await look('desk-owner');
  await choose(page, 'Newest first');
  await page.getByRole('radio', { name: 'Lowest price first' }).click();
  await look('desk-sort');
  await choose(page, 'Apply');
  await expect(page.locator('app-answer-row').first()).toContainText('2,990');
  // Those that came first aren't the only ones that can be accepted.
  await page.locator('app-answer-row').nth(9).scrollIntoViewIfNeeded();
  await expect(page.locator('app-answer-row')).toHaveCount(13);

  await row(page, 'Kaveri').click();
  await expect(page.getByText('71,760.00')).toBeVisible();
  await look('desk-answer');
  await choose(page, 'Accept');
  const question = page.getByRole('dialog', { name: 'accept this proposal' });
  await expect(question).toContainText('The other proposals stay open');
  await question.getByRole('checkbox').check();
  await expect(question).toContainText('All other open proposals are rejected');
  await look('desk-accept');
  await choose(page, 'Confirm');
  await expect(page.getByText('Quotes Status Updated')).toBeVisible();
  await expect(row(page, 'Kaveri')).toContainText('Accepted');
  await expect(page.locator('app-answer-row', { hasText: 'Rejected' })).toHaveCount(12);

  await row(page, 'Kaveri').click();
  await expect(page.getByRole('button', { name: 'Place the order' })).toBeVisible();
  await seller.reload();
  await expect(seller.getByText('Accepted')).toBeVisible();
  await expect(seller.getByRole('button', { name: 'Withdraw the proposal' })).toBeHidden();
  await seller.context().close();
});

test('a quotation is withdrawn, and the enquiry waits for a new one', async ({ page, signIn, browser, platform, look }) => {
  const { data } = await platform.dev.asPartner<{ data: { proposal: { _id: string } } }>(
    'omar',
    `GET NET/sn-requirements/details/${NEW_CROP}`,
  );
  await platform.dev.asPartner('meena', 'POST NET/sn-sales-documents/proposals', {
    sn_requirement_id: NEW_CROP,
    enquiry_id: data.proposal._id,
    quantity: 24,
    estimated_price: 1640,
    currency: idOf('currency', 2),
  });
  const buyer = await other(browser, platform, 'omar', `/my-enquiries/view/${NEW_CROP}`);
  await expect(buyer.getByRole('button', { name: 'Accept', exact: true })).toBeVisible();

  await signIn('meena', `/my-requirements/enquiries/${NEW_CROP}`);
  await look('desk-enquiries');
  await expect(row(page, 'Qasr')).toContainText('Waiting for the buyer');
  await row(page, 'Qasr').click();
  await choose(page, 'Withdraw the quotation');
  await expect(page.getByRole('dialog')).toContainText('the enquiry waits for a new quotation');
  await choose(page, 'Confirm');
  await expect(row(page, 'Qasr')).toContainText('Your turn');

  // The buyer hasn't heard of it yet: his tap says so, and the page takes on what is true.
  await choose(buyer, 'Accept');
  await choose(buyer, 'Confirm');
  await expect(buyer.getByText('This offer is no longer open')).toBeVisible();
  await expect(buyer.getByText('Waiting for the seller')).toBeVisible();
  await buyer.context().close();
});

test('a proposal that could not be withdrawn stays, and a withdrawn one makes room for another', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  platform.dev.next('GET NET/sn-requirements/details/:id');
  await signIn('meena', `/my-proposals/view/${PEPPER}`);
  await expect(page.getByText('The requirement did not load')).toBeVisible();
  await choose(page, 'Try again');
  await look('desk-proposer', 'whole');

  platform.dev.next(STATUS, { fail: 'The service is closed for the night' });
  for (const said of ['The service is closed for the night', 'Quotation Cancelled']) {
    await choose(page, 'Withdraw the proposal');
    await choose(page, 'Confirm');
    await expect(page.getByText(said)).toBeVisible();
  }
  await expect(page.getByRole('button', { name: 'Send proposal' })).toBeVisible();
  await look('desk-withdrawn');

  await page.goto('/my-proposals');
  await expect(row(page, 'Black pepper')).toContainText('Withdrawn');
  await look('my-proposals');
  await page.getByRole('button', { name: /^More/ }).click();
  await look('my-proposals-sheet');
  await choose(page, 'Send proposal');
});

test('an owner closes and deletes his requirement, and only he has its desk', async ({ page, signIn, look }) => {
  await signIn('omar', `/my-proposals/view/${CUMIN}`);
  await expect(page).toHaveURL(`/my-requirements/detail/${CUMIN}`);
  await page.getByRole('tab', { name: 'Chats 2' }).click();
  await look('desk-chats');
  await choose(page, 'More');
  await choose(page, 'Close Demand');
  await choose(page, 'Ok');
  await expect(page.getByText('Closed Status Successfully')).toBeVisible();
  await look('my-requirements');
  await choose(page, 'Delete Demand');
  await choose(page, 'Delete');
  await expect(page.locator('app-requirement-card')).toHaveCount(1);
});

test('enquiries about products lead to the chat in which they are answered', async ({ page, signIn, look }) => {
  await signIn('meena', '/enquiries-received');
  await look('enquiries-received');
  await page.locator('app-answer-row').first().click();
  await look('enquiry');
  await choose(page, 'Answer in the chat');
  await expect(page).toHaveURL(/\/chat\//);

  await page.goto('/my-enquiries/products');
  await choose(page, 'Malabar Crest Spices');
  await expect(page).toHaveURL(/malabar-crest-spices/);
});
