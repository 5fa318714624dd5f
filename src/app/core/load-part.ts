/** A lazy-loaded part of the app could not be loaded. */
export class NotLoaded extends Error {}

/** Loads a lazy part of the app. A browser never retries an import that failed: only reloading the page does. */
export async function loadPart<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await load();
  } catch (cause) {
    throw new NotLoaded(String(cause), { cause });
  }
}

/** Reloads the app at this URL. Returns false if the server can't be reached. */
export async function reloadAppAt(address: string): Promise<boolean> {
  const isThere = await fetch('assets/icon.svg', { cache: 'no-store' }).then(
    answer => answer.ok,
    () => false,
  );
  if (isThere) location.assign(address);
  return isThere;
}
