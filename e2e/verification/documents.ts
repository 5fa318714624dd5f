import type { Page } from '@playwright/test';
import { button, expect } from '../fixture';
import { PICTURE } from '../picture';

async function chooseDocument(page: Page, proof: string): Promise<void> {
  await button(page, `Add: ${proof}`).click();
  await page.locator('ion-action-sheet').getByRole('button').first().click();
}

/** Gives the consent that an identity document needs. The box must not be ticked from the start. */
export async function giveConsent(page: Page, dialog: 'phone-number' | 'docu-upload' = 'docu-upload'): Promise<void> {
  const box = page.locator(`app-kyc-verification-aadhar-${dialog}`).getByRole('checkbox');
  await expect(box).not.toBeChecked();
  await expect(page.locator(`app-kyc-verification-aadhar-${dialog} app-act .btn`)).toBeDisabled();
  await box.check();
}

export async function addExportCode(page: Page): Promise<void> {
  await chooseDocument(page, 'Import and export code');
  await page.getByLabel('Number on the document').fill('0588001122');
  await page.locator('input[type=file]').setInputFiles(PICTURE);
  await expect(page.locator('app-pictures .over')).toHaveCount(0);
  await button(page, 'Add this document').click();
  await expect(page.getByText('1 of 3')).toBeVisible();
}

/** Adds and submits the user's identity documents, which are the only ones missing, and answers the credit bureau's questions. */
export async function submitIdentityDocuments(page: Page): Promise<void> {
  await addIdentityDocuments(page);
  await button(page, 'Submit').click();
  await answerBureau(page);
}
export async function addIdentityDocuments(page: Page): Promise<void> {
  for (const proof of ['Proof of identity', 'Personal tax number']) {
    await chooseDocument(page, proof);
    if (proof === 'Proof of identity') await button(page, 'Upload photos of the card instead').click();
    const files = page.locator('app-kyc-verification-aadhar-docu-upload input[type=file]');
    for (let left = proof === 'Proof of identity' ? 2 : 1; left; left--) await files.first().setInputFiles(PICTURE);
    await giveConsent(page);
    await button(page, 'Upload').click();
    await expect(page.locator('app-kyc-verification-aadhar-docu-upload')).toHaveCount(0);
  }
}
export async function answerBureau(page: Page): Promise<void> {
  for (const answer of ['Canara Coastal Bank', 'Erode']) {
    await page.getByRole('radio', { name: answer }).click();
    await button(page, 'Send answer').click();
  }
}
