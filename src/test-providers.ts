import { provideIonicAngular } from '@ionic/angular/provide';
import examples from 'libphonenumber-js/mobile/examples';
import metadata from 'libphonenumber-js/metadata.min';
import { storage } from '@app/core/storage';
import { allWords, useHostedWords } from '@app/core/words';

// Their window draws nothing that could scroll.
Element.prototype.scrollIntoView = () => undefined;
// No server stands behind them.
const files: Record<string, unknown> = { 'assets/phones/metadata.min.json': metadata, 'assets/phones/examples.mobile.json': examples };
window.fetch = (async (file: string) =>
  file in files ? Response.json(files[file]) : Promise.reject(new TypeError(`No ${file}`))) as typeof fetch;

/** What a test has begun to listen to. The next one would hear it, too. */
const listening: (() => void)[] = [];
for (const target of [document, window] as EventTarget[]) {
  const listen = target.addEventListener.bind(target);
  target.addEventListener = (...how: Parameters<typeof listen>) => {
    listen(...how);
    listening.push(() => target.removeEventListener(...how));
  };
}

// All tests share a window, so each finds it as new, with the words of every page.
beforeEach(() => {
  listening.length = 0;
  useHostedWords([]);
  localStorage.clear();
  // The app remembers for whom it works.
  storage.remove('organization');
  return allWords();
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
