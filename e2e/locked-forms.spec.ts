import type { Page } from '@playwright/test';
import { storedDay } from '@app/core/dates';
import { workflowRoute } from '../platform/endpoint';
import '../platform/market/requirements'; // declares the ids below
import { chilliOrder } from '../platform/orders/sample-orders';
import { idOf, world } from '../platform/world';
import { expect, tap, test } from './fixture';
import { detail, PAID_ON } from './orders/order';

interface Form {
  account: string;
  path: string;
  fill(page: Page): Promise<unknown>;
  button: string | RegExp;
  /** The request that is pending while the user waits. */
  call: string;
  field: string;
}

const FORMS: Record<string, Form> = {
  'an order': {
    account: 'omar',
    path: `/my-enquiries/view/${idOf('requirement', 7)}`,
    fill: async page => {
      await tap(page, /^Accept/);
      await tap(page, 'Place the order');
      await page.getByLabel('Terms and conditions').fill('As agreed');
      await page.getByLabel('Ship by').fill(storedDay(world.day(20)));
    },
    button: /^Place the order for/,
    call: 'POST OMS/order',
    field: 'Quantity',
  },
  'a payment made elsewhere': {
    account: 'meena',
    path: chilliOrder.purchasePage,
    fill: async page => {
      await detail(page).getByRole('button', { name: 'Record payment' }).click();
      await page.getByLabel('Amount').fill('20000');
      await page.getByLabel('Paid on').fill(PAID_ON);
      await page.getByLabel('How it was paid').selectOption('Bank transfer');
    },
    button: 'Record payment',
    call: 'POST OMS/payment-made',
    field: 'Amount',
  },
  'the payment of an invoice': {
    account: 'divya',
    path: '/payments',
    fill: page => page.getByRole('button', { name: /^Pay/ }).first().click(),
    button: /^Pay INR/,
    call: 'GET OMS/payment-mile-stone/unpaid',
    field: 'How much?',
  },
  'a withdrawal': {
    account: 'meena',
    path: '/zoltra-pay/withdraw',
    fill: page => page.getByLabel('How much').fill('500'),
    button: 'Withdraw INR 500.00',
    call: workflowRoute('withdrawal-otp-notification-service-config'),
    field: 'How much?',
  },
  'a new bank account': {
    account: 'meena',
    path: '/zoltra-pay/add-account',
    fill: async page => {
      for (const [label, text] of [
        ['Account number', '50100200300400'],
        ['Account number once more', '50100200300400'],
        ['IFSC', 'HDFC0001234'],
        ['Bank', 'HDFC Bank'],
        ['Name of the account holder', 'Malabar Crest Spices'],
      ])
        await page.getByLabel(label, { exact: true }).fill(text);
    },
    button: 'Add bank account',
    call: 'POST PAY/:realm/:user/bank-accounts/checks',
    field: 'Bank',
  },
};

for (const [what, { account, path, fill, button, call, field }] of Object.entries(FORMS))
  test(`the form for ${what} is locked until the response arrives`, async ({ page, signIn, platform }) => {
    await signIn(account, path);
    await fill(page);
    const input = page.getByLabel(field, { exact: true }).last();
    await expect(input).toHaveValue(/./);
    const sent = await input.inputValue();
    const write = async () => {
      await input.scrollIntoViewIfNeeded();
      const { x, y, width, height } = (await input.boundingBox())!;
      await page.mouse.click(x + width / 2, y + height / 2);
      await page.keyboard.press('End');
      await page.keyboard.type('7');
    };
    const releaseRefusal = platform.dev.hold(call, { fail: 'Not now' });
    await page.getByRole('button', { name: button }).last().click();
    await expect.poll(() => platform.dev.hasArrived(call)).toBe(true);
    // The user tries to correct a typo while the form is being sent. If that worked, the page would show something that wasn't sent.
    await write();
    await expect(input).toHaveValue(sent);
    releaseRefusal();
    await expect(page.getByText('Not now').first()).toBeVisible();
    await write();
    await expect(input).not.toHaveValue(sent);
  });
