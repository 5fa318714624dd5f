import { navigationApi } from './navigation-api';

/** Keys of history entries: `left` is the page from which the user went to a partner, `done` are such pages once the user has returned. */
interface Detours {
  left?: string;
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
 * Skips the page from which the user went to a partner. After their return it is right before the same page in the
 * history, so Back would show it once more. A user who gives up at the partner's and goes back still finds it.
 */
export async function skipDetours(): Promise<void> {
  const pages = navigationApi();
  if (!pages) return;
  const { currentEntry: now } = pages;
  const entries = pages.entries();
  const { left, done } = read();
  const before = entries[now.index - 1]?.key;
  if (before && before === left) return write({ done: [...done, before] });
  let at = now.index;
  while (done.includes(entries[at]?.key)) at--;
  // Either there is nothing to skip, or no page before it.
  if (at === now.index || at < 0) return;
  const arrival = new Promise(there => addEventListener('popstate', there, { once: true }));
  history.go(at - now.index);
  await arrival;
}
