import { navigationApi } from './navigation-api';

/**
 * A detour is the way to a partner's page, such as one for signing, and back to the app. Afterwards the history has the app's page twice:
 * as the user left it, and as the partner opened it again.
 */
interface Detours {
  /** The history entry from which the user last went to a partner. */
  left?: string;
  /** Such entries after the user has returned. Going back skips them. */
  done: string[];
}

const STORAGE_KEY = 'detours';
const read = (): Detours => JSON.parse(sessionStorage.getItem(STORAGE_KEY) ?? '{"done":[]}') as Detours;
const write = (detours: Detours): void => sessionStorage.setItem(STORAGE_KEY, JSON.stringify(detours));

/** Opens a partner's page in place of the app, for browsers. The app starts again when the partner leads back to it. */
export function leaveForPartner(address: string): void {
  write({ ...read(), left: navigationApi()?.currentEntry.key });
  location.assign(address);
}

/**
 * Called whenever the app starts, which it also does after each visit to a partner. On the return it marks the page that the user had left
 * as done. If they later go back to that page, it goes back one page further. A user who goes back from the partner's page isn't affected.
 */
export async function skipDetours(): Promise<void> {
  const pages = navigationApi();
  if (!pages) return;
  const now = pages.currentEntry.index;
  const entries = pages.entries();
  const { left, done } = read();
  const before = entries[now - 1]?.key;
  if (before && before === left) return write({ done: [...done, before] });
  let target = now;
  while (done.includes(entries[target]?.key)) target--;
  const hasPageBefore = target >= 0;
  if (target === now || !hasPageBefore) return;
  const arrival = new Promise(there => addEventListener('popstate', there, { once: true }));
  history.go(target - now);
  await arrival;
}
