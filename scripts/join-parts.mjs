import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { rolldown } from 'rolldown';

/** Pages that show before the sign-in. Opening one of them must not load the home. */
const BEFORE_SIGN_IN = ['login.page', 'otp.page', 'guest-login.page'];
const HOME = ['tabs.routes', 'home-v1.page'];

const groupNames = ['home', 'shared'];
/**
 * Most functions in these files run while the home opens. Browsers that know this hint compile the whole file at once, beside the main
 * file.
 */
const AT_ONCE = '//# allFunctionsCalledOnLoad\n';

/**
 * Joins the many small files of a build into a few. What the home needs becomes one file, because each request costs time on a phone, and
 * because all other pages share this code once the home has loaded. The app also works without this step, as under `npm run dev`.
 */
export async function joinParts(folder) {
  const index = join(folder, 'index.html');
  const page = readFileSync(index, 'utf8');
  const [main] = page.match(/main-[\w-]{8}\.js/);
  /** The files that each file imports. `rolldown` reports them while it reads the files. */
  const importsOf = new Map();
  /** The files of these names, with everything that they import directly or through others. */
  const withImports = names => {
    const found = new Set();
    const add = id => {
      if (found.has(id)) return;
      found.add(id);
      importsOf.get(id)?.forEach(add);
    };
    for (const id of importsOf.keys()) if (names.some(name => id.startsWith(join(folder, `${name}-`)))) add(id);
    return found;
  };
  const bundle = await rolldown({
    input: join(folder, main),
    external: id => !id.startsWith('.') && !id.startsWith(folder),
    preserveEntrySignatures: 'allow-extension',
    plugins: [{ name: 'needs', moduleParsed: ({ id, importedIds }) => void importsOf.set(id, importedIds) }],
  });
  /** What the home needs, by file: "home" if only the home needs it, "shared" if the pages before the sign-in need it too. */
  const findGroups = () => {
    const ofMain = withImports(['main']);
    const ofFirstPages = withImports(BEFORE_SIGN_IN);
    const groups = new Map();
    for (const file of withImports(HOME)) {
      // What the main file needs stays with it, because two files that import each other don't start.
      if (!ofMain.has(file)) groups.set(file, ofFirstPages.has(file) ? 'shared' : 'home');
    }
    return groups;
  };
  let groups;
  const groupOf = id => {
    // Only now are the imports of all files known.
    groups ??= findGroups();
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
  for (const id of importsOf.keys()) rmSync(id);
  for (const { fileName, name, code } of output) writeFileSync(join(folder, fileName), (groupNames.includes(name) ? AT_ONCE : '') + code);
  // The files that the page was to preload are part of the main file now.
  const own = page.replace(/<link rel="modulepreload"[^>]*>/g, '');
  const fileNamed = name => output.find(({ fileName }) => /^(.+)-.{8}\.js$/.exec(fileName)?.[1] === name).fileName;
  const languages = output.flatMap(({ fileName }) => /^(\w+)-first-/.exec(fileName)?.[1] ?? []);
  const words = Object.fromEntries(languages.map(code => [code, ['first', 'rest'].map(part => fileNamed(`${code}-${part}`))]));
  const script = `<script>(${fetchEarly})(${JSON.stringify(words)},${JSON.stringify(groupNames.map(fileNamed))})</script>`;
  writeFileSync(index, own.replaceAll(main, output.find(part => part.isEntry).fileName).replace('</title>', `</title>${script}`));
}

/** Runs in the page before everything else: loads the other files that the page needs at the same time as the main file, not after it. */
function fetchEarly(words, home) {
  const [first, rest] = words[localStorage['languageCode']] ?? words.en;
  const isHome = localStorage['accessToken'] && ['/', '/tabs/home'].includes(location.pathname);
  for (const file of isHome ? [...home, first, rest] : [first])
    document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', href: `/${file}` }));
}
