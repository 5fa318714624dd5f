import { arrive } from '../../platform/orders/moves';
import { orders } from '../../platform/orders/orders';
import { test } from '../fixture';
import {
  agreePrice,
  ask,
  close,
  letLenderPay,
  nameAccount,
  openWallet,
  order,
  payPart,
  repay,
  review,
  seeItPaid,
  ship,
  signCredit,
  signUp,
} from './steps';

// One long road in parts: each goes on where the one before has ended, on the same platform and with the same phone.
test.describe.configure({ mode: 'serial', timeout: 300_000 });
test.use({ actionTimeout: 20_000 });
const HO_CHI_MINH = { locale: 'vi-VN', timezoneId: 'Asia/Ho_Chi_Minh' };
let phone: Record<string, string>;
test.afterEach(async ({ page }) => {
  phone = await page.evaluate(() => ({ ...localStorage }));
});

test('a new address becomes a business, proves who it is, opens its wallet and gets a credit line', async ({ page, clock }) => {
  await signUp(page);
  await openWallet(page);
  await signCredit(page, clock.pass);
});

test.describe('then', () => {
  test.use({ isAnew: false });
  test.beforeEach(async ({ page }) => {
    await page.addInitScript(entries => {
      if (location.host && window === window.top && !localStorage.length) Object.assign(localStorage, entries);
    }, phone);
  });

  test('it finds a partner abroad, agrees a price and orders with a guarantee, and the goods get their forwarder', async ({
    page,
    phoneOf,
    platform,
  }) => {
    await page.goto('/');
    await ask(page);
    const seller = await phoneOf('ha', '/', HO_CHI_MINH);
    await agreePrice(page, seller);
    await order(page, seller);
    await nameAccount(seller);
    await ship(seller, () => platform.dev.clock({ by: 20 }));
  });

  test('it pays a part, lets the lender pay the rest, repays them the day after, and is reviewed once the goods are there', async ({
    page,
    phoneOf,
    clock,
  }) => {
    await page.goto('/');
    await payPart(page);
    await letLenderPay(page, clock.pass);
    const seller = await phoneOf('ha', '/', HO_CHI_MINH);
    await seeItPaid(seller);
    await clock.sleep(86_400);
    await repay(page);
    arrive(orders.all().at(-1)!);
    await close(page, seller);
    await review(seller, page);
  });
});
