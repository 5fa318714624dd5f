import type { Page } from '@playwright/test';
import { expect as expectSoon, partnersPage } from '../fixture';
import { acceptInModule, confirm, detail, form, next } from '../orders/order';
import { PICTURE } from '../picture';

/** Three phones and a platform take their time on a busy machine. */
const expect = expectSoon.configure({ timeout: 30_000 });

const SELLER = 'Trà Lĩnh Kernel';

const tap = (page: Page, name: string | RegExp) =>
  page
    .getByRole('button', { name, exact: typeof name === 'string' })
    .filter({ visible: true })
    .last()
    .click();
const inDays = (count: number): string => new Date(Date.now() + count * 864e5).toISOString().slice(0, 10);
/** What the home says comes next. */
const nextStep = (page: Page) => page.locator('app-home-next .deep');
/** Goes on from the home with what it says comes next. */
async function goOnWith(page: Page, step: string): Promise<void> {
  await toHome(page);
  await expect(nextStep(page)).toContainText(step);
  await nextStep(page).getByRole('button').click();
}
async function take(page: Page, name: string): Promise<void> {
  const option = page.locator('ion-modal.zg-picker:not([inert]) [role=option]').filter({ hasText: new RegExp(`^\\s*${name}`) });
  await option.first().click();
}
/** Back by the arrows, and from a tab by that of the home, until the home shows. */
async function toHome(page: Page): Promise<void> {
  const back = page.getByRole('button', { name: /^(Back|Close|Home)$/ }).filter({ visible: true });
  await expect(async () => {
    if (!page.url().endsWith('/tabs/home')) await back.last().click({ timeout: 2000 });
    await expect(page).toHaveURL('/tabs/home', { timeout: 1000 });
  }).toPass({ timeout: 60_000 });
}
const pay = (page: Page) => page.frameLocator('iframe[title=Payment]').getByRole('button', { name: 'Pay', exact: true }).click();

/** A new address becomes a business in India. */
export async function signUp(page: Page): Promise<void> {
  await page.goto('/');
  await tap(page, 'Log in or sign up');
  await page.getByLabel('E-mail').fill('priya@noyyalnuts.test');
  await page.getByRole('checkbox').check();
  await tap(page, 'Send code');
  await page.getByLabel('Six-digit code').fill('407218');
  await page.getByLabel('First name').fill('Priya');
  await page.getByLabel('Last name').fill('Sundaram');
  await tap(page, 'Next');
  await page.getByRole('combobox').fill('India');
  await page.getByRole('option', { name: 'India', exact: true }).click();
  await tap(page, 'Continue');
  await page.getByLabel('Phone number').fill('90000 00888');
  await tap(page, 'Continue');
  await page.getByLabel('Four-digit code').fill('4072');
  await page.getByLabel('Import and export code').fill('0588001122');
  await expect(page.getByLabel('Business name')).toHaveValue('Noyyal Leaf Traders');
  for (const [field, option] of [
    ['State', 'Tamil Nadu'],
    ['City', 'Tiruppur'],
  ]) {
    await page.getByLabel(field).click();
    await page.getByRole('option', { name: option }).click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
  }
  await page.getByLabel('PIN code').fill('641604');
  await tap(page, 'Create business');
  await page.getByRole('checkbox', { name: 'Nuts and dry fruit' }).click();
  await tap(page, 'Next');
  await tap(page, 'Cashew kernels');
  await tap(page, 'Save');
}

/** One sitting: phone, terms, identity; then statement and application for credit. */
export async function openWallet(page: Page): Promise<void> {
  await page.getByRole('button', { name: /^Wallet/ }).click();
  await tap(page, 'Send code');
  // The last digit confirms it.
  await page.locator('app-code-dialog').getByLabel('Code').fill('4072');
  await page.getByRole('checkbox').check();
  await tap(page, 'Open the wallet');
  await tap(page, 'Start');
  await page.getByRole('radio', { name: 'Proprietorship' }).click();
  await tap(page, 'Continue');
  for (const [proof, paper] of [
    ['Proof of identity', 'Aadhaar card'],
    ['Personal tax number', 'PAN card'],
    ['Import and export code', 'IEC Certificate'],
  ]) {
    await tap(page, `Add: ${proof}`);
    await page.locator('ion-action-sheet').getByRole('button', { name: paper }).click();
    if (paper === 'Aadhaar card') {
      await page.getByRole('textbox', { name: 'Aadhaar number' }).fill('412345678901');
      await page.locator('app-kyc-verification-aadhar-phone-number').getByRole('checkbox').check();
      await tap(page, 'Send code');
      await page.getByLabel('Code', { exact: true }).fill('407218');
    } else {
      await page.locator('ion-modal input[type=file]').last().setInputFiles(PICTURE);
      // The code is known from the first day on.
      if (paper === 'IEC Certificate') await expect(page.getByLabel('Number on the document')).toHaveValue('0588001122');
      else await page.locator('app-kyc-verification-aadhar-docu-upload').getByRole('checkbox').check();
      await expect(page.locator('app-pictures img')).toBeVisible();
      await tap(page, paper === 'PAN card' ? 'Upload' : 'Add this document');
    }
    await expect(page.getByRole('button', { name: `Add: ${proof}` })).toHaveCount(0);
  }
  await page.getByRole('checkbox').check();
  await tap(page, 'Submit documents');
  for (const answer of ['Canara Coastal Bank', 'Erode']) {
    await page.getByRole('radio', { name: answer }).click();
    await tap(page, 'Send answer');
  }
  await expect(page.getByText('Your identity is being checked')).toBeVisible();
  await page.goto('/');
  await page.getByRole('button', { name: /^Trade credit/ }).click();
  await tap(page, 'Add statement');
  const bank = page.context().waitForEvent('page');
  await tap(page, /Through net banking/);
  await (await bank).getByRole('button', { name: 'Send the statement' }).click();
  await tap(page, 'Next');
  await tap(page, 'Continue');
  await tap(page, 'Send the application');
  await tap(page, 'See where it stands');
  await expect(page.locator('app-pg-processing-your-application')).toContainText('Your identity is being checked');
}

/** The buyer says what they need, and invites who fits best. */
export async function ask(buyer: Page): Promise<void> {
  await tap(buyer, 'Post requirement');
  const wanted = buyer.locator('app-requirements-create');
  const goOn = wanted.locator('app-act [type=submit]');
  await wanted.getByLabel('Goods').pressSequentially('cashew');
  await wanted.getByRole('option', { name: 'Cashew kernels W320' }).click();
  await wanted.getByLabel('Quantity').fill('250');
  await wanted.getByRole('button', { name: 'Unit' }).first().click();
  await take(buyer, 'KG');
  await wanted.getByLabel('Target price').fill('610');
  await wanted.getByLabel('Kind of order').selectOption('One-time order');
  await wanted.getByRole('button', { name: 'Country of origin' }).click();
  await take(buyer, 'Vietnam');
  await tap(buyer, 'Apply');
  await goOn.click();
  await wanted.getByLabel('What do you need exactly?').fill('New crop');
  await goOn.click();
  await wanted.getByLabel('Mode of shipment').selectOption('Sea');
  await wanted.getByRole('button', { name: 'Destination country' }).click();
  await take(buyer, 'India');
  await take(buyer, 'Chennai');
  await wanted.getByLabel('Delivery date').fill(inDays(48));
  await wanted.getByLabel('Incoterm').selectOption('CIF');
  await wanted.getByLabel('Payment terms').fill('40% in advance');
  await goOn.click();
  await tap(buyer, 'Invite exporters');
  await tap(buyer, new RegExp(`^Invite ${SELLER}`));
  await tap(buyer, 'See my requirement');
}

/** Who was invited answers, and both mean the same price. */
export async function agreePrice(buyer: Page, seller: Page): Promise<void> {
  await expect(nextStep(seller)).toContainText('Noyyal Leaf Traders asks you about Cashew kernels W320');
  await nextStep(seller).getByRole('button').click();
  await seller.locator('app-requirement-detail').getByRole('button', { name: 'Send proposal' }).click();
  const offer = seller.locator('app-send-proposal-create');
  await offer.getByLabel('Your price').fill('600,05');
  await offer.getByLabel('Quality').fill('First grade');
  await offer.getByRole('button', { name: 'Port of loading' }).click();
  await take(seller, 'Cat Lai');
  await offer.getByLabel('Incoterm').selectOption('CIF');
  await offer.getByLabel('Delivery date').fill(inDays(46));
  await offer.getByLabel('Valid until').fill(inDays(22));
  await offer.getByLabel('Terms and conditions').fill('40% in advance');
  await offer.locator('app-act [type=submit]').click();
  await expect(offer).toBeHidden();

  await goOnWith(buyer, 'Decide on a proposal');
  await tap(buyer, new RegExp(`^${SELLER}`));
  await tap(buyer, 'Accept INR 1,50,012.50');
}

/** Nothing that was agreed has to be said again. */
export async function order(buyer: Page, seller: Page): Promise<void> {
  await goOnWith(buyer, 'Place your order');
  await tap(buyer, new RegExp(`^${SELLER}`));
  // The page below the sheet offers it, too.
  await buyer.locator('app-answer-sheet').getByRole('button', { name: 'Place the order' }).click();
  const short = buyer.locator('app-place-order');
  await short.getByLabel('Ship by').fill(inDays(30));
  await short.getByRole('switch', { name: 'Payment guarantee' }).click();
  await short.getByRole('button', { name: 'Next' }).click();
  await expect(form(buyer).getByRole('switch', { name: 'Payment guarantee' })).toBeChecked();
  await expect(form(buyer).getByLabel('Kind of order')).toContainText('One-time order');
  await form(buyer).getByLabel('Payment due by').fill(inDays(58));
  await next(buyer);
  await form(buyer).getByRole('button', { name: 'Place the order' }).click();
  // The tick is drawn a moment after the tap, for which `check` doesn't wait.
  await buyer.getByRole('checkbox', { name: 'I give consent' }).click();
  await expect(buyer.getByRole('checkbox', { name: 'I give consent' })).toBeChecked();
  await tap(buyer, 'Give consent');
  await confirm(buyer, 'Place the order for INR 1,50,012.50');
  await tap(buyer, 'See the order');

  await goOnWith(seller, '1 task needs your answer');
  await acceptInModule(seller);
}

/** The lender stands in for the buyer, and has to know where it can pay. */
export async function nameAccount(seller: Page): Promise<void> {
  await goOnWith(seller, 'Add your bank account');
  await seller.locator('app-menu').getByRole('button', { name: 'Add', exact: true }).click();
  const form = seller.locator('app-international-add-bank-account');
  for (const [field, text] of [
    ['Name of the account holder', 'Tra Linh Kernel'],
    ['Account number', '0071002318842'],
    ['Bank code (IFSC or SWIFT)', 'DNBKVNVX'],
    ['Bank', 'Dong Nai Bank'],
  ])
    await form.getByLabel(field, { exact: true }).fill(text);
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form).toBeHidden();
}

/** The seller's goods go with a forwarder from Malaysia. Buyer, goods, quantity and ports are known from the order. */
export async function ship(seller: Page, later: () => void): Promise<void> {
  await goOnWith(seller, 'Ship the goods');
  await detail(seller).getByRole('button', { name: 'Ask for freight quotes' }).click();
  const request = seller.locator('app-service-form');
  const goOn = request.locator('app-act [type=submit]');
  await expect(request).toContainText('You sell to Noyyal Leaf Traders');
  await expect(request.getByRole('button', { name: 'Port of loading' })).toContainText('Cat Lai');
  await expect(request.getByRole('button', { name: 'Port of destination' })).toContainText('Chennai');
  await expect(request.getByRole('button', { name: 'Goods' })).toContainText('Cashew kernels W320');
  await expect(request.getByLabel('Quantity')).toHaveValue('250');
  await expect(request.locator('app-amount-field')).toContainText('KG');
  await request.getByLabel('Expected departure').fill(inDays(29));
  await request.getByRole('button', { name: 'Containers', exact: true }).click();
  const containers = seller.locator('app-conatiner-details-modal');
  await containers.getByRole('radio', { name: '20 ft', exact: true }).click();
  await containers.getByRole('button', { name: 'Save' }).click();
  await request.getByLabel('Packing').selectOption('Boxes');
  await request.getByRole('radio', { name: 'At the factory' }).click();
  await goOn.click();
  await request.getByRole('radio', { name: 'No' }).click();
  await goOn.click();
  await tap(seller, 'See the request');
  await expect(seller.getByText('Quotes are on their way')).toBeVisible();
  later();
  await goOnWith(seller, 'Choose a quote');
  await tap(seller, 'See the cheapest quote');
  await tap(seller, 'Accept and pay');
  await pay(seller);
  await expect(seller.getByText(/^You paid .* and booked Arus Teduh Freight/)).toBeVisible();
  await tap(seller, 'Close');

  await goOnWith(seller, 'Get it ready, and add its papers');
  await detail(seller).getByRole('button', { name: 'Add a document' }).click();
  const paper = seller.locator('app-oms-order-detail-document-upload');
  await paper.getByLabel('What kind of document is it').selectOption('Packing list');
  await paper.getByLabel('Add a document').setInputFiles(PICTURE);
  await paper.getByRole('button', { name: 'Upload' }).click();
  await expect(detail(seller)).toContainText('Packing list');
  await toHome(seller);
  await expect(nextStep(seller)).not.toContainText('Ship the goods');
}

/** The lender has said yes by now, and the home leads to what is to be signed. */
export async function signCredit(page: Page, pass: (seconds: number) => Promise<void>): Promise<void> {
  await pass(40);
  await tap(page, 'Close');
  await tap(page, 'See what to sign');
  for (const paper of ['Loan agreement', 'Direct debit for your repayments']) {
    await tap(await partnersPage(page.getByRole('button', { name: `Sign: ${paper}` })), 'Sign');
    // On a slow machine the lender has looked at it by now.
    await expect(page.getByRole('listitem').filter({ hasText: paper })).toContainText(/Handed in|Accepted/);
    await pass(10);
    await expect(page.getByRole('listitem').filter({ hasText: paper })).toContainText('Accepted');
  }
  await expect(page.getByText('All is there.')).toBeVisible();
}

export async function payPart(buyer: Page): Promise<void> {
  await toHome(buyer);
  await buyer.locator('app-tab-bar').getByText('Trades').last().click();
  await buyer
    .frameLocator('iframe[title=Trades]')
    .getByRole('link', { name: /You buy from/ })
    .click();
  await buyer.locator('app-order-detail').getByRole('button', { name: 'Pay now' }).click();
  await buyer.getByLabel('How much?').fill('60,012.45');
  await tap(buyer, 'Pay INR 60,012.45');
  await pay(buyer);
  await tap(buyer, 'See what you owe');
  await expect(buyer.locator('app-payments-list')).toContainText('90,000.05');
}

/** The lender offers to pay the rest. From then on the home may ask at any visit whether the seller has got it all. */
export async function letLenderPay(buyer: Page, pass: (seconds: number) => Promise<void>): Promise<void> {
  const question = buyer.getByRole('dialog', { name: 'Paid invoices to acknowledge' });
  await buyer.addLocatorHandler(question, () => question.getByRole('button', { name: 'Acknowledge' }).click());
  await goOnWith(buyer, '1 contract needs your consent');
  // A newcomer is shown round first.
  const tour = buyer.locator('.zg-tour');
  await expect(tour).toBeVisible();
  await expect(async () => {
    if (await tour.count()) await tour.getByRole('button', { name: 'Close' }).click({ timeout: 2000 });
    await expect(tour).toHaveCount(0, { timeout: 1000 });
  }).toPass({ timeout: 30_000 });
  await tap(buyer, new RegExp(SELLER));
  await tap(buyer, 'Give consent');
  await tap(buyer, 'Read the statement');
  await buyer.getByRole('checkbox').check();
  await tap(buyer, 'Accept');
  await tap(buyer, 'Send me the code');
  await buyer.getByLabel('Code').fill('407218');
  await expect(buyer.getByText('You gave your consent')).toBeVisible();
  await pass(12);
}

/** What the buyer and their lender have paid, the seller has got. */
export async function seeItPaid(seller: Page): Promise<void> {
  await expect(nextStep(seller)).toContainText('Noyyal Leaf Traders has paid INR 90,000.05 through a lender');
  await nextStep(seller).getByRole('button').click();
  await expect(detail(seller)).toContainText('−60,012.45');
  await expect(detail(seller)).toContainText('−90,000.05');
  await expect(detail(seller)).toContainText(/Still to get.*0\.00/s);
}

/** Not on the day on which the lender has paid, but from the next one on. */
export async function repay(buyer: Page): Promise<void> {
  await goOnWith(buyer, 'See when to repay it');
  await tap(buyer, 'Repay');
  await buyer.getByRole('radio', { name: 'Pay Full Amount' }).click();
  await tap(buyer, 'Pay INR 90,000.05');
  await pay(buyer);
  await expect(buyer.getByText('The lender has your money.')).toBeVisible();
}

/** The goods are there, and both sides close the order. */
export async function close(buyer: Page, seller: Page): Promise<void> {
  await goOnWith(buyer, '1 task needs your answer');
  await buyer.locator('app-pending-tasks').getByText('Confirm delivery').click();
  await buyer.locator('app-delivery-note-detail').getByRole('button', { name: 'Confirm delivery' }).click();
  await confirm(buyer, 'Confirm delivery');
  await expect(buyer.locator('app-delivery-note-detail')).toHaveCount(0);
  for (const phone of [buyer, seller]) {
    await phone.goto('/tabs/home');
    await expect(nextStep(phone)).toContainText(phone === buyer ? 'Close the order' : 'Close the order or keep it open');
    await nextStep(phone).getByRole('button').click();
    await detail(phone).getByRole('button', { name: 'Close the order' }).click();
    await confirm(phone, 'Close the order');
    await tap(phone, phone === buyer ? 'My orders' : 'See the order');
  }
}

/** The seller says how it was, and the buyer reads it. */
export async function review(seller: Page, buyer: Page): Promise<void> {
  await goOnWith(seller, 'Write a review');
  await seller.getByRole('tab', { name: 'Reviews' }).click();
  await tap(seller, 'Write a review');
  await seller.getByRole('radiogroup', { name: 'How was it' }).getByRole('radio', { name: '5 of 5 stars' }).click();
  await seller.getByLabel('What should others know?').fill('Paid before it was due');
  await tap(seller, 'Publish review');
  await expect(seller.locator('app-review').first()).toContainText('Paid before it was due');

  await buyer.goto('/notifications');
  await tap(buyer, /reviewed your business/);
  await buyer.getByRole('tab', { name: 'Reviews' }).click();
  await expect(buyer.locator('app-review').first()).toContainText('Paid before it was due');
}
