/**
 * npm run build                       builds the app for users, with the settings in settings.json
 * npm run build -- other.json         uses another settings file
 */
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { buildAndCompress } from './app-build.mjs';
import { prepare } from './install.mjs';
import { root, stop } from './run.mjs';

await prepare();
const { tsImport } = await import('tsx/esm/api');
const { settingFaults, SETTINGS } = await tsImport('../src/environments/settings.ts', import.meta.url);

const file = process.argv[2] ?? 'settings.json';
const path = resolve(root, file);
if (!existsSync(path)) {
  const example = Object.entries(SETTINGS).map(([key, form]) => `  "${key}": "${form}"`);
  stop(`There is no ${file}. A build for users needs one with these settings:\n{\n${example.join(',\n')}\n}`);
}

let settings;
try {
  settings = JSON.parse(readFileSync(path, 'utf8'));
} catch (error) {
  stop(`${file} is not JSON: ${error.message}`);
}
const faults = settingFaults(settings);
if (faults.length) stop(`${file} can't be used:\n${faults.map(f => `- ${f}`).join('\n')}`);

writeFileSync(
  join(root, 'src/environments/environment.production.ts'),
  `import type { Settings } from './settings';

// Written by the build from its settings file.
export const environment: Settings = ${JSON.stringify({ production: true, ...settings }, null, 2)};
`,
);
console.log('Building the app …');
const { code, output } = await buildAndCompress('--configuration=production');
if (code) stop(output);
console.log('The app for its users is in dist/app.');
