import { requirements } from '../platform/market/requirements';
import { expect, test } from './fixture';

const NONE = '5eed99000000000000009999';

for (const [kind, address, list] of [
  ['an order', '/oms/purchase-order/99991', '/oms/my-orders'],
  ['a request for a service', `/my-services/detail/${NONE}`, '/my-services'],
  ['one’s own requirement', `/my-requirements/detail/${NONE}`, '/my-requirements'],
  ['a business', `/business/${NONE}`, '/tabs/business'],
  ['a post', `/post/${NONE}`, '/tabs/feed'],
]) {
  test(`an old link to ${kind} that is gone says so and leads to the others`, async ({ page, signIn }) => {
    await signIn('meena', address);
    const gone = page.getByRole('alert');
    await expect(gone).toContainText('no longer');
    await expect(gone.getByRole('button')).toHaveText(['Show the list']);
    await gone.getByRole('button').click();
    await expect(page).toHaveURL(list);
  });
}

test('a chat that is gone takes no message, and its name is no longer waited for', async ({ page, signIn }) => {
  await signIn('meena', `/chat/${NONE}`);
  await expect(page.getByRole('alert')).toContainText('no longer');
  await expect(page.getByRole('textbox')).toHaveCount(0);
  await expect(page.locator('.partner .sk')).toHaveCount(0);
  await page.getByRole('button', { name: 'Show the list' }).click();
  await expect(page).toHaveURL('/chats');
});

test('an address of somebody else’s requirement says that it cannot be opened, and leads to one’s own', async ({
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
