import type { Page } from '@playwright/test';
import { addressOf, files } from '../../platform/files';
import { pdf } from '../../platform/pdf';
import type { Platform } from '../../platform/server';
import { expect, test } from '../over';

const BACKGROUND = '/notifications';

/** Stores a file, and answers its address. */
function store({ origin }: Platform, file_name: string, mime: string, content: Buffer | string): string {
  const bytes = Buffer.from(content);
  return addressOf({ origin }, files.add({ file_name, mime, size: bytes.length, bytes })._id);
}
const LIST = pdf(['40 bags of turmeric'], ['Second page']);
const DRAWING = '<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"><rect width="40" height="30" fill="teal"/></svg>';

const text = (words: string) => (page: Page) => expect(page.getByText(words)).toBeVisible();
const drawn = (page: Page) => expect(page.locator('app-preview-file img:not(.sk)')).toBeVisible();
const close = (page: Page) => page.getByRole('button', { name: 'Close' }).click();

const FILES: [what: string, name: string, mime: string, content: Buffer | string, query: string, seen: (page: Page) => Promise<void>][] = [
  ['picture', 'receipt.svg', 'image/svg+xml', DRAWING, '', drawn],
  ['document at a signed address', 'Packing list.v2.PDF', 'application/pdf', LIST, '?key=a.b', text('40 bags of turmeric')],
  ['document whose name says nothing', 'c41f', 'application/pdf', LIST, '', text('40 bags of turmeric')],
  ['file of another kind', 'prices.xlsx', 'application/octet-stream', 'PK', '', text('This file cannot be shown here')],
  ['broken document', 'empty.pdf', 'application/pdf', '%PDF-', '', text('This file cannot be shown here')],
];
for (const [what, name, mime, content, query, seen] of FILES)
  test(`a ${what} is shown for what it is`, async ({ page, signIn, platform, over, look }) => {
    await signIn('meena', BACKGROUND);
    const mediaURL = store(platform, name, mime, content) + query;
    const closed = over.modal('PreviewFilePage', { file: { name: mediaURL, mediaURL } });
    await expect(page.getByRole('heading', { name })).toBeVisible();
    await seen(page);
    await look(`file-${what.replaceAll(' ', '-')}`);
    await close(page);
    expect(await closed).toBeUndefined();
  });

test('a file that cannot be shown is saved under its own name, or says that it was not', async ({ page, signIn, platform, over }) => {
  await signIn('meena', BACKGROUND);
  const mediaURL = store(platform, 'prices.xlsx', 'application/octet-stream', 'PK');
  void over.modal('PreviewFilePage', { file: { name: 'Prices 2027.xlsx', mediaURL } }).catch(() => undefined);
  const save = page.getByRole('button', { name: 'Save the file' });
  await expect(save).toBeVisible();
  platform.dev.next('GET DAM/files/:id/:name');
  await save.click();
  await expect(page.getByText('The file was not saved')).toBeVisible();
  const download = page.waitForEvent('download');
  await save.click();
  expect((await download).suggestedFilename()).toBe('Prices 2027.xlsx');
});

test('the pages of a long document are drawn where it is read', async ({ page, signIn, platform, over, look }) => {
  const pages = Array.from({ length: 80 }, (_, i) => [`Sheet ${i + 1}`, 'Turmeric finger, double polished']);
  await signIn('meena', BACKGROUND);
  const mediaURL = store(platform, 'log.pdf', 'application/pdf', pdf(...pages));
  platform.dev.next('GET DAM/files/:id/:name');
  void over.modal('PreviewFilePage', { file: { name: mediaURL, mediaURL } }).catch(() => undefined);
  await expect(page.getByText('This did not load')).toBeVisible();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('Page 1 of 80')).toBeVisible();
  await page.locator('app-pdf-page').last().scrollIntoViewIfNeeded();
  await expect(page.getByText('Sheet 80', { exact: true })).toBeVisible();
  await expect(page.getByText('Page 80 of 80')).toBeVisible();
  await look('file-long-document');
  await expect.poll(() => page.locator('app-pdf canvas').count()).toBeLessThan(5);
});

test('a document is leafed through, turned and asked for before it is saved', async ({ page, signIn, over, look }) => {
  await signIn('meena', BACKGROUND);
  const closed = over.dialog('PreviewPdfComponent', { file: new Uint8Array(LIST), fileName: 'Packing list.pdf' });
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

const FILMS: [type: string, beneath: string][] = [
  ['business_credibility_journey_video', BACKGROUND],
  ['freight_forwarding_detail_video', '/ff-landing'],
];
for (const [video_type, beneath] of FILMS)
  test(`the end of ${video_type} leaves ${beneath} beneath the player`, async ({ page, signIn, over, look }) => {
    await signIn('meena', BACKGROUND);
    const isFilm = ({ searchParams }: URL) => searchParams.get('type') === video_type;
    await page.route(isFilm, route => route.fulfill({ status: 500 }), { times: 1 });
    const closed = over.modal('VideoPlayerPage', { video_type });
    await page.getByRole('button', { name: 'Try again' }).click();
    const film = page.locator('video');
    await expect(film).toBeVisible();
    await look(`video-${video_type}`);
    await expect.poll(() => film.evaluate((video: HTMLVideoElement) => video.ended)).toBe(true);
    await expect(page).toHaveURL(beneath);
    await close(page);
    expect(await closed).toBeUndefined();
  });

test('a film whose entry names none is asked for again', async ({ page, signIn, over }) => {
  await signIn('meena', BACKGROUND);
  await expect(page.getByText('16 unread')).toBeVisible();
  await page.route('**/zoltraservices?*', route => route.fulfill({ json: { value: {} } }), { times: 1 });
  const closed = over.modal('VideoPlayerPage', { video_type: 'business_credibility_journey_video' });
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('video')).toBeVisible();
  await close(page);
  await closed;
});

test('a film in a sheet closes at its end, and one that is missing by its button', async ({ page, signIn, platform, over, look }) => {
  await signIn('meena', BACKGROUND);
  const played = over.modal('BottomSheetVideoPlayerPage', { video_Url: `${platform.origin}/dam/media/lane.webm` }, 'sheet');
  await expect(page.locator('video')).toBeVisible();
  await look('video-sheet');
  expect(await played).toBeUndefined();
  const missing = over.modal('BottomSheetVideoPlayerPage', { video_Url: 'javascript:alert(1)' }, 'sheet');
  await expect(page.getByText('The video did not load')).toBeVisible();
  await close(page);
  expect(await missing).toBeUndefined();
});

test('new terms stay until they are accepted', async ({ page, context, signIn, platform, over, look }) => {
  await signIn('terms', BACKGROUND);
  const termsConditionValue = { isApproved: false, current_available_version: '7' };
  const closed = over.dialog('AcceptTermsDialogComponent', { termsConditionValue }, { disableClose: true });
  const accept = page.getByRole('button', { name: 'Accept' });
  await expect(accept).toBeDisabled();
  await look('terms');
  const opened = context.waitForEvent('page');
  await page.getByRole('link', { name: 'terms and conditions' }).click();
  await expect((await opened).getByText('Who we are.')).toBeVisible();
  await (await opened).close();
  await page.keyboard.press('Escape');

  platform.dev.next('POST ACC/consents', { fail: 'Please try later' });
  await page.getByRole('checkbox').check();
  await accept.click();
  await expect(page.getByText('Please try later')).toBeVisible();
  await accept.click();
  expect(await closed).toBeUndefined();
  expect(platform.dev.account('terms').user.terms_version).toBe('7');
});
