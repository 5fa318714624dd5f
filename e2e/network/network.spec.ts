import type { Page } from '@playwright/test';
import { organizationOf } from '../../platform/businesses/companies';
import { expect, loseResponse, test } from '../fixture';

test('connection requests can be accepted and declined, and removing a connection needs a confirmation', async ({ page, signIn, look }) => {
  await signIn('meena', '/my-network');
  const rows = page.getByRole('listitem');
  const tab = (name: string) => page.getByRole('tab', { name });
  await expect(tab('Received')).toHaveText('Received 3');
  await look('network-received');

  // The user taps twice and the response is lost, but the lists still show the new connection.
  await loseResponse(page, '**/sn-connections/*');
  await rows.filter({ hasText: 'Wayanad Hill Produce' }).getByRole('button', { name: 'Accept' }).dblclick();
  await expect(tab('Received')).toHaveText('Received 2');
  await rows.filter({ hasText: 'Morgensiel' }).getByRole('button', { name: 'Decline' }).click();
  await expect(tab('Received')).toHaveText('Received 1');

  await tab('Connections').click();
  await expect(tab('Connections')).toHaveText('Connections 27');
  const wayanad = rows.filter({ hasText: 'Wayanad Hill Produce' });
  await page.locator('app-list-end').scrollIntoViewIfNeeded();
  await expect(rows.nth(10)).toBeVisible();
  await expect(async () => {
    await page.locator('app-list-end').scrollIntoViewIfNeeded();
    await expect(wayanad).toBeVisible({ timeout: 500 });
  }).toPass();
  await look('network-connections');

  for (const answer of ['Cancel', 'Confirm']) {
    await wayanad.getByRole('button', { name: 'More' }).click();
    const sheet = page.locator('ion-action-sheet');
    await sheet.getByRole('button', { name: 'Remove connection' }).click();
    await expect(sheet).toHaveCount(0);
    await page.getByRole('dialog').getByRole('button', { name: answer }).click();
    await expect(tab('Connections')).toHaveText(answer === 'Cancel' ? 'Connections 27' : 'Connections 26');
  }
});

test('two businesses connect and disconnect, and both see it', async ({ page, signIn, phoneOf }) => {
  const network = async (phone: Page, tab: string, count: number) => {
    await phone.goto('/my-network');
    await phone.getByRole('tab', { name: tab }).click();
    await expect(phone.getByRole('tab', { name: tab })).toHaveText(count ? `${tab} ${count}` : tab);
  };
  const divya = await phoneOf('divya');
  await divya.goto('/search-results/Qasr');
  const qasr = divya.locator('app-business-card', { hasText: 'Qasr Al Barakah' });
  await qasr.getByRole('button', { name: 'Connect' }).click();
  await expect(qasr.getByText('Pending')).toBeVisible();
  await network(divya, 'Sent', 1);
  await network(divya, 'Connections', 3);

  await signIn('omar', '/my-network');
  const palar = page.getByRole('listitem').filter({ hasText: 'Palar Dry Fruit' });
  await palar.getByRole('button', { name: 'Accept' }).click();
  await palar.getByRole('button', { name: 'Chat' }).click();
  await expect(page).toHaveURL(/\/chat\//);
  await page.goBack();
  await page.getByRole('tab', { name: 'Connections' }).click();
  await expect(palar).toBeVisible();
  await network(divya, 'Sent', 0);
  await network(divya, 'Connections', 4);

  await divya.getByRole('listitem').filter({ hasText: 'Qasr Al Barakah' }).getByRole('button', { name: 'More' }).click();
  await divya.locator('ion-action-sheet').getByRole('button', { name: 'Remove connection' }).click();
  await expect(divya.locator('ion-action-sheet')).toHaveCount(0);
  await divya.getByRole('dialog').getByRole('button', { name: 'Confirm' }).click();
  await expect(divya.getByRole('tab', { name: 'Connections' })).toHaveText('Connections 3');
  await network(page, 'Connections', 3);
  await expect(page.getByRole('listitem').first()).toBeVisible();
  await expect(palar).toBeHidden();
  await page.goto('/search-results/Palar');
  const card = page.locator('app-business-card', { hasText: 'Palar Dry Fruit' });
  await expect(card.getByRole('button', { name: 'Connect' })).toBeVisible();
});

test('the contact sheet shows a business’s contact details, and can load missing ones again', async ({ page, signIn, platform, look }) => {
  await signIn('meena', '/search-results/Malabar');
  const open = async () => {
    await page.locator('app-business-card', { hasText: 'Malabar Crest Spices' }).getByRole('button', { name: 'More' }).click();
    await page.locator('ion-action-sheet').getByRole('button', { name: 'Contact details' }).click();
  };
  const sheet = page.locator('app-contact-action-sheet');
  await open();
  await expect(sheet.getByRole('button', { name: 'Call' })).toBeVisible();
  await look('contact-sheet');
  await sheet.getByRole('button', { name: 'Close' }).click();
  await expect(sheet).toHaveCount(0);

  platform.dev.failNext('POST NET/contact-views');
  await open();
  // The e-mail address is already known, only the phone number is missing.
  await expect(sheet.getByRole('button', { name: 'Write' })).toBeVisible();
  await sheet.getByRole('button', { name: 'Try again' }).click();
  await expect(sheet.getByRole('button', { name: 'Call' })).toBeVisible();
  await expect(sheet.getByRole('button', { name: 'Try again' })).toHaveCount(0);
});

test('a business report shows the business even if nobody counts it and its ratings fail', async ({ page, signIn, platform }) => {
  platform.dev.next('POST NET/business-reports/views/:organization', { status: 404 });
  platform.dev.failNext('GET NET/sn-reviews/ratings/:organization');
  await signIn('meena', `/view/business/report/${organizationOf('Qasr Al Barakah Foodstuff Trading LLC')._id}`);
  const report = page.locator('app-business-report');
  await expect(report).toContainText('Business verified');
  await report.getByRole('button', { name: 'Try again' }).click();
  await expect(report).toContainText('On time');
});

test('the list of a business’s connections opens by its address', async ({ page, signIn, look }) => {
  await signIn('omar', '/my-network');
  await page.getByRole('tab', { name: 'Connections' }).click();
  await page.getByRole('listitem').first().waitFor();
  const own = await page.evaluate(() => (JSON.parse(localStorage.getItem('organization')!) as { _id: string })._id);
  await page.goto(`/connections/${own}`);
  await expect(page.getByRole('listitem').first().getByRole('button', { name: 'More' })).toBeVisible();
  await look('connections');
});
