import type { Page } from '@playwright/test';
import { fileUrl, files } from '../../platform/files';
import { pdf } from '../../platform/pdf';
import type { Platform } from '../../platform/server';
import { expect, test } from '../overlays';

const BACKGROUND = '/notifications';

/** Stores a file and returns its URL. */
function store({ origin }: Platform, file_name: string, mime: string, content: Buffer | string): string {
  const bytes = Buffer.from(content);
  return fileUrl({ origin }, files.add({ file_name, mime, bytes })._id);
}
const LIST = pdf(['40 bags of turmeric'], ['Second page']);
const DRAWING = '<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"><rect width="40" height="30" fill="teal"/></svg>';

const expectText = (words: string) => (page: Page) => expect(page.getByText(words)).toBeVisible();
const expectImage = (page: Page) => expect(page.locator('app-preview-file img:not(.sk)')).toBeVisible();
const close = (page: Page) => page.getByRole('button', { name: 'Close' }).click();

const FILES: [what: string, name: string, mime: string, content: Buffer | string, query: string, seen: (page: Page) => Promise<void>][] = [
  ['picture', 'receipt.svg', 'image/svg+xml', DRAWING, '', expectImage],
  ['document at a signed address', 'Packing list.v2.PDF', 'application/pdf', LIST, '?key=a.b', expectText('40 bags of turmeric')],
  ['document without a file extension', 'c41f', 'application/pdf', LIST, '', expectText('40 bags of turmeric')],
  ['file of another kind', 'prices.xlsx', 'application/octet-stream', 'PK', '', expectText('This file cannot be shown here')],
  ['broken document', 'empty.pdf', 'application/pdf', '%PDF-', '', expectText('This file cannot be shown here')],
];
for (const [what, name, mime, content, query, seen] of FILES)
  test(`a ${what} opens in the file viewer, or says that it cannot be shown`, async ({ page, signIn, platform, overlays, look }) => {
    await signIn('meena', BACKGROUND);
    const mediaURL = store(platform, name, mime, content) + query;
    const closed = overlays.modal('PreviewFilePage', { file: { name: mediaURL, mediaURL } });
    await expect(page.getByRole('heading', { name })).toBeVisible();
    await seen(page);
    await look(`file-${what.replaceAll(' ', '-')}`);
    await close(page);
    expect(await closed).toBeUndefined();
  });

test('a file without a preview can be saved under its own name, and a failed download says so', async ({
  page,
  signIn,
  platform,
  overlays,
}) => {
  await signIn('meena', BACKGROUND);
  const mediaURL = store(platform, 'prices.xlsx', 'application/octet-stream', 'PK');
  void overlays.modal('PreviewFilePage', { file: { name: 'Prices 2027.xlsx', mediaURL } }).catch(() => undefined);
  const save = page.getByRole('button', { name: 'Save the file' });
  await expect(save).toBeVisible();
  platform.dev.failNext('GET DAM/files/:id/:name');
  await save.click();
  await expect(page.getByText('The file was not saved')).toBeVisible();
  const download = page.waitForEvent('download');
  await save.click();
  expect((await download).suggestedFilename()).toBe('Prices 2027.xlsx');
});

test('only the pages of a long document that the user reads are rendered', async ({ page, signIn, platform, overlays, look }) => {
  const pages = Array.from({ length: 80 }, (_, i) => [`Sheet ${i + 1}`, 'Turmeric finger, double polished']);
  await signIn('meena', BACKGROUND);
  const mediaURL = store(platform, 'log.pdf', 'application/pdf', pdf(...pages));
  platform.dev.failNext('GET DAM/files/:id/:name');
  void overlays.modal('PreviewFilePage', { file: { name: mediaURL, mediaURL } }).catch(() => undefined);
  await expect(page.getByText('This did not load')).toBeVisible();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('Page 1 of 80')).toBeVisible();
  await page.locator('app-pdf-page').last().scrollIntoViewIfNeeded();
  await expect(page.getByText('Sheet 80', { exact: true })).toBeVisible();
  await expect(page.getByText('Page 80 of 80')).toBeVisible();
  await look('file-long-document');
  await expect.poll(() => page.locator('app-pdf canvas').count()).toBeLessThan(5);
});

test('a PDF can be paged, zoomed and rotated before it is downloaded', async ({ page, signIn, overlays, look }) => {
  await signIn('meena', BACKGROUND);
  const closed = overlays.dialog('PreviewPdfComponent', { file: new Uint8Array(LIST), fileName: 'Packing list.pdf' });
  const button = (name: string) => page.getByRole('button', { name });
  await expect(page.getByText('Page 1 of 2')).toBeVisible();
  await look('preview-pdf');
  await expect(button('Previous page')).toBeDisabled();
  await button('Next page').click();
  await expect(page.getByText('Page 2 of 2')).toBeVisible();
  await expect(button('Next page')).toBeDisabled();
  const shape = () => page.locator('app-pdf-page').first().boundingBox();
  const before = (await shape())!;
  await button('Fit to width').click();
  await expect.poll(async () => (await shape())!.width).toBeCloseTo(before.width * 1.5, 0);
  await button('Rotate').click();
  await expect.poll(async () => (await shape())!.height).toBeLessThan(before.width * 1.5);
  await button('Full screen').click();
  await look('preview-pdf-full-screen');
  await button('Download').click();
  expect(await closed).toBe(true);
});

const VIDEOS: [type: string, beneath: string][] = [
  ['business_credibility_journey_video', BACKGROUND],
  ['freight_forwarding_detail_video', '/ff-landing'],
];
for (const [video_type, beneath] of VIDEOS)
  test(`after the video "${video_type}" the page behind the player is ${beneath}`, async ({ page, signIn, overlays, look }) => {
    await signIn('meena', BACKGROUND);
    const isFilm = ({ searchParams }: URL) => searchParams.get('type') === video_type;
    await page.route(isFilm, route => route.fulfill({ status: 500 }), { times: 1 });
    const closed = overlays.modal('VideoPlayerPage', { video_type });
    await page.getByRole('button', { name: 'Try again' }).click();
    const film = page.locator('video');
    await expect(film).toBeVisible();
    await look(`video-${video_type}`);
    await expect.poll(() => film.evaluate((video: HTMLVideoElement) => video.ended)).toBe(true);
    await expect(page).toHaveURL(beneath);
    await close(page);
    expect(await closed).toBeUndefined();
  });

test('a video whose entry has no address can be loaded again', async ({ page, signIn, overlays }) => {
  const video_type = 'business_credibility_journey_video';
  await signIn('meena', BACKGROUND);
  await page.route(`**/zoltraservices?type=${video_type}*`, route => route.fulfill({ json: { value: {} } }), { times: 1 });
  const closed = overlays.modal('VideoPlayerPage', { video_type });
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('video')).toBeVisible();
  await close(page);
  await closed;
});

test('a video in a sheet closes at its end, and a missing one with the button', async ({ page, signIn, platform, overlays, look }) => {
  await signIn('meena', BACKGROUND);
  const played = overlays.modal('BottomSheetVideoPlayerPage', { video_Url: `${platform.origin}/dam/media/lane.webm` }, 'sheet');
  await expect(page.locator('video')).toBeVisible();
  await look('video-sheet');
  expect(await played).toBeUndefined();
  const missing = overlays.modal('BottomSheetVideoPlayerPage', { video_Url: 'javascript:alert(1)' }, 'sheet');
  await expect(page.getByText('The video did not load')).toBeVisible();
  await close(page);
  expect(await missing).toBeUndefined();
});

test('new terms stay open until they are accepted', async ({ page, context, signIn, platform, overlays, look }) => {
  await signIn('terms', BACKGROUND);
  const termsConditionValue = { isApproved: false, current_available_version: '7' };
  const closed = overlays.dialog('AcceptTermsDialogComponent', { termsConditionValue }, { disableClose: true });
  const accept = page.getByRole('button', { name: 'Accept' });
  await expect(accept).toBeDisabled();
  await look('terms');
  const opened = context.waitForEvent('page');
  await page.getByRole('link', { name: 'terms and conditions' }).click();
  await expect((await opened).getByText('Who we are.')).toBeVisible();
  await (await opened).close();
  await page.keyboard.press('Escape');

  platform.dev.failNext('POST ACC/consents', 'Please try later');
  await page.getByRole('checkbox').check();
  await accept.click();
  await expect(page.getByText('Please try later')).toBeVisible();
  await accept.click();
  expect(await closed).toBeUndefined();
  expect(platform.dev.account('terms').user.terms_version).toBe('7');
});
