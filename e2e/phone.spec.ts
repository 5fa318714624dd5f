import { routingURL } from '@app/services/routing-navigation.modal';
import { button, expect, test } from './fixture';
import { PICTURE } from './picture';

test.describe('on a phone', { tag: '@phone' }, () => {
  test.skip(({ phone }) => !phone, 'A browser has none of it.');

  test('what it writes above the page can be read on every colour', async ({ page, signIn }) => {
    // A light bar has dark letters.
    for (const [path, bar] of [
      [routingURL.HomePage, 'LIGHT'],
      [`${routingURL.UpgradeBenefitsPage}/silver`, 'DARK'],
      ['tabs/requirements', 'LIGHT'],
    ]) {
      await signIn('basic', `/${path}`);
      await expect.poll(() => page.evaluate(() => (window as { bar?: string }).bar), path).toBe(bar);
    }
  });

  test('a business takes a picture of itself, and may crop it', async ({ page, platform, signIn }) => {
    const { profile, organization } = platform.dev.account('meena');
    const before = organization?.organization_media;
    await signIn('meena', `/${routingURL.EditProfilePage}/${profile?._id}/${organization?._id}`);
    const answer = platform.dev.hold('POST DAM/files');
    const chooser = page.waitForEvent('filechooser');
    await button(page, 'Change the photo of the business').click();
    await (await chooser).setFiles(PICTURE);
    const isUnderWay = page.getByText('Upload in progress');
    await expect(isUnderWay).toBeVisible();
    answer();
    await expect(isUnderWay).toHaveCount(0);
    await button(page, 'Save').click();
    await expect(page).toHaveURL(/\/kaveri-agro-exports$/);
    expect(platform.dev.account('meena').organization?.organization_media).not.toEqual(before);
  });
});
