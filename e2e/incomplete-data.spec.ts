import type { Page } from '@playwright/test';
import { routingURL } from '@app/services/routing-navigation.modal';
import { idOf } from '../platform/world';
import { expect, leaveOut, tap, test } from './fixture';

/** Makes a list's response look as if something behind its first entry had been deleted: `spoil` changes that entry. */
async function breakFirstEntry(page: Page, address: string, member: string, spoil: (row: Record<string, unknown>) => void): Promise<void> {
  await page.route(address, async route => {
    const response = await route.fetch();
    const answer = (await response.json()) as Record<string, Record<string, unknown>[]>;
    if (answer[member]?.[0]) spoil(answer[member][0]);
    await route.fulfill({ response, json: answer });
  });
}
const withoutBusiness = (row: Record<string, unknown>) => (row['organization_id'] = null);

test('a deleted business does not break the lists that contain it', async ({ page, signIn }) => {
  await breakFirstEntry(page, '**/sn-org-profile/feed', 'datas', withoutBusiness);
  await signIn('meena', '/tabs/business');
  await expect(page.locator('app-business-card').nth(3)).toBeVisible();

  await breakFirstEntry(page, '**/global/search?*', 'filtered_business', withoutBusiness);
  await breakFirstEntry(page, '**/global/search?*', 'filtered_products', withoutBusiness);
  await page.goto('/search-results/pepper');
  await expect(page.locator('app-business-card').first()).toBeVisible();
});

test('service requests can be read even if their form or their vendor was deleted', async ({ page, signIn }) => {
  await breakFirstEntry(page, '**/get-admin-service-requests?*', 'data', row => {
    row['source_id'] = null;
    row['field_config'] = null;
  });
  await breakFirstEntry(page, '**/request-quotations/*', 'services', row => (row['vendor_id'] = null));
  await signIn('meena', '/my-services');
  const rows = page.locator('app-my-service-list .rows button');
  await expect(rows.nth(3)).toBeVisible();
  await expect(rows.first()).toContainText('Choose a quote');
  await rows.nth(1).click();
  await expect(page.locator('app-quote-row').first()).toContainText('Vendor');
  await expect(page.getByRole('button', { name: 'See the cheapest quote' })).toBeVisible();
});

test('empty hosted texts offer to try again instead of loading forever', async ({ page, signIn }) => {
  for (const texts of ['**/zoltrabenefits*', '**/zoltraservices?type=KYC_Verification_pending_page'])
    await page.route(texts, route => route.fulfill({ json: { value: '' } }));
  await signIn('start', '/zoltra-pay/explore');
  for (const path of ['/zoltra-pay/explore', '/zoltra-pay/kyc-status']) {
    await page.goto(path);
    await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible();
    await expect(page.locator('app-skeleton')).toHaveCount(0);
  }
});

test('a loan whose response lacks the open amount does not show as repaid', async ({ page, signIn }) => {
  await signIn('divya', '/zg-loan/detail?loanId=3107&isDomestic=true');
  const repay = page.getByRole('button', { name: 'Repay', exact: true });
  await expect(repay).toBeVisible();
  await leaveOut(page, '**/loan-summary', 'dueAmount');
  await repay.click();
  const sheet = page.locator('app-loan-repayment-paying-modal-sheet');
  await expect(sheet.getByRole('button', { name: 'Try again' })).toBeVisible();
  await expect(sheet).not.toContainText('owed');
});

test('a business in Malaysia with a limit can ask for financing, although the limit has no status', async ({ page, signIn }) => {
  await leaveOut(page, '**/lending-limit/financial-meta-data?*', 'transactionStatus');
  await signIn('nurul', `/${routingURL.ZgLoanDashboardPage}`);
  await expect(page.getByRole('button', { name: 'Ask for financing' })).toBeVisible();
});

test('a loan whose details contain only the amounts can be repaid', async ({ page, signIn }) => {
  await leaveOut(page, '**/zoltra-one-loan-repayment-details', 'loan');
  await signIn('divya', `/${routingURL.LoanRepaymentDetailPage}/9103`);
  await expect(page.getByRole('button', { name: 'Repay', exact: true })).toBeVisible();
});

test('an order gets its total from the goods if the proposal lacks it', async ({ page, signIn }) => {
  await breakFirstEntry(page, '**/order-prefills/**', 'items', line => delete line['amount']);
  await signIn('omar', `/my-requirements/detail/${idOf('requirement', 5)}`);
  await page.locator('app-answer-row').first().click();
  await tap(page, /^Accept/);
  await tap(page, 'Place the order');
  await expect(page.locator('app-place-order app-act').getByRole('button')).toHaveText(/^Place the order for USD.[1-9]/);
});

test('shipping documents can be opened even if the list does not say whether there are any', async ({ page, signIn }) => {
  await leaveOut(page, '**/get-order-list?*', 'hasShipmentDocuments');
  await signIn('meena', `/${routingURL.DocumentsListPage}`);
  await page.locator('app-documents-list .list > :first-child').click();
  await expect(page.locator('app-view-documents')).toBeVisible();
});

test('a proposal can be ordered if the service does not say whether it was accepted', async ({ page, signIn }) => {
  await leaveOut(page, '**/get-my-requirement/**', 'status');
  await signIn('omar', `/my-requirements/detail/${idOf('requirement', 5)}`);
  await page.locator('app-answer-row').first().click();
  await tap(page, 'Place the order');
  await expect(page.locator('app-place-order')).toBeVisible();
});

test('an enquirer decides on the newest quotation and can ask again, although the service keeps the old ones', async ({ page, signIn }) => {
  await page.route('**/sn-requirements/details/*', async route => {
    const response = await route.fetch();
    const { data } = (await response.json()) as { data: { quotations: object[] } };
    const older = { ...data.quotations[0], _id: 'older', status: 'Rejected', created_at: '2020-01-15T10:00:00.000Z' };
    await route.fulfill({ response, json: { data: { ...data, sended_inquiry: true, quotations: [older, ...data.quotations] } } });
  });
  await signIn('omar', `/my-enquiries/view/${idOf('requirement', 7)}`);
  await tap(page, 'Reject');
  await tap(page, 'Confirm');
  await tap(page, 'Send another enquiry');
  await expect(page.locator('app-send-enquiry')).toBeVisible();
});

test('a contract without its seller or its loan can be read, but not accepted', async ({ page, signIn }) => {
  for (const lacking of ['seller', 'loan']) {
    await page.route('**/get-loan-and-contract-details-by-contractId-v2', async route => {
      const response = await route.fetch();
      const answer = (await response.json()) as { data: { contractDetails: { seller: unknown }; loanDetails: unknown } };
      if (lacking === 'seller') answer.data.contractDetails.seller = null;
      else answer.data.loanDetails = null;
      await route.fulfill({ response, json: answer });
    });
    await signIn('divya', `/${routingURL.BnplLoanConsentPage}?contractId=CT-9101`);
    await expect(page.getByText('Something is still missing in this contract')).toBeVisible();
    await expect(page.locator('app-loan-consent')).toContainText('INR 1,64,000.00');
    await expect(page.getByRole('button', { name: 'Give consent' })).toHaveCount(0);
  }
});

test('a business can apply for a tier before it has any application', async ({ page, signIn, platform }) => {
  const profile = platform.dev.account('pg-new').profile!;
  profile.media = profile.shop_office = [{ type: 'display_picture', file: '' }];
  const task = { task_data: { task_key: 'silver' }, task_response_data: null };
  await page.route('**/tasks/silver', route => route.fulfill({ json: route.request().method() === 'GET' ? task : {} }));
  await signIn('pg-new', `/${routingURL.UpgradeBenefitsPage}/silver`);
  await page.getByRole('checkbox').check();
  await tap(page, 'Become Silver');
  await expect(page.getByText('Your application has arrived')).toBeVisible();
});
