/** A part of the app could not be loaded, such as a page that the user opens for the first time. */
export class NotLoaded extends Error {}

/** Loads a part of the app. Fails with `NotLoaded`; the app then has to reload, because browsers never retry a failed import. */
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
