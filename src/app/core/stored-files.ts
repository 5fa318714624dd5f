/**
 * Files that have to outlive the app, in the browser's database: the storage for records takes only texts, and few of
 * them. Each entry is the files of one thing. They go when their user logs out or somebody else logs in.
 *
 * The database is opened for each use. A phone that puts the app aside closes it unnoticed.
 */
export const storedFiles = {
  write: (key: string, files: readonly Blob[]) => use('readwrite', store => store.put(files, key)),
  read: (key: string) => use<Blob[] | undefined>('readonly', store => store.get(key)),
  keys: () => use('readonly', store => store.getAllKeys()) as Promise<string[]>,
  remove: (key: string): void => void use('readwrite', store => store.delete(key)).catch(() => undefined),
  clear: (): void => void use('readwrite', store => store.clear()).catch(() => undefined),
};

/** What is asked first is done first, so nothing that was removed comes back. */
function use<T>(mode: IDBTransactionMode, ask: (store: IDBObjectStore) => IDBRequest<T>): Promise<T> {
  return new Promise((done, fail) => {
    const opening = indexedDB.open('files');
    opening.onupgradeneeded = () => opening.result.createObjectStore('files');
    opening.onerror = () => fail(opening.error);
    opening.onsuccess = () => {
      const database = opening.result;
      const work = database.transaction('files', mode);
      const request = ask(work.objectStore('files'));
      work.oncomplete = () => done(request.result);
      work.onabort = () => fail(work.error);
      database.close();
    };
  });
}
