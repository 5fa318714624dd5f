import type { Page } from '@playwright/test';
import { button, expect } from '../fixture';
import { PICTURE } from '../picture';

async function choose(page: Page, proof: string): Promise<void> {
  await button(page, `Add: ${proof}`).click();
  await page.locator('ion-action-sheet').getByRole('button').first().click();
}

/** Whoever hands in an identity paper agrees to it first: nothing is ticked for them. */
export async function agree(page: Page, dialog: 'phone-number' | 'docu-upload' = 'docu-upload'): Promise<void> {
  const box = page.locator(`app-kyc-verification-aadhar-${dialog}`).getByRole('checkbox');
  await expect(box).not.toBeChecked();
  await expect(page.locator(`app-kyc-verification-aadhar-${dialog} app-act .btn`)).toBeDisabled();
  await box.check();
}

export async function addExportCode(page: Page): Promise<void> {
  await choose(page, 'Import and export code');
  await page.getByLabel('Number on the document').fill('0588001122');
  await page.locator('input[type=file]').setInputFiles(PICTURE);
  await expect(page.locator('app-pictures .over')).toHaveCount(0);
  await button(page, 'Add this document').click();
  await expect(page.getByText('1 of 3')).toBeVisible();
}

/** The owner's papers are all that is missing: adds and sends them, and answers what the bureau asks. */
export async function sendOwnerPapers(page: Page): Promise<void> {
  await addOwnPapers(page);
  await button(page, 'Submit').click();
  await answerBureau(page);
}
export async function addOwnPapers(page: Page): Promise<void> {
  for (const proof of ['Proof of identity', 'Personal tax number']) {
    await choose(page, proof);
    if (proof === 'Proof of identity') await button(page, 'Upload photos of the card instead').click();
    const files = page.locator('app-kyc-verification-aadhar-docu-upload input[type=file]');
    for (let left = proof === 'Proof of identity' ? 2 : 1; left; left--) await files.first().setInputFiles(PICTURE);
    await agree(page);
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
