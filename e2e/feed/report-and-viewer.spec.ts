import { reports } from '../../platform/feed/reports';
import { goodsPicture, SAMPLE_PDF, SAMPLE_VIDEO, viewMedia } from '../../platform/files';
import { requirements } from '../../platform/market/requirements';
import { expect, test } from '../overlays';

const BACKGROUND = '/notifications';

test('photos, videos and documents can be swiped through in full screen', async ({ page, signIn, platform, overlays, look }) => {
  await signIn('meena', BACKGROUND);
  const stored = [goodsPicture('rice'), goodsPicture('onion'), SAMPLE_VIDEO, SAMPLE_PDF].map(file => ({ file, type: 'gallery' }));
  const closed = overlays.modal('PostDetailViewPage', { media: viewMedia(platform, stored), at: 1 });
  await expect(page.getByRole('heading', { name: 'Photo 2 of 4' })).toBeVisible();
  await expect(page.getByRole('img', { name: 'Photo 2 of 4' })).toBeVisible();
  await look('viewer');
  const go = (view: number) => page.locator('app-media ul').evaluate((list, to) => list.scrollTo(to * list.clientWidth, 0), view);
  await go(2);
  await expect(page.getByRole('heading', { name: 'Photo 3 of 4' })).toBeVisible();
  await go(3);
  await page.getByRole('button', { name: 'Open the file' }).click();
  await expect(page.getByText('Certificate of origin')).toBeVisible();
  await page.locator('app-preview-file').getByRole('button', { name: 'Close' }).click();
  await expect(page.locator('app-preview-file')).toHaveCount(0);
  await look('viewer-document');
  await page.getByRole('button', { name: 'Close' }).click();
  expect(await closed).toBeUndefined();
});

test('a requirement can be reported and blocked with a reason, also after a failed try', async ({
  page,
  signIn,
  platform,
  overlays,
  look,
}) => {
  const [requirement] = requirements.filter(r => r.status === 'Open' && r.type === 'Buy');
  const subject = {
    type: 'Requirements',
    source_id: requirement._id,
    source_type: 'sn-requirement',
    owner_organization_id: requirement.organization,
  };
  await signIn('meena', BACKGROUND);

  platform.dev.failNext('GET NET/user-reports/reasons');
  void overlays.modal('ReportListPage', { ...subject, blockOrReport: 'Report' }).catch(() => undefined);
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('heading', { name: 'Why are you reporting this?' })).toBeVisible();
  await look('report');
  platform.dev.failNext('POST NET/user-reports');
  await page.getByRole('button', { name: 'The price is misleading' }).click();
  await expect(page.locator('ion-toast')).toBeVisible();
  await page.getByRole('button', { name: 'The price is misleading' }).click();
  await expect(page.getByText('Thank you, we have your report')).toBeVisible();
  await look('report-sent');
  await page.getByRole('button', { name: 'Done' }).click();

  void overlays.modal('ReportListPage', { ...subject, blockOrReport: 'Block' }).catch(() => undefined);
  await page.getByRole('button', { name: 'It is not relevant to my trade' }).click();
  await expect(page.getByRole('heading', { name: 'Blocked' })).toBeVisible();
  expect(reports.all().map(r => [r.action_type, r.report_title])).toEqual([
    ['Report', 'The price is misleading'],
    ['Block', 'It is not relevant to my trade'],
  ]);
});
