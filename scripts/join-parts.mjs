import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { rolldown } from 'rolldown';

/** Pages that show before anybody has signed in. Whoever opens one shall not load the home for it. */
const BEFORE = ['login.module', 'otp.module', 'guest-login.module'];
const HOME = ['tabs.module', 'home-v1.module'];

/**
 * Joins the many small files of a build into few. What the home needs becomes one file, since each request costs a phone
 * time, and since all other pages share it once the home has shown.
 */
export async function joinParts(folder) {
  const index = join(folder, 'index.html');
  const page = readFileSync(index, 'utf8');
  const [main] = page.match(/main-\w+\.js/);
  const needs = new Map();
  const whole = (names, parts = new Set()) => {
    const add = id => !parts.has(id) && parts.add(id) && needs.get(id)?.forEach(add);
    for (const id of needs.keys()) if (names.some(name => id.startsWith(join(folder, `${name}-`)))) add(id);
    return parts;
  };
  const bundle = await rolldown({
    input: join(folder, main),
    external: id => !id.startsWith('.') && !id.startsWith(folder),
    preserveEntrySignatures: 'allow-extension',
    plugins: [{ name: 'needs', moduleParsed: ({ id, importedIds }) => void needs.set(id, importedIds) }],
  });
  let home;
  const isHome = id => {
    // Never a part that the others need, too: two files that need each other don't start.
    if (!home) {
      home = whole(HOME);
      for (const other of whole(['main', ...BEFORE])) home.delete(other);
    }
    return home.has(id);
  };
  const { output } = await bundle.generate({
    minify: { mangle: false, compress: false },
    entryFileNames: 'main-[hash].js',
    chunkFileNames: ({ name }) => `${name.replace(/-\w{8}$/, '')}-[hash].js`,
    codeSplitting: { includeDependenciesRecursively: false, groups: [{ name: 'home', test: isHome }] },
  });
  await bundle.close();
  for (const id of needs.keys()) rmSync(id);
  for (const { fileName, code } of output) writeFileSync(join(folder, fileName), code);
  // What the first page was to preload lies in the main file now.
  const own = page.replace(/<link rel="modulepreload"[^>]*>/g, '');
  writeFileSync(index, own.replaceAll(main, output.find(part => part.isEntry).fileName));
}
