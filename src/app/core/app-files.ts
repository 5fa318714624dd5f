/** A part of the app could not be loaded. */
export class NotLoaded extends Error {}

/** Loads a part of the app. A browser that failed to load a file never asks for it again: only a new start does. */
export async function loadPart<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await load();
  } catch (cause) {
    throw new NotLoaded(String(cause), { cause });
  }
}

/** Starts the app anew at this address; false if it can't be reached. */
export async function startAnew(address: string): Promise<boolean> {
  const isThere = await fetch('assets/icon.svg', { cache: 'no-store' }).then(
    answer => answer.ok,
    () => false,
  );
  if (isThere) location.assign(address);
  return isThere;
}
