import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { rolldown } from 'rolldown';

/** Pages that show before anybody has signed in. Whoever opens one shall not load the home for it. */
const BEFORE = ['login.page', 'otp.page', 'guest-login.page'];
const HOME = ['tabs.routes', 'home-v1.page'];

const groupNames = ['home', 'shared'];
/** Most of what they hold runs as the home is made: browsers that know this compile it beside the main file, not function by function. */
const AT_ONCE = '//# allFunctionsCalledOnLoad\n';

/**
 * Joins the many small files of a build into few. What the home needs becomes one file, since each request costs a phone
 * time, and since all other pages share it once the home has shown.
 */
export async function joinParts(folder) {
  const index = join(folder, 'index.html');
  const page = readFileSync(index, 'utf8');
  const [main] = page.match(/main-[\w-]{8}\.js/);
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
  let groups;
  /** "home" for what only the home needs, "shared" for what the pages before the sign-in need too. */
  const groupOf = id => {
    if (!groups) {
      // Never a part that the main file needs, too: two files that need each other don't start.
      const [main, before] = [whole(['main']), whole(BEFORE)];
      groups = new Map([...whole(HOME)].filter(part => !main.has(part)).map(part => [part, before.has(part) ? 'shared' : 'home']));
    }
    return groups.get(id);
  };
  const { output } = await bundle.generate({
    minify: { mangle: false, compress: false },
    entryFileNames: 'main-[hash].js',
    chunkFileNames: ({ name }) => `${name.replace(/-[\w-]{8}$/, '')}-[hash].js`,
    codeSplitting: {
      includeDependenciesRecursively: false,
      groups: groupNames.map(name => ({ name, test: id => groupOf(id) === name })),
    },
  });
  await bundle.close();
  for (const id of needs.keys()) rmSync(id);
  for (const { fileName, name, code } of output) writeFileSync(join(folder, fileName), (groupNames.includes(name) ? AT_ONCE : '') + code);
  // What the first page was to preload lies in the main file now.
  const own = page.replace(/<link rel="modulepreload"[^>]*>/g, '');
  const named = name => output.find(({ fileName }) => /^(.+)-.{8}\.js$/.exec(fileName)?.[1] === name).fileName;
  const languages = output.flatMap(({ fileName }) => /^(\w+)-first-/.exec(fileName)?.[1] ?? []);
  const words = Object.fromEntries(languages.map(code => [code, ['first', 'rest'].map(part => named(`${code}-${part}`))]));
  const script = `<script>(${fetchEarly})(${JSON.stringify(words)},${JSON.stringify(groupNames.map(named))})</script>`;
  writeFileSync(index, own.replaceAll(main, output.find(part => part.isEntry).fileName).replace('</title>', `</title>${script}`));
}

/** Runs in the page before all else: what it needs besides the main file comes along with that, not after it. */
function fetchEarly(words, home) {
  const [first, rest] = words[localStorage['languageCode']] ?? words.en;
  const isHome = localStorage['accessToken'] && ['/', '/tabs/home'].includes(location.pathname);
  for (const file of isHome ? [...home, first, rest] : [first])
    document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', href: `/${file}` }));
}
