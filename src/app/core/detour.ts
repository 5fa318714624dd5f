import { visited } from './visited';

/** Places in the browser's history, by their keys: where the user has left for a partner, and those to which they came back. */
interface Detours {
  left?: string;
  done: string[];
}

const NAME = 'detours';
const read = (): Detours => JSON.parse(sessionStorage.getItem(NAME) ?? '{"done":[]}') as Detours;
const write = (detours: Detours): void => sessionStorage.setItem(NAME, JSON.stringify(detours));

/** In a browser a partner's page takes the place of the app, which begins anew once that leads back to it. */
export function leaveForPartner(address: string): void {
  write({ ...read(), left: visited()?.currentEntry.key });
  location.assign(address);
}

/**
 * The page from which the user has left for a partner lies in the history before the one that they came back to, and would
 * show once more for each detour. Going back leads past it; they still find it when they give up at the partner's.
 */
export async function passDetours(): Promise<void> {
  const pages = visited();
  if (!pages) return;
  const { currentEntry: now } = pages;
  const entries = pages.entries();
  const { left, done } = read();
  const before = entries[now.index - 1]?.key;
  if (before && before === left) return write({ done: [...done, before] });
  let at = now.index;
  while (done.includes(entries[at]?.key)) at--;
  // It is the first one of all: there is nothing to go back to.
  if (at === now.index || at < 0) return;
  const isThere = new Promise(there => addEventListener('popstate', there, { once: true }));
  history.go(at - now.index);
  await isThere;
}
