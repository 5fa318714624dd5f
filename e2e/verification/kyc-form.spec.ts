import type { Page } from '@playwright/test';
import { routingURL } from '@app/services/routing-navigation.modal';
import { SIX_DIGITS, WRONG_CODE } from '../../platform/codes';
import { legalTypes } from '../../platform/lists/legal-types';
import { button, loseResponse } from '../fixture';
import { expect, test } from '../overlays';
import { picture } from '../picture';
import { addExportCode, giveConsent, submitIdentityDocuments } from './documents';

const NUMBER = '412345678901';

/** A photo of more than a megabyte. */
function largePicture(): Buffer {
  const [width, height] = [1100, 400];
  const bitmap = Buffer.alloc(54 + width * height * 3, 0x9c);
  bitmap.fill(0, 0, 54);
  bitmap.write('BM');
  [bitmap.length, 0, 54, 40, width, height].forEach((value, i) => bitmap.writeUInt32LE(value, 2 + i * 4));
  bitmap.writeUInt16LE(1, 26);
  bitmap.writeUInt16LE(24, 28);
  return bitmap;
}

/** Chooses a document for a proof: taps the row of the proof, then the document's name. */
async function chooseDocument(page: Page, proof: string, paper: string): Promise<void> {
  await button(page, `Add: ${proof}`).click();
  await page.locator('ion-action-sheet').getByRole('button', { name: paper }).click();
}

test('a business verifies its identity for the wallet with a code, pictures and credit questions, and replaces a rejected document', async ({
  page,
  signIn,
  platform,
  overlays,
  look,
}) => {
  test.slow();
  // All that is logged, sent in addresses and events, or stored. No identity data may be in it.
  const traces: (string | null)[] = [];
  page.on('console', message => traces.push(message.text()));
  page.on('request', request => traces.push(request.url(), request.url().includes('/events') ? request.postData() : ''));
  // The wallet sends users who aren't verified to this page.
  await signIn('start', `/${routingURL.PgOverviewStepsPage}?fromPage=zoltraPayments`);
  await page.getByRole('radio', { name: 'Proprietorship' }).click();
  await button(page, 'Continue').click();
  await expect(page.getByText('0 of 3')).toBeVisible();
  await look('kyc-empty');

  // The owner's Aadhaar number, first with a wrong code.
  await chooseDocument(page, 'Proof of identity', 'Aadhaar card');
  const number = page.getByRole('textbox', { name: 'Aadhaar number' });
  await number.fill(`x${NUMBER.slice(0, 11)}`);
  // The error moves the box below it.
  await number.blur();
  await expect(page.getByText('The number has 12 digits')).toBeVisible();
  await giveConsent(page, 'phone-number');
  await button(page, 'Send code').click();
  await expect(page.getByText('The number has 12 digits')).toBeVisible();
  await number.fill('4123 4567 8901');
  await look('kyc-aadhaar');
  await button(page, 'Send code').click();
  await expect(page.getByLabel('Code', { exact: true })).toBeFocused();
  await page.getByLabel('Code', { exact: true }).fill('111111');
  await expect(page.getByRole('alert').filter({ hasText: WRONG_CODE })).toBeVisible();
  await look('kyc-code');
  // The platform accepts the right code, but the responses are lost. A code is valid only once.
  await loseResponse(page, '**/submit-aadhar-detail-by-otp', 2);
  await page.getByLabel('Code', { exact: true }).fill(SIX_DIGITS);
  await expect(page.getByRole('alert').filter({ hasText: 'The connection dropped' })).toBeVisible();
  await button(page, 'Confirm').click();
  await expect(page.getByText('1 of 3')).toBeVisible();

  // A PAN card as a picture.
  await chooseDocument(page, 'Personal tax number', 'PAN card');
  await giveConsent(page);
  await button(page, 'Upload').click();
  await expect(page.getByText('Please Add all images')).toBeVisible();
  await page.locator('input[type=file]').setInputFiles(picture('blurred.png'));
  await look('kyc-card');
  platform.dev.failNext('POST NET/kyc-request/pan-documents', 'The tax office does not answer');
  await button(page, 'Upload').click();
  await expect(page.getByRole('alert').getByText('The tax office does not answer')).toBeVisible();
  await button(page, 'Upload').click();
  await expect(page.getByText('2 of 3')).toBeVisible();

  // A certificate with its number.
  await chooseDocument(page, 'Import and export code', 'IEC Certificate');
  await page.getByLabel('Number on the document').fill('05880011');
  await button(page, 'Add this document').click();
  await expect(page.getByText('Enter 10 digit IEC Certificate number')).toBeVisible();
  await page.getByLabel('Number on the document').fill('05-8800-1122');
  await page.locator('input[type=file]').setInputFiles(picture('iec.png'));
  await expect(page.locator('app-pictures img')).toBeVisible();
  await look('kyc-certificate');
  await button(page, 'Add this document').click();
  await expect(page.getByText('3 of 3')).toBeVisible();
  await look('kyc-full', 'whole');

  await page.getByRole('checkbox').check();
  await button(page, 'Submit documents').click();
  for (const answer of ['Canara Coastal Bank', 'Erode']) {
    await page.getByRole('radio', { name: answer }).click();
    await button(page, 'Send answer').click();
  }
  await expect(page).toHaveURL(new RegExp(routingURL.VirtualAccountDetailPage));
  expect(platform.dev.account('start').user.user_kyc_status).toBe('Pending');
  await expect.poll(() => page.evaluate(() => JSON.parse(localStorage.getItem('user_cred')!).user_kyc_status)).toBe('Pending');
  // The user wanted a wallet, so the app doesn't lead on to the credit line.
  await expect(button(page, 'Open a wallet')).toBeInViewport();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  traces.push(await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }])));
  for (const secret of [NUMBER, '0588001122', 'blurred.png', 'verification_document']) expect(traces.join()).not.toContain(secret);

  // While the documents are being checked, there is nothing to do.
  const type = legalTypes.named('legal_type_key', 'proprietorship');
  const form = { task_key: type.legal_type_key, businessTypeId: type._id };
  await page.reload();
  void overlays.modal('PaymentGuaranteeFormPage', form).catch(() => undefined);
  await expect(page.getByText('We check them within two working days')).toBeVisible();
  await look('kyc-being-checked');
  await expect(button(page, 'Submit documents')).toHaveCount(0);

  // By now one document was rejected.
  platform.dev.clock({ by: 20 });
  await page.goto('/notifications');
  await page.getByRole('button', { name: 'A document was rejected' }).click();
  await expect(page.locator('app-edit-profile').getByRole('tab', { name: 'Documents' })).toBeVisible();
  const again = overlays.modal('PaymentGuaranteeFormPage', form);
  await expect(page.locator('ion-modal').getByText('The picture is blurred.')).toBeVisible();
  await look('kyc-refused');
  await page.getByRole('checkbox').check();
  await button(page, 'Submit documents').click();
  await expect(page.getByText('Kindly reupload the rejected documents')).toBeVisible();
  await expect(button(page, /Proof of identity/)).toHaveCount(0);
  await button(page, 'Replace: Personal tax number').click();
  await giveConsent(page);
  await page.locator('input[type=file]').setInputFiles(picture('pan.png'));
  await button(page, 'Upload').click();
  await expect(page.locator('ion-modal').getByText('The picture is blurred.')).toHaveCount(0);
  // The form closes even though reloading the user's data fails.
  platform.dev.failNext('GET NET/sn-org-profile/org/get-user-data');
  await button(page, 'Submit documents').click();
  expect(await again).toBeUndefined();
});

test('documents submitted from the home lead to the directors, then to the status of the application', async ({
  page,
  signIn,
  platform,
  overlays,
}) => {
  await signIn('kyc-rejected', '/notifications');
  await page.evaluate(() => {
    localStorage.setItem('india_kyc_banner_nav', 'true');
    // The user also works for another business, and this business hasn't applied for KYC yet.
    localStorage.setItem('userRealmIdentifier', '1');
    const { kycRequestedBy, ...profile } = JSON.parse(localStorage.getItem('sn-org-profile')!);
    localStorage.setItem('sn-org-profile', JSON.stringify(profile));
  });
  const realm = () => page.evaluate(() => localStorage.getItem('realmIdentifier'));
  const own = await realm();
  const closed = overlays.modal('PaymentGuaranteeFormPage', { task_key: 'proprietorship', fromPage: 'home_kyc_banner' });
  await button(page, 'Replace: Personal tax number').click();
  await giveConsent(page);
  // A chosen file is uploaded unchanged, but a photo is scaled down.
  const photo = { name: 'pan.bmp', mimeType: 'image/bmp', buffer: largePicture() };
  await page.locator('input[type=file]').setInputFiles(photo);
  await button(page, 'Upload').click();
  await expect(page.getByText('File size is too large')).toBeVisible();
  await button(page, 'Remove pan.bmp').click();
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Add a photo').click();
  await (await chooser).setFiles(photo);
  await expect(page.locator('app-pictures img')).toBeVisible();
  await button(page, 'Upload').click();
  await page.locator('app-payment-guarantee-form').getByRole('checkbox').check();
  const releaseUserData = platform.dev.hold('GET NET/sn-org-profile/org/get-user-data');
  await button(page, 'Submit documents').click();
  for (const answer of ['Canara Coastal Bank', 'Erode']) {
    await page.getByRole('radio', { name: answer }).click();
    await button(page, 'Send answer').click();
  }
  expect(await closed).toBeUndefined();
  await expect(page).toHaveURL(new RegExp(routingURL.DirectorsKycVerificationPage));
  expect(await page.evaluate(() => localStorage.getItem('india_kyc_banner_nav'))).toBeNull();
  expect(await realm()).toBe(own);
  releaseUserData();
  await expect(page).toHaveURL(new RegExp(routingURL.PgProcessingYourApplicationPage));
});

test('a user who closes the form while it is being sent is still told that the documents have arrived', async ({
  page,
  signIn,
  platform,
  overlays,
}) => {
  await signIn('kyc-rejected', '/notifications');
  const closed = overlays.modal('PaymentGuaranteeFormPage', { task_key: 'proprietorship' });
  await button(page, 'Replace: Personal tax number').click();
  await giveConsent(page);
  await page.locator('input[type=file]').setInputFiles(picture('pan.png'));
  // The app only asks whether to leave while a request is pending.
  const releaseUpload = platform.dev.hold('POST NET/kyc-request/pan-documents');
  await button(page, 'Upload').click();
  await page.locator('app-kyc-verification-aadhar-docu-upload').getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('dialog').getByRole('button', { name: 'No' })).toBeVisible();
  releaseUpload();
  await expect(page.locator('ion-modal')).toHaveCount(1);
  const form = page.locator('app-payment-guarantee-form');
  await form.getByRole('checkbox').check();
  const releaseSubmission = platform.dev.hold('PATCH NET/kyc-request/submit-kyc-doc');
  await button(page, 'Submit documents').click();
  await form.getByRole('button', { name: 'Close' }).click();
  expect(await closed).toBeUndefined();
  releaseSubmission();
  // The user has already left the form, so no dialog opens.
  await expect(page.getByText('Your documents have been sent')).toBeInViewport();
  await expect(page).toHaveURL('/notifications');
});

test('documents for the next tier can be saved as a draft, and are submitted once complete', async ({ page, signIn, platform, look }) => {
  await signIn('basic', `/${routingURL.ProfileVerificationPage}?task_key=silver`);
  const checklist = new RegExp(`${routingURL.UpgradeBenefitsPage}/silver`);
  await addExportCode(page);
  await expect(button(page, 'Submit')).toBeDisabled();
  // Leaving needs a confirmation, saving a draft doesn't.
  await button(page, 'Back').click();
  await page.getByRole('dialog').getByRole('button', { name: 'No' }).click();
  await button(page, 'Save as draft').click();
  await expect(page).toHaveURL(checklist);

  await page.goto(`/${routingURL.ProfileVerificationPage}?task_key=silver`);
  await expect(page.getByText('1 of 3')).toBeVisible();
  await look('tier-documents');
  await submitIdentityDocuments(page);
  await expect(page).toHaveURL(checklist);
  expect(platform.dev.account('basic').profile?.draft_detail).toBeNull();
});
