import '@app/core/icons';
import { provideIonicAngular } from '@ionic/angular/provide';
import examples from 'libphonenumber-js/mobile/examples';
import metadata from 'libphonenumber-js/metadata.min';
import { storage } from '@app/core/storage';
import { loadAllWords, storeHostedWords } from '@app/core/words';

// jsdom has no layout and can't scroll.
Element.prototype.scrollIntoView = () => undefined;
// There is no server in tests, so `fetch` returns these files.
const files: Record<string, unknown> = { 'assets/phones/metadata.min.json': metadata, 'assets/phones/examples.mobile.json': examples };
window.fetch = (async (file: string) =>
  file in files ? Response.json(files[file]) : Promise.reject(new TypeError(`No ${file}`))) as typeof fetch;

/** Removes each event listener that a test added. Otherwise the next test would trigger it too. */
const listening: (() => void)[] = [];
for (const target of [document, window] as EventTarget[]) {
  const listen = target.addEventListener.bind(target);
  target.addEventListener = (...how: Parameters<typeof listen>) => {
    listen(...how);
    listening.push(() => target.removeEventListener(...how));
  };
}

// All tests share a window, so each one starts with an empty storage and the texts of all pages.
beforeEach(() => {
  listening.length = 0;
  storeHostedWords([]);
  localStorage.clear();
  // Also resets the current business, which `storage` keeps in memory.
  storage.remove('organization');
  return loadAllWords();
});
afterEach(() => {
  vi.useRealTimers();
  vi.resetAllMocks();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  document.body.replaceChildren();
  for (const stop of listening) stop();
});

export default [provideIonicAngular({ mode: 'md', animated: false, useSetInputAPI: true })];
