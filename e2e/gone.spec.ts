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
