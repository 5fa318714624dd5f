import { workflowRoute } from '../../platform/endpoint';
import { expect, test } from '../overlays';

const BACKGROUND = '/notifications';
const CALL = workflowRoute('vemo-td-create-bot-message');
const languages_spoken = ['English', 'हिन्दी', 'Melayu'];
const manager = (first_name: string, last_name: string) => ({
  kamDetails: [
    {
      roomId: '!manager:local',
      systemUserId: '9',
      kam: { userId: { first_name: [{ description: first_name }], last_name: [{ description: last_name }] } },
    },
  ],
  allLanguages: languages_spoken.join(', '),
});

test('a call back can be requested once, and again only if that failed', async ({ page, signIn, platform, overlays, look }) => {
  await signIn('meena', BACKGROUND);
  void overlays.modal('ChatConnectionBottomSheetPage', { ...manager('Farah', 'Idris'), kamCount: 2 }).catch(() => undefined);
  const call = page.getByRole('button', { name: 'Call me back' });
  await expect(call).toBeVisible();
  await look('manager');
  const releaseCallRequest = platform.dev.hold(CALL, { fail: 'The line is busy' });
  await call.click();
  await expect(call).toBeDisabled();
  await look('manager-calling');
  releaseCallRequest();
  await expect(page.getByText('The line is busy')).toBeVisible();
  await call.click();
  await expect(page.getByText('We will call back you as soon as possible')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Call requested' })).toBeDisabled();
  await look('manager-called');
});

test('a borrower is led to the documents that their lender needs', async ({ page, signIn, overlays, look }) => {
  await signIn('docs', BACKGROUND);
  const closed = overlays.modal('DocumentExpiredModalPage', {});
  await expect(page.getByText('Your lender needs something')).toBeVisible();
  await look('papers-wanted');
  await page.getByRole('button', { name: 'See what is missing' }).click();
  await closed;
  await expect(page).toHaveURL('/zg-loan/documents');
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test('a borrower is told what they need for the video call', async ({ page, signIn, overlays, look }) => {
  await signIn('docs', BACKGROUND);
  const closed = overlays.modal('VideoKycBottomSheetPage', {});
  await expect(page.getByText('A short video call')).toBeVisible();
  await look('video-kyc');
  await page.getByRole('button', { name: 'Understood' }).click();
  expect(await closed).toBeUndefined();
});
