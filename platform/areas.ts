import { readdirSync } from 'node:fs';
import type { Area } from './area';
import type { LiveEvents } from './live';

const folder = new URL('.', import.meta.url);
const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).sort();
const load = <T>(ending: string): Promise<T[]> =>
  Promise.all(files.filter(f => f.endsWith(ending)).map(f => import(new URL(f, folder).href) as Promise<T>));

// What the world begins with. A new file is found by its name, and stands in no list.
await load('.seed.ts');
/** What each area answers. */
export const areas = await load<{ default: Area; events?: LiveEvents }>('.calls.ts');
