import type { Page } from '@playwright/test';
import { comments, posts, reactions, sortByNewest } from '../../platform/feed/posts';
import { expect, loseResponse, test } from '../fixture';

const newest = () => sortByNewest(posts.all())[0];
const commentField = (page: Page) => page.getByRole('textbox', { name: 'Write a comment' });
const sendButton = (page: Page) => page.getByRole('button', { name: 'Send' });

test('a post’s page opens its likes and comments, and updates their numbers', async ({ page, signIn, look }) => {
  const post = newest();
  await signIn('meena', `/post/${post._id}`);
  const detail = page.locator('app-post-detail');
  await expect(detail.getByRole('button', { name: '25 comments' })).toBeVisible();
  await look('post');
  await detail.getByRole('button', { name: '15 likes' }).click();
  const likes = page.locator('app-likes-list');
  // The first ten likes are taller than a phone's screen, so the rest load by scrolling.
  await likes.locator('app-business-row').last().scrollIntoViewIfNeeded();
  await expect(likes.locator('app-business-row')).toHaveCount(15);
  await look('likes');
  await likes.getByRole('button', { name: 'Connect' }).first().click();
  await expect(page.getByText('Request Sent')).toBeVisible();
  await expect(likes.getByText('Pending').first()).toBeVisible();
  const [gone] = reactions.filter(r => r.source_id === post._id);
  reactions.remove(gone._id);
  await page.goBack();
  await expect(detail.getByRole('button', { name: '14 likes' })).toBeVisible();

  posts.remove(post._id);
  await page.reload();
  await expect(detail.getByText('This post is no longer there')).toBeVisible();
});

test('a comment can mention a connection, and its text is kept if sending fails', async ({ page, signIn, platform, look }) => {
  const post = newest();
  await signIn('meena', `/post-comments/${post._id}`);
  await expect(page.getByText('What is the moisture?').first()).toBeVisible();
  await commentField(page).pressSequentially('Ask @qas');
  await look('comment-mention');
  // The second half of a double tap must not select a word, since the next input would replace it.
  await page.getByRole('option', { name: 'Qasr Al Barakah Foodstuff Trading LLC' }).dblclick();
  // An underscore replaces the first space of the name.
  await expect(commentField(page)).toHaveValue('Ask @Qasr_Al Barakah Foodstuff Trading LLC ');
  // A phone's keyboard delivers whole words.
  await page.keyboard.insertText('please, they <b>buy</b>');

  platform.dev.failNext('POST NET/sn-comments/sn-comment');
  await sendButton(page).click();
  await expect(page.locator('ion-toast')).toBeVisible();
  await expect(commentField(page)).toHaveValue(/^Ask @Qasr_Al .* please/);
  await page.reload();
  await expect(commentField(page)).toHaveValue(/^Ask @Qasr_Al .* please/);
  await sendButton(page).click();
  const first = page.locator('app-comment-list li').first();
  await expect(first).toContainText('Ask @Qasr Al Barakah Foodstuff Trading LLC please, they buy');
  await expect(commentField(page)).toHaveValue('');
  await look('comments');
  const stored = sortByNewest(comments.filter(c => c.source_id === post._id))[0];
  expect(stored.tag.map(t => stored.comment_description.slice(t.index, t.endIndex))).toEqual(['@Qasr_Al Barakah Foodstuff Trading LLC ']);
  await first.getByRole('link', { name: '@Qasr' }).click();
  await expect(page).toHaveURL(/\/business\/\w+\/qasr-al-barakah/);
});

test('a comment can be liked, and deleted even if the first response is lost', async ({ page, signIn, platform }) => {
  const post = newest();
  const organization = platform.dev.account('meena').organization!._id;
  const own = comments.add({ ...comments.all()[0], _id: undefined, organization, rich_text: 'Ask them', created_at: '2999-01-01' });
  await signIn('meena', `/post-comments/${post._id}`);
  const first = page.locator('app-comment-list li').first();
  await expect(first).toContainText('Ask them');
  await first.getByRole('button', { name: 'Like' }).click();
  await expect(first.getByRole('button', { name: '1 like' })).toHaveAttribute('aria-pressed', 'true');
  await page.route('**/sn-comments/sn-comment?*', async route => {
    if (route.request().method() !== 'DELETE' || !comments.get(own._id)) return route.fallback();
    await route.fetch();
    await route.abort('connectionreset');
  });
  await first.getByRole('button', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Delete comment' }).click();
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  await expect(page.getByText('Comment deleted')).toBeVisible();
  await expect(first).not.toContainText('Ask');
});

test('a comment that was sent leaves the field, even if its response is lost or late', async ({ page, signIn, platform }) => {
  const post = newest();
  const countOf = (text: string) => comments.filter(c => c.comment_description === text).length;
  await signIn('meena', `/post/${post._id}`);
  const open = () => page.getByRole('button', { name: /comments$/ }).click();
  await open();
  await expect(page.locator('app-comment-list li').first()).toBeVisible();
  await loseResponse(page, '**/sn-comments/sn-comment');
  await commentField(page).fill('Which port?');
  await sendButton(page).click();
  await expect(page.locator('app-comment-list li').first()).toContainText('Which port?');
  await expect(commentField(page)).toHaveValue('');

  const releaseComment = platform.dev.hold('POST NET/sn-comments/sn-comment');
  await commentField(page).fill('And the price?');
  await sendButton(page).click();
  await expect.poll(() => countOf('And the price?')).toBe(1);
  await page.goBack();
  await open();
  await expect(page.locator('app-comment-list li').first()).toContainText('And the price?');
  releaseComment();
  await expect(commentField(page)).toHaveValue('');
  expect([countOf('Which port?'), countOf('And the price?')]).toEqual([1, 1]);
});

test('scripts in the posts and comments of others do not run', async ({ page, signIn }) => {
  const post = newest();
  const bad =
    '<img src=x onerror="document.title=1"><a routerLink="/logout" href="javascript:document.title=1">@Acme</a> <script>document.title=1</script>';
  post.post_description = `${bad} <b>Bold</b> 3 < 5`;
  comments.add({ ...comments.all()[0], _id: undefined, rich_text: bad, created_at: '2999-01-01' });
  await signIn('meena', `/post/${post._id}`);
  await expect(page.locator('app-post-detail app-text')).toContainText('@Acme document.title=1 Bold 3 < 5');
  await expect(page.locator('app-post-detail app-text b')).toHaveText('Bold');
  await page.goto(`/post-comments/${post._id}`);
  await page.getByText('@Acme').click();
  await expect(page).toHaveURL(/post-comments/);
  expect(await page.title()).not.toBe('1');
});
