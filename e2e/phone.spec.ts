import { routingURL } from '@app/services/routing-navigation.modal';
import { button, expect, test } from './fixture';
import { PICTURE } from './picture';

test.describe('on a phone', { tag: '@phone' }, () => {
  test.skip(({ phone }) => !phone, 'Only for the app on a phone.');

  test('the status bar is readable on every page colour', async ({ page, signIn }) => {
    // `LIGHT` is a light bar with dark text.
    for (const [path, bar] of [
      [routingURL.HomePage, 'LIGHT'],
      [`${routingURL.UpgradeBenefitsPage}/silver`, 'DARK'],
      ['tabs/requirements', 'LIGHT'],
    ]) {
      await signIn('basic', `/${path}`);
      await expect.poll(() => page.evaluate(() => (window as { bar?: string }).bar), path).toBe(bar);
    }
  });

  test('a business can take a new photo for its page', async ({ page, platform, signIn }) => {
    const { profile, organization } = platform.dev.account('meena');
    const before = organization?.organization_media;
    await signIn('meena', `/${routingURL.EditProfilePage}/${profile?._id}/${organization?._id}`);
    const releaseUpload = platform.dev.hold('POST DAM/files');
    const chooser = page.waitForEvent('filechooser');
    await button(page, 'Change the photo of the business').click();
    await (await chooser).setFiles(PICTURE);
    const uploadNotice = page.getByText('Upload in progress');
    await expect(uploadNotice).toBeVisible();
    releaseUpload();
    await expect(uploadNotice).toHaveCount(0);
    await button(page, 'Save').click();
    await expect(page).toHaveURL(/\/kaveri-agro-exports$/);
    expect(platform.dev.account('meena').organization?.organization_media).not.toEqual(before);
  });
});
