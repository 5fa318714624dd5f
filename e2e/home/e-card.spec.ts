import type { Page } from '@playwright/test';
import type jsQR from 'jsqr';
import { rooms } from '../../platform/chat/rooms';
import { goodsPicture } from '../../platform/files';
import { requirements } from '../../platform/market/requirements';
import type { Platform } from '../../platform/server';
import { expect, test } from '../fixture';

interface SharedContent extends ShareData {
  /** The text of the QR code in the picture. */
  code?: string;
  name?: string;
}

/** Stands in for the share sheet of a phone's browser, which opens only right after a tap. */
async function watchShares(page: Page): Promise<void> {
  await page.addInitScript({ path: 'node_modules/jsqr/dist/jsQR.js' });
  await page.addInitScript(() => {
    const global = window as unknown as { shared: SharedContent[]; jsQR: typeof jsQR };
    global.shared = [];
    navigator.canShare = () => true;
    navigator.share = async ({ files, ...words } = {}) => {
      if (!navigator.userActivation.isActive) throw new DOMException('Not right after a tap', 'NotAllowedError');
      if (!files) return void global.shared.push(words);
      const picture = await createImageBitmap(files[0]);
      const { width, height } = picture;
      const canvas = Object.assign(document.createElement('canvas'), { width, height });
      canvas.style.cssText = 'position: fixed; inset: 0; width: 100%; z-index: 99999';
      document.body.append(canvas);
      const pen = canvas.getContext('2d')!;
      pen.drawImage(picture, 0, 0);
      const code = global.jsQR(pen.getImageData(0, 0, width, height).data, width, height)?.data;
      global.shared.push({ ...words, code, name: files[0].name });
    };
  });
}
const sharedContents = (page: Page) => page.evaluate(() => (window as unknown as { shared: SharedContent[] }).shared);

/** Gives an account's business a logo, or another name, which also makes it Silver. Returns the path of its page. */
function setLogoAndName({ dev }: Platform, account: string, { name, logo }: { name?: string; logo?: string }) {
  const { organization, profile } = dev.account(account);
  if (name) {
    // These seeds look up businesses by name, so they must run before the name changes.
    for (const seeded of [requirements, rooms]) seeded.all();
    dev.set('organization', organization!._id, { organization_name: name });
    dev.set('profile', profile!._id, { tier: 'silver' });
  }
  if (logo) dev.set('profile', profile!._id, { media: [{ file: goodsPicture(logo), type: 'display_picture' }] });
  return ['', 'business', profile!._id, organization!.organization_name.replace(/\s/g, '-').toLowerCase()];
}

const card = (page: Page) => page.locator('app-business-qrcard');
const sheet = (page: Page) => page.locator('app-share-bottom-sheet');
const shareButton = (page: Page) => sheet(page).getByRole('button', { name: 'Share' });

for (const { shown, account, tier = 'Silver', ...nameAndLogo } of [
  { shown: 'silver', account: 'venkat' },
  { shown: 'gold-with-logo', account: 'saad', tier: 'Gold', logo: 'turmeric' },
  { shown: 'hindi-name', account: 'nocredit', name: 'कावेरी एग्रो एक्सपोर्ट्स एवं संस' },
  {
    shown: 'long-name',
    account: 'nocredit',
    name: 'Sri Venkateswara Deccan Harvest Agricultural Commodities / Export & Import Trading Company Private Limited',
  },
])
  test(`the business card is shared as a picture with a readable QR code: ${shown}`, async ({ page, platform, signIn, look }) => {
    const path = setLogoAndName(platform, account, nameAndLogo);
    await watchShares(page);
    await signIn(account);
    await card(page).getByRole('button', { name: 'Share' }).scrollIntoViewIfNeeded();
    // The tier after Gold isn't open to anybody yet.
    await expect(card(page).getByRole('button', { name: /^Become/ })).toHaveCount(tier === 'Gold' ? 0 : 1);
    await look(`e-card-${shown}`);
    await card(page).getByRole('button', { name: 'Share' }).click();
    await expect(sheet(page)).toContainText(tier);
    await expect(shareButton(page)).toBeEnabled();
    await look(`e-card-${shown}-sheet`);
    await shareButton(page).click();
    await expect.poll(() => sharedContents(page)).toHaveLength(1);
    await expect(sheet(page)).toHaveCount(0);
    await look(`e-card-${shown}-picture`);
    const [{ text, url, code, name }] = await sharedContents(page);
    expect(text).toBe('I am a verified credible business on ZoltraGlobal! Checkout my ZoltraGlobal website below -');
    expect(name).toBe('business-card.png');
    expect(code).toBe(url);
    // The name stays one segment of the path, whatever characters it contains.
    expect(new URL(url!).pathname.split('/').map(decodeURIComponent)).toEqual(path);
  });

test('a Basic business shares only a link, and is told what the next tier adds', async ({ page, signIn, look }) => {
  await watchShares(page);
  await signIn('meena');
  await card(page).getByRole('button', { name: 'Share' }).click();
  await expect(sheet(page)).toContainText('Silver businesses also send this card as a picture.');
  await look('e-card-basic-sheet');
  await shareButton(page).click();
  await expect(sheet(page)).toHaveCount(0);
  const url = expect.stringContaining('/kaveri-agro-exports');
  expect(await sharedContents(page)).toEqual([{ text: 'Hello, Checkout my Zoltra Global website below', url }]);
});

test('“Become Silver” closes the share sheet and opens the steps to the next tier', async ({ page, signIn }) => {
  await signIn('basic');
  await card(page).getByRole('button', { name: 'Share' }).click();
  await sheet(page).getByRole('button', { name: 'Become Silver' }).click();
  await expect(page).toHaveURL('/upgrade-silver-benefits/silver');
  await expect(sheet(page)).toHaveCount(0);
});

test(
  'the business card can be shared even if the logo does not load, and a double tap shares it once',
  { tag: '@phone' },
  async ({ page, platform, signIn }) => {
    setLogoAndName(platform, 'venkat', { logo: 'cotton' });
    await watchShares(page);
    await page.route(`**/${goodsPicture('cotton')}*`, () => undefined);
    await signIn('venkat');
    await card(page).getByRole('button', { name: 'Share' }).click();
    await expect(shareButton(page)).toBeDisabled();
    await shareButton(page).dblclick();
    await expect(sheet(page)).toHaveCount(0);
    await expect
      .poll(() => sharedContents(page))
      .toEqual([expect.objectContaining({ code: expect.stringContaining('/deccan-harvest-exports') })]);
  },
);

test('a double tap opens the share sheet only once, and nothing behind it can be reached', async ({ page, signIn }) => {
  await signIn('meena');
  const opener = card(page).getByRole('button', { name: 'Share' });
  await opener.scrollIntoViewIfNeeded();
  const { x, y } = (await opener.boundingBox())!;
  await opener.click();
  await page.mouse.click(x + 5, y + 5);
  await expect(sheet(page).getByRole('heading').first()).toBeFocused();
  await expect(page.locator('ion-app > ion-router-outlet')).toHaveAttribute('inert');
  await sheet(page).getByRole('button', { name: 'Close' }).click();
  await expect(sheet(page)).toHaveCount(0);
  await expect(opener).toBeFocused();
});
