import { FOUR_DIGITS } from '../../platform/codes';
import { workflowRoute } from '../../platform/endpoint';
import { amendments } from '../../platform/orders/amendments';
import { orders } from '../../platform/orders/orders';
import { cuminOrder, newPepperOrder, riceOrder } from '../../platform/orders/sample-orders';
import { expect, holdRequests, pressBack, test } from '../fixture';
import { choosePort, confirm, detail, form, next, recordPayment, status } from './order';

test('two businesses take an order from the form through payments, delivery and a change to its closure and a review', async ({
  page,
  signIn,
  phoneOf,
  platform,
  look,
}) => {
  test.setTimeout(240_000);

  await signIn('divya', '/oms/new-order');
  const list = page.locator('app-oms-business-list');
  await list.getByRole('button', { name: 'Malabar Crest Spices' }).first().click();
  await expect(form(page)).toContainText('You buy from Malabar Crest Spices, Kochi, India');
  await form(page).getByRole('button', { name: 'Add goods' }).click();
  // The list offers the seller's products.
  await page.locator('app-tag-product-list').getByText('Black pepper, 550 g/l').click();
  const line = page.locator('app-oms-order-create-product-info-dialog');
  await line.getByLabel('Unit').selectOption({ index: 1 });
  await line.getByLabel('Price').fill('0.1');
  await line.getByLabel('Quantity').fill('378003');
  await line.getByRole('button', { name: 'Add' }).click();
  await expect(form(page)).toContainText('Black pepper, 550 g/l');
  await form(page).getByLabel('Kind of order').selectOption('One-time order');
  await form(page).getByLabel('Quality').fill('550 g/l');
  await form(page).getByLabel('Terms and conditions').fill('Half in advance');
  await next(page);
  await form(page).getByLabel('Mode of shipment').selectOption('Sea');
  await choosePort(page, 'Port of loading', 'India', 'Mundra');
  await choosePort(page, 'Port of arrival', 'India', 'Chennai');
  await form(page).getByLabel('Expected arrival').fill('2047-02-15');
  await form(page).getByLabel('Incoterm').selectOption('CIF');
  await form(page).getByRole('button', { name: 'Place the order' }).click();
  await expect(page.locator('app-code-dialog')).toContainText('37,800.30');
  await confirm(page, 'Place the order');
  await page.getByRole('button', { name: 'See the order' }).click();
  await expect(status(page)).toHaveText('Waiting for their answer');
  await detail(page).getByRole('button', { name: 'Send a reminder' }).click();
  await expect(detail(page).getByRole('button', { name: 'Reminder sent' })).toBeVisible();

  const seller = await phoneOf('anila', '/oms/my-orders');
  const reloadBoth = async () => {
    await page.reload();
    await seller.reload();
  };
  await seller.locator('app-oms-my-order-list .list button').first().click();
  const accept = detail(seller).getByRole('button', { name: 'Accept the order' });
  // The seller sees the terms that they accept, on the page and beside the code.
  await expect(detail(seller)).toContainText('Half in advance');
  await accept.click();
  await expect(seller.locator('app-code-dialog')).toContainText('37,800.30');
  await expect(seller.locator('app-code-dialog')).toContainText('Half in advance');
  await expect(seller.locator('app-code-dialog')).toContainText('378,003');
  await seller.locator('app-code-dialog').getByRole('button', { name: 'Close' }).first().click();
  // Closing the dialog accepts nothing, and the button works again.
  await expect(status(seller)).toHaveText('Waiting for your answer');
  await accept.click();
  await confirm(seller, 'Accept the order');
  await expect(seller.getByRole('heading', { name: 'Order accepted' })).toBeVisible();
  await seller.getByRole('button', { name: 'See the order' }).click();
  await expect(status(seller)).toHaveText('Accepted');
  await reloadBoth();
  await expect(status(page)).toHaveText('Accepted');

  await recordPayment(page, '10000.10');
  // The form starts with the remaining amount.
  await recordPayment(page);
  // The full amount is recorded, so the page doesn't ask for another payment.
  await expect(detail(page)).toContainText('Wait until the payment is accepted');
  await expect(detail(page).getByRole('button', { name: 'Record payment' })).toHaveCount(0);
  await reloadBoth();
  for (const left of ['27,800.20', '0.00']) {
    await detail(seller).getByRole('button', { name: 'Check the payment' }).click();
    await seller.locator('app-oms-my-order-transaction-detail').getByRole('button', { name: 'Accept' }).click();
    await detail(seller).getByRole('tab', { name: 'Overview' }).click();
    await expect(detail(seller).locator('.sum .t')).toContainText(`INR ${left}`);
  }

  await expect(detail(seller).getByRole('button', { name: 'Ask for freight quotes' })).toBeVisible();
  await detail(seller).getByRole('tab', { name: 'Documents' }).click();
  await detail(seller).getByRole('button', { name: 'Add a document' }).click();
  const upload = seller.locator('app-oms-order-detail-document-upload');
  await upload.getByLabel('What kind of document is it?').selectOption('Bill of lading');
  const file = { name: 'list.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') };
  await upload.getByLabel('Add a document').setInputFiles(file);
  await upload.getByRole('button', { name: 'Upload', exact: true }).click();
  await expect(upload).toHaveCount(0);
  // With a bill of lading the goods are on board and need no forwarder any more.
  await detail(seller).getByRole('tab', { name: 'Overview' }).click();
  await expect(detail(seller).getByRole('button', { name: 'Ask for freight quotes' })).toHaveCount(0);
  await reloadBoth();
  await detail(page).getByRole('tab', { name: 'Documents' }).click();
  await expect(detail(page).getByRole('button', { name: 'Bill of lading' })).toBeVisible();

  // The goods arrive, and the seller has proposed other terms.
  const order = orders.all().at(-1)!;
  order.deliveryPending = true;
  amendments.add({
    _id: '4099',
    order: order._id,
    proposedValue: { paymentTerms: 'All in advance' },
    decisions: { [order.buyer]: 'Pending', [order.seller]: 'Pending' },
  });
  const orderUrl = page.url();
  await page.goto('/delivery-notes');
  await page.getByRole('button', { name: 'Black pepper' }).click();
  await page.locator('app-delivery-note-detail').getByRole('button', { name: 'Confirm delivery' }).click();
  await confirm(page, 'Confirm delivery');
  await expect(page.getByText('No deliveries to confirm')).toBeVisible();
  await page.goto(orderUrl);
  await seller.reload();
  for (const phone of [page, seller]) {
    await expect(detail(phone).locator('ol')).toContainText('Goods received');
    await detail(phone).getByRole('button', { name: 'See details' }).click();
    const change = phone.locator('app-order-update-details');
    await expect(change).toContainText('All in advance');
    await change.getByRole('button', { name: 'Accept' }).click();
    await expect(change).toHaveCount(0);
  }
  await reloadBoth();
  for (const phone of [page, seller]) {
    await expect(status(phone)).toHaveText('Accepted');
    await detail(phone).getByRole('tab', { name: 'Items' }).click();
    await expect(detail(phone)).toContainText('All in advance');
    await detail(phone).getByRole('tab', { name: 'Overview' }).click();
  }

  // The order is paid in full, so closing it only needs a confirmation.
  await detail(seller).getByRole('button', { name: 'Close the order' }).click();
  await confirm(seller, 'Close the order');
  await expect(seller.getByRole('heading', { name: 'Closed on your side' })).toBeVisible();
  await page.reload();
  await expect(status(page)).toHaveText('They have asked to close it');
  await detail(page).getByRole('button', { name: 'Close the order' }).click();
  await confirm(page, 'Close the order', '1111');
  await expect(page.getByText('This code is not right. Please check it').first()).toBeVisible();
  platform.dev.next(workflowRoute('vemo-update-purchase-document-status'), { delay: 400 });
  await confirm(page, 'Close the order');
  await expect(page.getByRole('heading', { name: 'Order closed' })).toBeVisible();
  await page.getByRole('button', { name: 'See the order' }).click();
  await expect(status(page)).toHaveText('Closed');
  await expect(detail(page).locator('app-act')).toHaveCount(0);
  await look('order-closed', 'whole');
  await detail(page).getByRole('button', { name: 'Write a review' }).click();
  await page.getByRole('radiogroup', { name: 'How was it' }).getByRole('radio').last().click();
  await page.getByRole('button', { name: 'Publish review' }).click();
  await expect(detail(page).getByRole('button', { name: 'Write a review' })).toHaveCount(0);
});

test('a user without a phone number is asked for it before they accept an order', async ({ page, signIn, platform }) => {
  platform.dev.set('user', platform.dev.account('meena').user._id, { user_phone_number: undefined });
  await signIn('meena', cuminOrder.salePage);
  const accept = detail(page).getByRole('button', { name: 'Accept the order' });
  await accept.click();
  const phone = page.locator('app-new-user-onboarding');
  await phone.getByLabel('Phone number').fill('9000000777');
  await phone.getByRole('button', { name: 'Continue' }).click();
  await phone.getByLabel('code').fill(FOUR_DIGITS);
  await accept.click();
  await expect(page.locator('app-code-dialog')).toContainText('the phone ending 0777');
});

test('an order that was withdrawn meanwhile can be neither accepted nor rejected', async ({ page, signIn, phoneOf }) => {
  test.slow();
  await signIn('omar', cuminOrder.purchasePage);
  const seller = await phoneOf('meena', cuminOrder.salePage);
  const colleague = await phoneOf('meena', cuminOrder.salePage);
  for (const phone of [seller, colleague]) await expect(status(phone)).toHaveText('Waiting for your answer');
  // Both open a dialog first: without one, their pages would update by themselves.
  const code = seller.locator('app-code-dialog');
  await detail(seller).getByRole('button', { name: 'Accept the order' }).click();
  await expect(code).toBeVisible();
  const rejection = colleague.getByRole('dialog', { name: 'Reject this order' });
  await detail(colleague).getByRole('button', { name: 'Reject' }).click();
  await expect(rejection).toBeVisible();
  await detail(page).getByRole('button', { name: 'Withdraw the order' }).click();
  const question = page.getByRole('dialog', { name: 'Withdraw this order' });
  await question.getByRole('button', { name: 'Cancel' }).click();
  await detail(page).getByRole('button', { name: 'Withdraw the order' }).click();
  await question.getByRole('button', { name: 'Withdraw' }).click();
  await expect(status(page)).toHaveText('Withdrawn');

  await confirm(seller, 'Accept the order');
  await expect(code.getByRole('alert')).toHaveText('The order has changed. Please look again');
  await code.getByRole('button', { name: 'Close' }).first().click();
  await rejection.getByRole('button', { name: 'Reject' }).click();
  await expect(rejection.getByRole('alert')).toHaveText('The order has changed. Please look again');
  await rejection.getByRole('button', { name: 'Cancel' }).click();
  for (const phone of [seller, colleague]) {
    await expect(status(phone)).toHaveText('Withdrawn');
    await expect(detail(phone).locator('app-act')).toHaveCount(0);
  }
});

test('an unpaid order can be closed after a warning, and the other side can then close it without a reload', async ({
  page,
  signIn,
  phoneOf,
  look,
}) => {
  const seller = await phoneOf('venkat', riceOrder.salePage);
  await expect(status(seller)).toHaveText('Accepted');
  await signIn('divya', riceOrder.purchasePage);
  const close = detail(page).getByRole('button', { name: 'Close the order' });
  await close.click();
  const sheet = page.locator('app-oms-my-order-detail-close-bottom');
  await expect(sheet).toContainText('This order is not fully paid. Do you still wish to close it?');
  await expect(sheet).toContainText('INR 16,40,000.00');
  await look('order-close-unpaid');
  await sheet.getByRole('button', { name: 'Record payment' }).click();
  await page.locator('app-oms-record-payment').getByRole('button', { name: 'Close' }).click();
  await close.click();
  await sheet.getByRole('button', { name: 'Close it anyway' }).click();
  await confirm(page, 'Close the order');
  await page.getByRole('button', { name: 'My orders' }).click();
  const list = page.locator('app-oms-my-order-list');
  await expect(list).toContainText('You have asked to close it');
  // Back now leads to the list, not to the page from which the order was opened the first time.
  await list.getByRole('button', { name: riceOrder.number }).click();
  await detail(page).getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/oms/my-orders');

  await detail(seller).getByRole('button', { name: 'Close the order' }).click();
  await confirm(seller, 'Close the order');
  await expect(seller.getByRole('heading', { name: 'Order closed' })).toBeVisible();
});

test('a buyer consents to the loan behind a guaranteed order before the code is sent', async ({ page, signIn, platform, look }) => {
  await signIn('divya', newPepperOrder.purchasePage);
  const accept = detail(page).getByRole('button', { name: 'Accept the order' });
  const releaseConsent = platform.dev.hold('GET ACC/global/get-system-config/order-consent');
  await accept.click();
  const consent = page.locator('app-pg-consent-pdf');
  await expect(consent).toContainText('17,00,000.00');
  // The buyer can't consent before the text has loaded.
  await expect(consent.getByRole('checkbox')).toBeDisabled();
  releaseConsent();
  await expect(consent.getByRole('checkbox')).toBeEnabled();
  await look('guarantee-consent');
  await consent.getByRole('button', { name: 'Close' }).click();
  await expect(page.locator('app-code-dialog')).toHaveCount(0);

  // The letter names the bank account that has loaded by the time it opens.
  const account = page.waitForResponse('**/bank-accounts/history');
  await accept.click();
  await account;
  await consent.getByRole('button', { name: 'Read the letter to the lender' }).click();
  const letter = page.locator('app-order-annexure-pdf');
  await expect(letter).toContainText('33180077120946');
  await look('loan-letter', 'whole');
  await letter.getByRole('button', { name: 'Close' }).click();
  // The buyer can consent once the text shows, and has to tick the box themselves.
  await expect(consent).toContainText('we then owe the amount to the lender');
  await expect(consent.getByRole('button', { name: 'Give consent' })).toBeDisabled();
  await consent.getByRole('checkbox').click();
  await consent.getByRole('button', { name: 'Give consent' }).click();
  await confirm(page, 'Accept the order');
  await page.getByRole('button', { name: 'See the order' }).click();
  await expect(status(page)).toHaveText('Accepted');
});

test('after a guaranteed order is accepted, the old balance of the credit line no longer shows', async ({ page, signIn }) => {
  await signIn('divya', '/pg/dashboard');
  const creditLine = page.locator('app-pg-dashboard');
  const balance = creditLine.locator('.limit h1');
  await expect(balance).toContainText('INR');
  const before = (await balance.textContent())!;
  await creditLine.getByRole('button', { name: newPepperOrder.number }).click();
  await detail(page).getByRole('button', { name: 'Accept the order' }).click();
  const consent = page.locator('app-pg-consent-pdf');
  await consent.getByRole('checkbox').click();
  await consent.getByRole('button', { name: 'Give consent' }).click();
  await confirm(page, 'Accept the order');
  await page.getByRole('button', { name: 'See the order' }).click();
  // The order already shows its new status below the page that is closing, and Back would only close that page.
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(status(page)).toHaveText('Accepted');

  const release = await holdRequests(page, '**/financial-meta-data?*');
  await pressBack(page);
  await expect(creditLine).toBeVisible();
  await expect(balance.filter({ hasText: before })).toHaveCount(0);
  release();
  await expect(balance).toContainText('INR');
  await expect(balance).not.toContainText(before);
});
