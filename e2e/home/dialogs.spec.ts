import type { OrderDocumentRecord } from '@app/records/orders';
import type { CreditReport } from '@app/records/verification';
import { loseResponse } from '../fixture';
import { expect, test } from '../overlays';

const BACKGROUND = '/notifications';

test('the dialog about an unreadable bank statement leads to a new upload, and then pauses for a day', async ({
  page,
  signIn,
  overlays,
  look,
}) => {
  await signIn('bank-rejected', BACKGROUND);
  const marker = () => page.evaluate(() => localStorage.getItem('bank_statement_reject_popup'));
  const open = (sourcePage: string) => overlays.dialog('BankStatementStatusDialogComponent', { sourcePage }, { width: '600px' });
  const close = page.getByRole('button', { name: 'Close' });

  const closed = open('HomePage');
  await expect(page.getByText('Your bank statement could not be read')).toBeVisible();
  await look('statement-refused');
  await close.click();
  expect(await closed).toBe(false);
  expect(await marker()).toBeNull();
  const again = open('HomePage');
  await page.getByRole('button', { name: 'Try uploading again' }).click();
  expect(await again).toBe(true);
  expect(Date.parse((await marker())!) - Date.now()).toBeGreaterThan(22 * 3600_000);

  const received = open('FinancialProofPage');
  await expect(page.getByText('Your bank statement has arrived')).toBeVisible();
  await look('statement-received');
  await close.click();
  expect(await received).toBe(true);
});

const APPLICATIONS: [dialogType: string, title: string, leadsTo?: RegExp][] = [
  ['verified', 'Your application is verified', /pg\/activate/],
  ['resubmit', 'Send your documents again', /notifications/],
  ['eSignErrorDialog', 'Your e-sign link is not ready'],
  ['eNachErrorDialog', 'Your e-NACH link is not ready'],
  ['another', ''],
];
for (const [dialogType, title, leadsTo] of APPLICATIONS)
  test(`the dialog about a credit application explains the status "${dialogType}"`, async ({ page, signIn, overlays, look }) => {
    await signIn('kyc-rejected', BACKGROUND);
    const data = { dialogType, businessType: 'partnership', businessTypeId: 'l1' };
    const closed = overlays.dialog('PgApplicationVerifiedDialogComponent', data, { disableClose: true });
    const dialog = page.getByRole('dialog');
    await expect(dialog.getByRole('button', { name: 'Close' })).toBeVisible();
    if (title) await expect(dialog.getByRole('heading', { name: title })).toBeVisible();
    await look(`application-${dialogType}`);
    await expect(dialog.getByRole('button')).toHaveCount(leadsTo ? 2 : 1);
    await dialog.getByRole('button', { name: leadsTo ? 'Complete the process' : 'Close' }).click();
    expect(await closed).toBeUndefined();
    if (leadsTo) await expect(page).toHaveURL(leadsTo);
    const marker = await page.evaluate(() => localStorage.getItem('kyc-reject-popup'));
    expect(!!marker).toBe(dialogType === 'resubmit');
    // The form for the documents opens over the same page.
    if (dialogType === 'resubmit') await expect(page.locator('ion-modal')).toBeVisible();
  });

test('each question of the credit bureau is answered once, even if responses are lost', async ({
  page,
  signIn,
  platform,
  overlays,
  look,
}) => {
  await signIn('bureau', BACKGROUND);
  const { data: crifPullValue } = await platform.dev.sendAs<{ data: CreditReport }>(
    'bureau',
    'POST KYC/realm/:realm/user/:user/crif/credit-reports',
  );
  const closed = overlays.modal('ChooseBankNamePage', { crifPullValue });
  const send = page.getByRole('button', { name: 'Send answer' });
  await send.click();
  await expect(page.getByText('Choose any one option')).toBeVisible();
  await page.getByRole('radio', { name: 'Nilgiri Union Bank' }).click();
  await look('credit-question');

  platform.dev.failNext('POST KYC/realm/:realm/user/:user/crif/credit-report-answers', 'The bureau is closed');
  await send.click();
  await expect(page.getByText('The bureau is closed')).toBeVisible();
  // The bureau gets the answer, but both responses are lost. The retry must not answer the next question.
  await loseResponse(page, '**/crif/credit-report-answers', 2);
  await send.click();
  await expect(page.locator('app-outcome')).toContainText('The connection dropped');
  // The retry finds the answer, but saving its result fails. From then on only the saving is retried.
  platform.dev.failNext('PATCH NET/sn-org-profile/crif-status/:id', 'Please try later');
  await send.click();
  await expect(page.getByText('Please try later')).toBeVisible();
  await expect(page.getByRole('radio', { name: 'None of these' })).toBeDisabled();
  await send.click();
  const next = (await closed) as CreditReport;
  const question = next.crifResponse?.['crif-metadata'];
  expect(question?.status).toBe('S11');
  expect(question?.question).toContain('In which town');
});

test.describe('paid invoices', () => {
  const invoices = async (platform: { dev: { sendAs<T>(account: string, call: string): Promise<T> } }) => {
    const filter = 'documentType=Invoice&payment_status=Paid&dueAmountAcknowledgementStatus=Pending';
    return (await platform.dev.sendAs<{ data: OrderDocumentRecord[] }>('ack', `GET OMS/order/get-order-list?${filter}`)).data;
  };

  test('are all acknowledged at once', async ({ page, signIn, platform, overlays, look }) => {
    await signIn('ack', BACKGROUND);
    const acknowledgmentListData = await invoices(platform);
    const closed = overlays.dialog('AcknowledgementPopupComponent', { acknowledgmentListData }, { width: '550px', disableClose: true });
    const [first, second] = [page.getByRole('button', { name: 'INV-5044' }), page.getByRole('button', { name: 'INV-5045' })];
    await expect(second).toBeVisible();
    await look('invoices');
    platform.dev.failNext('GET OMS/payment-received', 'Please try later');
    await first.click();
    await expect(page.getByText('Please try later')).toBeVisible();
    await first.click();
    await expect(page.getByText('Bank transfer')).toBeVisible();
    await look('invoices-payments');
    await second.click();
    await expect(second).toHaveAttribute('aria-expanded', 'true');
    await expect(first).toHaveAttribute('aria-expanded', 'false');

    platform.dev.next('POST OMS/order/due-amount-acknowledgements', { delay: 500 });
    await page.getByRole('button', { name: 'Acknowledge' }).click();
    expect(await closed).toBe(true);
    expect(await invoices(platform)).toEqual([]);
  });

  test('report a failure if one of them is refused', async ({ page, signIn, platform, overlays }) => {
    await signIn('ack', BACKGROUND);
    const acknowledgmentListData = await invoices(platform);
    const closed = overlays.dialog('AcknowledgementPopupComponent', { acknowledgmentListData });
    platform.dev.failNext('POST OMS/order/due-amount-acknowledgements');
    await page.getByRole('button', { name: 'Acknowledge' }).click();
    expect(await closed).toBe(false);
    await expect.poll(async () => (await invoices(platform)).length).toBe(1);
  });
});
