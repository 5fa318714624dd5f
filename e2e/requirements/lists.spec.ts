import { answers } from '../../platform/market/answers';
import { requirements } from '../../platform/market/requirements';
import { expect, test } from '../fixture';

test('an owner invites businesses to a requirement, and sees who was invited', async ({ page, signIn, platform, look }) => {
  const { _id } = requirements.all()[0];
  await signIn('omar', `/requirements/requirement-detail/${_id}`);
  await page.getByRole('button', { name: /Businesses that fit/ }).click();
  const invite = page.locator('ion-modal').getByRole('button', { name: /^Invite / });
  const name = (await invite.first().getAttribute('aria-label'))!.replace('Invite ', '');
  const row = page.locator('app-invitable-business', { hasText: name });
  platform.dev.failNext('POST NET/sn-requirements/invitations');
  await invite.first().click();
  await expect(page.locator('ion-toast')).toBeVisible();
  await expect(row.getByText('Invited')).toHaveCount(0);
  await invite.first().click();
  await expect(row.getByText('Invited')).toBeVisible();
  await look('recommended');
  await page.getByRole('button', { name: 'Done' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);

  await page.goto(`/requirements/invite-more/${_id}/Buy`);
  await expect(row.getByText('Invited')).toBeVisible();
  await page.getByRole('textbox').fill(name.slice(0, 6));
  await expect(page.locator('app-invitable-business')).toHaveCount(1);
  await look('invite-more');
  await page.goto(`/requirements/related/${_id}/Buy`);
  await expect(page.locator('app-requirement-card').getByText('Sells').first()).toBeVisible();
  await look('related');
});

test('importers’ requirements and the user’s own have separate tabs, and own ones can be copied and closed', async ({
  page,
  signIn,
  look,
}) => {
  await signIn('omar', '/importer-demands');
  await expect(page.locator('app-requirement-card').first()).toBeVisible();
  await look('demands');
  await page.getByRole('tab', { name: 'My requirements' }).click();
  const own = page.locator('app-requirement-card', { hasText: 'Cumin seed' });
  // The requirements of other businesses are gone.
  await expect(page.locator('app-requirement-card')).toHaveCount(2);
  await look('demands-own');
  await own.getByRole('button', { name: 'More' }).click();
  await look('demands-sheet');
  await page.getByRole('button', { name: 'Close requirement' }).click();
  await page.getByRole('button', { name: 'Ok' }).click();
  await expect(own.getByText('Closed')).toBeVisible();
  await own.getByRole('button', { name: 'More' }).click();
  await expect(page.locator('ion-action-sheet').getByRole('button')).toHaveText(['Copy requirement', 'Cancel']);
});

test('deleting a requirement cancels what was agreed but not ordered, and both sides are told', async ({ page, signIn, phoneOf, look }) => {
  const requirement = requirements.find(r => r.title.startsWith('Black pepper 550'))!;
  const proposal = answers.find(a => a.source === requirement._id)!;
  Object.assign(proposal, { status: 'Accepted' });
  requirement.status = 'Closed';
  await signIn('nurul', `/my-requirements/detail/${requirement._id}`);
  // A closed requirement can still be ordered from.
  await expect(page.getByRole('button', { name: 'Place the order' })).toBeVisible();
  await page.getByRole('button', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  const question = page.getByRole('dialog');
  await expect(question).toContainText('agreed but not ordered yet will be cancelled');
  await look('delete-requirement');
  await question.getByRole('button', { name: 'Delete' }).click();
  await expect(page).toHaveURL(/my-requirements$/);

  const seller = await phoneOf('meena', `/my-proposals/view/${requirement._id}`);
  await expect(seller.getByText('The requirement is no longer there')).toBeVisible();
  await expect(seller.locator('app-act')).toHaveCount(0);
});
