import type { Page } from '@playwright/test';
import type jsQR from 'jsqr';
import { expect, test } from '../over';

const BACKGROUND = '/notifications';

interface Handed extends ShareData {
  /** What a camera reads from the picture. */
  code?: string;
  name?: string;
}

/** Stands in for the share sheet of a phone's browser, which opens only right after a tap. */
async function watchShares(page: Page): Promise<void> {
  await page.addInitScript({ path: 'node_modules/jsqr/dist/jsQR.js' });
  await page.addInitScript(() => {
    const world = window as unknown as { handed: Handed[]; jsQR: typeof jsQR };
    world.handed = [];
    navigator.canShare = () => true;
    navigator.share = async ({ files, ...words } = {}) => {
      if (!navigator.userActivation.isActive) throw new DOMException('Not right after a tap', 'NotAllowedError');
      if (!files) return void world.handed.push(words);
      const picture = await createImageBitmap(files[0]);
      const { width, height } = picture;
      const canvas = Object.assign(document.createElement('canvas'), { width, height, className: 'handed' });
      const pen = canvas.getContext('2d')!;
      pen.drawImage(picture, 0, 0);
      const code = world.jsQR(pen.getImageData(0, 0, width, height).data, width, height)?.data;
      canvas.style.cssText = 'position: fixed; inset: 0; width: 100%; z-index: 99999';
      document.body.append(canvas);
      world.handed.push({ ...words, code, name: files[0].name });
    };
  });
}
const handed = (page: Page) => page.evaluate(() => (window as unknown as { handed: Handed[] }).handed);

const HINDI = 'कावेरी एग्रो एक्सपोर्ट्स एवं संस';
const LONG = 'Sri Venkateswara Deccan Harvest Agricultural Commodities / Export & Import Trading Company Private Limited';

interface Stored {
  _id: string;
  organization_id: { organization_name: string };
  media: { type: string; mediaURL: string }[];
}
/** Opens the sheet for the signed-in business, which may have another name or a logo. */
async function openCard(page: Page, open: () => Promise<unknown>, { name, logo }: { name?: string; logo?: string }) {
  const profile = await page.evaluate(
    ([name, logo]) => {
      const stored = JSON.parse(localStorage['sn-org-profile']) as Stored;
      if (name) stored.organization_id.organization_name = name;
      if (logo) stored.media = [{ type: 'display_picture', mediaURL: logo }];
      localStorage['sn-org-profile'] = JSON.stringify(stored);
      return stored;
    },
    [name, logo],
  );
  return { profile, closed: open() };
}

for (const { who, account, name, logo, tier = 'Silver' } of [
  { who: 'a Silver business', account: 'venkat' },
  { who: 'a Gold business', account: 'saad', tier: 'Gold', logo: '/dam/media/market.svg' },
  { who: 'a business with a Hindi name', account: 'venkat', name: HINDI },
  { who: 'a business with a very long name', account: 'venkat', name: LONG },
])
  test(`the e-card of ${who} goes along as a picture that a camera can read`, async ({ page, signIn, over, look }) => {
    await watchShares(page);
    await signIn(account, BACKGROUND);
    const { profile, closed } = await openCard(page, () => over.modal('ShareBottomSheetPage', {}), { name, logo });
    await expect(page.locator('#capture')).toContainText(tier);
    await expect(page.getByRole('button', { name: 'Share' })).toBeEnabled();
    await look(`e-card-sheet-${name?.slice(0, 3) ?? account}`);
    await page.getByRole('button', { name: 'Share' }).click();
    expect(await closed).toBeUndefined();
    await expect.poll(() => handed(page)).toHaveLength(1);
    await look(`e-card-picture-${name?.slice(0, 3) ?? account}`);
    const [{ text, url, code, name: file }] = await handed(page);
    expect(text).toBe('I am a verified credible business on ZoltraGlobal! Checkout my ZoltraGlobal website below -');
    expect(file).toBe('business-card.png');
    expect(code).toBe(url);
    // The name is one part of the path whatever stands in it.
    const slug = profile.organization_id.organization_name.replace(/\s/g, '-').toLowerCase();
    expect(new URL(url!).pathname.split('/').map(decodeURIComponent)).toEqual(['', 'business', profile._id, slug]);
  });

test('a Basic business shares its link, and is told what the next tier adds', async ({ page, signIn, over, look }) => {
  await watchShares(page);
  await signIn('meena', BACKGROUND);
  const closed = over.modal('ShareBottomSheetPage', {});
  await expect(page.getByText('From Silver on, this card goes along as a picture.')).toBeVisible();
  await look('e-card-sheet-basic');
  await page.getByRole('button', { name: 'Share' }).click();
  await closed;
  const [shared] = await handed(page);
  expect(shared).toEqual({ text: 'Hello, Checkout my Zoltra Global website below', url: expect.stringContaining('/kaveri-agro-exports') });
});

test('a logo that never comes holds nobody up, and no second tap shares again', async ({ page, signIn, over }) => {
  await watchShares(page);
  await page.route('**/logo.png', () => undefined);
  await signIn('venkat', BACKGROUND);
  await openCard(page, () => over.modal('ShareBottomSheetPage', {}), { logo: '/logo.png' });
  const share = page.getByRole('button', { name: 'Share' });
  await expect(share).toBeDisabled();
  await share.dblclick();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  expect(await handed(page)).toEqual([expect.objectContaining({ code: expect.stringContaining('/deccan-harvest-exports') })]);
});
