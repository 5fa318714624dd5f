import type { Page } from '@playwright/test';
import { FOUR_DIGITS, SIX_DIGITS } from '../../platform/codes';
import { expect as baseExpect, openPartnerPage } from '../fixture';
import { nextStep } from '../home/home';
import { acceptOnTaskSheet, confirm, detail, form, next } from '../orders/order';
import { PICTURE } from '../picture';

/** Three phones and a platform are slow on a busy machine. */
const expect = baseExpect.configure({ timeout: 30_000 });

const SELLER = 'Trà Lĩnh Kernel';

const tap = (page: Page, name: string | RegExp) =>
  page
    .getByRole('button', { name, exact: typeof name === 'string' })
    .filter({ visible: true })
    .last()
    .click();
const inDays = (count: number): string => new Date(Date.now() + count * 864e5).toISOString().slice(0, 10);
/** Opens the home and follows the next step that it shows. */
async function followNextStep(page: Page, step: string): Promise<void> {
  await goHome(page);
  await expect(nextStep(page)).toContainText(step);
  await nextStep(page).getByRole('button').click();
}
async function chooseOption(page: Page, name: string): Promise<void> {
  const option = page.locator('ion-modal.zg-picker:not([inert]) [role=option]').filter({ hasText: new RegExp(`^\\s*${name}`) });
  await option.first().click();
}
/** Goes back, or taps the home's tab, until the home shows. */
async function goHome(page: Page): Promise<void> {
  const back = page.getByRole('button', { name: /^(Back|Close|Home)$/ }).filter({ visible: true });
  await expect(async () => {
    if (!page.url().endsWith('/tabs/home')) await back.last().click({ timeout: 2000 });
    await expect(page).toHaveURL('/tabs/home', { timeout: 1000 });
  }).toPass({ timeout: 60_000 });
}
/** Pays at the gateway, which opens in a frame. */
const pay = (page: Page) => page.frameLocator('iframe[title=Payment]').getByRole('button', { name: 'Pay', exact: true }).click();

/** Signs up with a new e-mail address and creates a business in India. */
export async function signUp(page: Page): Promise<void> {
  await page.goto('/');
  await tap(page, 'Log in or sign up');
  await page.getByLabel('E-mail').fill('priya@noyyalnuts.test');
  await page.getByRole('checkbox').check();
  await tap(page, 'Send code');
  await page.getByLabel('Six-digit code').fill(SIX_DIGITS);
  await page.getByLabel('First name').fill('Priya');
  await page.getByLabel('Last name').fill('Sundaram');
  await tap(page, 'Next');
  await page.getByRole('combobox').fill('India');
  await page.getByRole('option', { name: 'India', exact: true }).click();
  await tap(page, 'Continue');
  await page.getByLabel('Phone number').fill('90000 00888');
  await tap(page, 'Continue');
  await page.getByLabel('Four-digit code').fill(FOUR_DIGITS);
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

/** Opens the wallet in one go: phone, terms and identity, then the bank statement and the credit application. */
export async function openWalletAndApplyForCredit(page: Page): Promise<void> {
  await page.getByRole('button', { name: /^Wallet/ }).click();
  await tap(page, 'Send code');
  // The last digit submits the code.
  await page.locator('app-code-dialog').getByLabel('Code').fill(FOUR_DIGITS);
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
      await page.getByLabel('Code', { exact: true }).fill(SIX_DIGITS);
    } else {
      await page.locator('ion-modal input[type=file]').last().setInputFiles(PICTURE);
      // The form knows this number from the sign-up.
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

/** The lender has approved the credit by now, and the home leads to the documents to sign. */
export async function signCreditLine(page: Page, pass: (seconds: number) => Promise<void>): Promise<void> {
  await pass(40);
  await tap(page, 'Close');
  await tap(page, 'See what to sign');
  for (const paper of ['Loan agreement', 'Direct debit for your repayments']) {
    await tap(await openPartnerPage(page.getByRole('button', { name: `Sign: ${paper}` })), 'Sign');
    // On a slow machine the lender has already checked the document.
    await expect(page.getByRole('listitem').filter({ hasText: paper })).toContainText(/Submitted|Accepted/);
    await pass(10);
    await expect(page.getByRole('listitem').filter({ hasText: paper })).toContainText('Accepted');
  }
  await expect(page.getByText('Everything is complete.')).toBeVisible();
}

/** The buyer posts a requirement and invites the seller that fits best. */
export async function postRequirement(buyer: Page): Promise<void> {
  await tap(buyer, 'Post requirement');
  const requirementForm = buyer.locator('app-requirements-create');
  const nextButton = requirementForm.locator('app-act [type=submit]');
  await requirementForm.getByLabel('Goods').pressSequentially('cashew');
  await requirementForm.getByRole('option', { name: 'Cashew kernels W320' }).click();
  await requirementForm.getByLabel('Quantity').fill('250');
  await requirementForm.getByRole('button', { name: 'Unit' }).first().click();
  await chooseOption(buyer, 'KG');
  await requirementForm.getByLabel('Target price').fill('610');
  await requirementForm.getByLabel('Kind of order').selectOption('One-time order');
  await requirementForm.getByRole('button', { name: 'Country of origin' }).click();
  await chooseOption(buyer, 'Vietnam');
  await tap(buyer, 'Apply');
  await nextButton.click();
  await requirementForm.getByLabel('What do you need exactly?').fill('New crop');
  await nextButton.click();
  await requirementForm.getByLabel('Mode of shipment').selectOption('Sea');
  await requirementForm.getByRole('button', { name: 'Destination country' }).click();
  await chooseOption(buyer, 'India');
  await chooseOption(buyer, 'Chennai');
  await requirementForm.getByLabel('Delivery date').fill(inDays(48));
  await requirementForm.getByLabel('Incoterm').selectOption('CIF');
  await requirementForm.getByLabel('Payment terms').fill('40% in advance');
  await nextButton.click();
  await tap(buyer, 'Invite exporters');
  await tap(buyer, new RegExp(`^Invite ${SELLER}`));
  await tap(buyer, 'See my requirement');
}

/** The invited seller sends a proposal, and the buyer accepts its price. */
export async function agreePrice(buyer: Page, seller: Page): Promise<void> {
  await expect(nextStep(seller)).toContainText('Noyyal Leaf Traders asks you about Cashew kernels W320');
  await nextStep(seller).getByRole('button').click();
  await seller.locator('app-requirement-detail').getByRole('button', { name: 'Send proposal' }).click();
  const offer = seller.locator('app-send-proposal-create');
  await offer.getByLabel('Your price').fill('600,05');
  await offer.getByLabel('Quality').fill('First grade');
  await offer.getByRole('button', { name: 'Port of loading' }).click();
  await chooseOption(seller, 'Cat Lai');
  await offer.getByLabel('Incoterm').selectOption('CIF');
  await offer.getByLabel('Delivery date').fill(inDays(46));
  await offer.getByLabel('Valid until').fill(inDays(22));
  await offer.getByLabel('Terms and conditions').fill('40% in advance');
  await offer.locator('app-act [type=submit]').click();
  await expect(offer).toBeHidden();

  await followNextStep(buyer, 'Decide on a proposal');
  await tap(buyer, new RegExp(`^${SELLER}`));
  await tap(buyer, 'Accept INR 1,50,012.50');
}

/** The buyer places the order without entering again what was agreed. */
export async function placeOrder(buyer: Page, seller: Page): Promise<void> {
  await followNextStep(buyer, 'Place your order');
  await tap(buyer, new RegExp(`^${SELLER}`));
  // The page below the sheet has the same button.
  await buyer.locator('app-answer-sheet').getByRole('button', { name: 'Place the order' }).click();
  const shortForm = buyer.locator('app-place-order');
  await shortForm.getByLabel('Ship by').fill(inDays(30));
  await shortForm.getByRole('switch', { name: 'Payment guarantee' }).click();
  await shortForm.getByRole('button', { name: 'Next' }).click();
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

  await followNextStep(seller, '1 task needs your answer');
  await acceptOnTaskSheet(seller);
}

/** The seller adds a bank account, because the lender pays them for the buyer. */
export async function addBankAccount(seller: Page): Promise<void> {
  await followNextStep(seller, 'Add your bank account');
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

/** The seller ships the goods with a forwarder from Malaysia. The form already knows buyer, goods, quantity and ports from the order. */
export async function shipGoods(seller: Page, waitForQuotes: () => void): Promise<void> {
  await followNextStep(seller, 'Ship the goods');
  await detail(seller).getByRole('button', { name: 'Ask for freight quotes' }).click();
  const request = seller.locator('app-service-form');
  const nextButton = request.locator('app-act [type=submit]');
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
  await nextButton.click();
  await request.getByRole('radio', { name: 'No' }).click();
  await nextButton.click();
  await tap(seller, 'See the request');
  await expect(seller.getByText('Quotes are on their way')).toBeVisible();
  waitForQuotes();
  await followNextStep(seller, 'Choose a quote');
  await tap(seller, 'See the cheapest quote');
  await tap(seller, 'Accept and pay');
  await pay(seller);
  await expect(seller.getByText(/^You paid .* and booked Arus Teduh Freight/)).toBeVisible();
  await tap(seller, 'Close');

  await followNextStep(seller, 'Get it ready, and add its papers');
  await detail(seller).getByRole('button', { name: 'Add a document' }).click();
  const paper = seller.locator('app-oms-order-detail-document-upload');
  await paper.getByLabel('What kind of document is it').selectOption('Packing list');
  await paper.getByLabel('Add a document').setInputFiles(PICTURE);
  await paper.getByRole('button', { name: 'Upload' }).click();
  await expect(detail(seller)).toContainText('Packing list');
  await goHome(seller);
  await expect(nextStep(seller)).not.toContainText('Ship the goods');
}

/** The buyer pays a part of the price, from the order in the list of trades. */
export async function payPart(buyer: Page): Promise<void> {
  await goHome(buyer);
  await buyer.locator('app-tab-bar').getByText('Trades').last().click();
  const trades = buyer.locator('iframe[title=Trades]');
  // Waits until the page has stopped moving. Before that, a tap in the frame could miss the link.
  await trades.click({ trial: true });
  await trades
    .contentFrame()
    .getByRole('link', { name: /You buy from/ })
    .click();
  await buyer.locator('app-order-detail').getByRole('button', { name: 'Pay now' }).click();
  await buyer.getByLabel('How much?').fill('60,012.45');
  await tap(buyer, 'Pay INR 60,012.45');
  await pay(buyer);
  await tap(buyer, 'See what you owe');
  await expect(buyer.locator('app-payments-list')).toContainText('90,000.05');
}

/** The buyer lets the lender pay the rest. */
export async function letLenderPay(buyer: Page, pass: (seconds: number) => Promise<void>): Promise<void> {
  await followNextStep(buyer, '1 offer from your lender');
  // The first visit starts with a tour.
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
  await buyer.getByLabel('Code').fill(SIX_DIGITS);
  await expect(buyer.getByText('You gave your consent')).toBeVisible();
  await pass(12);
}

/** The seller sees what the buyer and the lender have paid. */
export async function expectPaid(seller: Page): Promise<void> {
  await expect(nextStep(seller)).toContainText('Noyyal Leaf Traders has paid INR 90,000.05 through a lender');
  await nextStep(seller).getByRole('button').click();
  await expect(detail(seller)).toContainText('−60,012.45');
  await expect(detail(seller)).toContainText('−90,000.05');
  await expect(detail(seller)).toContainText(/Still to receive.*0\.00/s);
}

/** Repays the loan. The lender accepts that from the day after its own payment. */
export async function repayLoan(buyer: Page): Promise<void> {
  await followNextStep(buyer, 'See when to repay it');
  await tap(buyer, 'Repay');
  await buyer.getByRole('radio', { name: 'Pay Full Amount' }).click();
  await tap(buyer, 'Pay INR 90,000.05');
  await pay(buyer);
  await expect(buyer.getByText('The lender has received your payment.')).toBeVisible();
}

/** The buyer confirms the delivery, and both sides close the order. */
export async function closeOrder(buyer: Page, seller: Page): Promise<void> {
  await followNextStep(buyer, '1 task needs your answer');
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

/** The seller writes a review, and the buyer reads it. */
export async function writeReview(seller: Page, buyer: Page): Promise<void> {
  await followNextStep(seller, 'Write a review');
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
