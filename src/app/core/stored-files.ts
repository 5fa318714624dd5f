/**
 * Stores files that must survive closing the app, in IndexedDB, since `localStorage` holds only texts and little of them.
 * Each entry holds the files of one chat message. All are deleted when the user logs out or somebody else logs in.
 *
 * Each call opens the database again, because a phone closes it without notice while the app is in the background.
 */
export const storedFiles = {
  write: (key: string, files: readonly Blob[]) => use('readwrite', store => store.put(files, key)),
  read: (key: string) => use<Blob[] | undefined>('readonly', store => store.get(key)),
  keys: () => use('readonly', store => store.getAllKeys()) as Promise<string[]>,
  remove: (key: string): void => void use('readwrite', store => store.delete(key)).catch(() => undefined),
  clear: (): void => void use('readwrite', store => store.clear()).catch(() => undefined),
};

/** Calls are carried out in their order, so a removed entry can't come back through an earlier write. */
function use<T>(mode: IDBTransactionMode, makeRequest: (store: IDBObjectStore) => IDBRequest<T>): Promise<T> {
  return new Promise((done, fail) => {
    const opening = indexedDB.open('files');
    opening.onupgradeneeded = () => opening.result.createObjectStore('files');
    opening.onerror = () => fail(opening.error);
    opening.onsuccess = () => {
      const database = opening.result;
      const work = database.transaction('files', mode);
      const request = makeRequest(work.objectStore('files'));
      work.oncomplete = () => done(request.result);
      work.onabort = () => fail(work.error);
      database.close();
    };
  });
}
