import { requirements } from '../platform/market/requirements';
import { expect, test } from './fixture';

const UNKNOWN_ID = '5eed99000000000000009999';

for (const [kind, address, list] of [
  ['an order', '/oms/purchase-order/99991', '/oms/my-orders'],
  ['a request for a service', `/my-services/detail/${UNKNOWN_ID}`, '/my-services'],
  ['one’s own requirement', `/my-requirements/detail/${UNKNOWN_ID}`, '/my-requirements'],
  ['a business', `/business/${UNKNOWN_ID}`, '/tabs/business'],
  ['a post', `/post/${UNKNOWN_ID}`, '/tabs/feed'],
]) {
  test(`a link to ${kind} that no longer exists says so and leads to the list`, async ({ page, signIn }) => {
    await signIn('meena', address);
    const gone = page.getByRole('alert');
    await expect(gone).toContainText('no longer');
    await expect(gone.getByRole('button')).toHaveText(['Show the list']);
    await gone.getByRole('button').click();
    await expect(page).toHaveURL(list);
  });
}

test('a deleted chat says so, and takes no messages', async ({ page, signIn }) => {
  await signIn('meena', `/chat/${UNKNOWN_ID}`);
  await expect(page.getByRole('alert')).toContainText('no longer');
  await expect(page.getByRole('textbox')).toHaveCount(0);
  await expect(page.locator('.partner .sk')).toHaveCount(0);
  await page.getByRole('button', { name: 'Show the list' }).click();
  await expect(page).toHaveURL('/chats');
});

test('a link to the owner’s page of somebody else’s requirement says that it cannot be opened, and leads to the user’s own', async ({
  page,
  signIn,
  platform,
}) => {
  const { organization } = platform.dev.account('meena').profile!;
  const other = requirements.find(r => r.organization !== organization)!;
  await signIn('meena', `/my-requirements/detail/${other._id}`);
  const closed = page.getByRole('alert');
  await expect(closed).toContainText('This cannot be opened');
  await expect(closed.getByRole('button')).toHaveText(['Show the list']);
  await closed.getByRole('button').click();
  await expect(page).toHaveURL('/my-requirements');
});
