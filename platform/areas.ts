import { readdirSync } from 'node:fs';
import type { Area } from './endpoint';
import type { LiveEvents } from './live';

const folder = new URL('.', import.meta.url);
const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).sort();
const load = <T>(ending: string): Promise<T[]> =>
  Promise.all(files.filter(f => f.endsWith(ending)).map(f => import(new URL(f, folder).href) as Promise<T>));

// Registers all seeds. Files are found by their ending, so a new one needs no import.
await load('.seed.ts');
/** The routes and live events of every area. */
export const areas = await load<{ default: Area; events?: LiveEvents }>('.calls.ts');
