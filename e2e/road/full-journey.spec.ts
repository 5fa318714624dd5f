import { announceDelivery } from '../../platform/orders/transitions';
import { orders } from '../../platform/orders/orders';
import { test } from '../fixture';
import {
  agreePrice,
  postRequirement,
  closeOrder,
  letLenderPay,
  addBankAccount,
  openWalletAndApplyForCredit,
  placeOrder,
  payPart,
  repayLoan,
  writeReview,
  expectPaid,
  shipGoods,
  signCreditLine,
  signUp,
} from './steps';

// One long journey in parts: each test continues where the previous one ended, on the same platform and with the same phone.
test.describe.configure({ mode: 'serial', timeout: 300_000 });
test.use({ actionTimeout: 20_000 });
const HO_CHI_MINH = { locale: 'vi-VN', timezoneId: 'Asia/Ho_Chi_Minh' };
let storage: Record<string, string>;
test.afterEach(async ({ page }) => {
  storage = await page.evaluate(() => ({ ...localStorage }));
});

test('a new user creates a business, opens a wallet and gets a credit line', async ({ page, clock }) => {
  await signUp(page);
  await openWalletAndApplyForCredit(page);
  await signCreditLine(page, clock.pass);
});

test.describe('the new business', () => {
  test.use({ isPlatformReset: false });
  test.beforeEach(async ({ page }) => {
    await page.addInitScript(entries => {
      if (location.host && window === window.top && !localStorage.length) Object.assign(localStorage, entries);
    }, storage);
  });

  test('agrees on a price with a seller abroad, places a guaranteed order, and the seller ships it', async ({
    page,
    phoneOf,
    platform,
  }) => {
    await page.goto('/');
    await postRequirement(page);
    const seller = await phoneOf('ha', '/', HO_CHI_MINH);
    await agreePrice(page, seller);
    await placeOrder(page, seller);
    await addBankAccount(seller);
    await shipGoods(seller, () => platform.dev.clock({ by: 20 }));
  });

  test('pays a part, lets the lender pay the rest, repays the loan and gets a review', async ({ page, phoneOf, clock }) => {
    await page.goto('/');
    await payPart(page);
    await letLenderPay(page, clock.pass);
    const seller = await phoneOf('ha', '/', HO_CHI_MINH);
    await expectPaid(seller);
    await clock.sleep(86_400);
    await repayLoan(page);
    announceDelivery(orders.all().at(-1)!);
    await closeOrder(page, seller);
    await writeReview(seller, page);
  });
});
