import { provideIonicAngular } from '@ionic/angular/provide';
import examples from 'libphonenumber-js/mobile/examples';
import metadata from 'libphonenumber-js/metadata.min';
import { allWords } from '@app/core/words';

// All tests share a window, and some open pages, which bring their words: so every test has them.
beforeAll(allWords);
// Their window draws nothing that could scroll.
Element.prototype.scrollIntoView = () => undefined;
// No server stands behind them.
const files: Record<string, unknown> = { 'assets/phones/metadata.min.json': metadata, 'assets/phones/examples.mobile.json': examples };
vi.stubGlobal('fetch', async (file: string) => (file in files ? Response.json(files[file]) : Promise.reject(new TypeError(`No ${file}`))));

export default [provideIonicAngular({ mode: 'md', animated: false, useSetInputAPI: true })];
