/**
 * Runs the app as inside its shell on a phone: with Capacitor's own bridge, the methods that the installed plugins have there,
 * and a phone behind them that answers.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { extname } from 'node:path';

const PACKAGES = new URL('../node_modules/@capacitor/', import.meta.url);
const read = file => readFileSync(new URL(file, PACKAGES), 'utf8');

const SHELLS = {
  android: {
    bridge: 'android/capacitor/src/main/assets/native-bridge.js',
    /** How a page reaches the phone. */
    port: 'window.androidBridge = { postMessage: call => toPhone(JSON.parse(call)) }',
    sources: ['.java', '.kt'],
    plugin: /^@CapacitorPlugin(?:\(\s*name = "(\w+)")?[^]*?class (\w+)/m,
    method: /@PluginMethod(?<type>.*)[^]*?(?:void|fun) (?<name>\w+)/g,
  },
  ios: {
    bridge: 'ios/Capacitor/Capacitor/assets/native-bridge.js',
    port: 'window.webkit = { messageHandlers: { bridge: { postMessage: toPhone } } }',
    sources: ['.swift'],
    plugin: /let jsName = "(\w+)"/,
    method: /\(name: "(?<name>\w+)", returnType: (?<type>\w+)/g,
  },
};

/** What the shell tells the page of its plugins. A method that is missing here fails in the app, as it does on a phone. */
function headersFor({ sources, plugin, method }) {
  return readdirSync(PACKAGES, { recursive: true })
    .filter(file => sources.includes(extname(file)))
    .flatMap(file => {
      const text = read(file);
      const [found, name, className] = plugin.exec(text) ?? [];
      const methods = Array.from(text.matchAll(method), ({ groups: { name, type } }) => ({
        name,
        rtype: /callback/i.test(type) ? 'callback' : 'promise',
      }));
      return found ? [{ name: name ?? className, methods: [...methods, { name: 'addListener' }, { name: 'removeListener' }] }] : [];
    });
}

/** Runs in the page: what the phone says of its network. */
const NETWORK = `({ connected: navigator.onLine, connectionType: navigator.onLine ? 'wifi' : 'none' })`;

/** Runs in the page: a file as base64. */
const READ = `file =>
  new Promise(done => {
    const reader = Object.assign(new FileReader(), { onload: () => done(reader.result.split(',')[1]) });
    reader.readAsDataURL(file);
  })`;

/** Runs in the page: the picture that the user chooses in place of a photo. */
function choosePicture() {
  const input = Object.assign(document.createElement('input'), { type: 'file', accept: 'image/*', hidden: true });
  return new Promise((done, fail) => {
    input.oncancel = () => fail(new Error('User cancelled photos app'));
    input.onchange = () => done(window.asBase64(input.files[0]));
    // A test finds it only in the page.
    document.body.append(input);
    input.click();
  }).finally(() => input.remove());
}

/** Runs in the page, where a test can answer in place of the network. */
async function ask({ url, method = 'GET' }) {
  const answer = await fetch(url, { method, ...(method === 'HEAD' && { mode: 'no-cors' }) });
  return { status: answer.status || 200, data: await window.asBase64(await answer.blob()) };
}

/** Runs in the page: tests look at what was saved as at a browser's download … */
function download([data, name]) {
  Object.assign(document.createElement('a'), { href: `data:application/octet-stream;base64,${data}`, download: name }).click();
}
/** … and at what was handed to other apps as at what a browser shares. */
async function share({ files, ...words }) {
  const file = async ([data, name]) => new File([await (await fetch(`data:;base64,${data}`)).blob()], name);
  await navigator.share?.({ ...words, ...(files && { files: await Promise.all(files.map(file)) }) });
}

/**
 * Makes every page of a browser context run in the shell. Call it before other scripts are added to the context, which
 * may take away what old browsers lack.
 * @param {import('@playwright/test').BrowserContext} context
 * @param {'android' | 'ios'} kind
 */
export async function beAPhone(context, kind) {
  const shell = SHELLS[kind];
  const files = new Map();
  const listeners = new Map();
  let page;
  let browser;

  // The page may be gone by then.
  const answer = (frame, result) => frame.evaluate(result => window.Capacitor.fromNative(result), result).catch(() => undefined);
  const tell = (plugin, event, data) => {
    for (const [callbackId, l] of listeners)
      if (l.plugin === plugin && l.event === event) answer(l.frame, { callbackId, save: true, success: true, data });
  };

  const openTab = async url => {
    const opened = context.waitForEvent('page');
    await page.evaluate(url => void window.open(url, '_blank', 'noopener'), url);
    return opened;
  };

  /** What the app asks a phone for. Everything else succeeds without a result. */
  const answers = {
    'App.getInfo': () => ({ version: '1.0.0' }),
    'Camera.getPhoto': async () => {
      const base64String = await page.evaluate(choosePicture);
      return { base64String, webPath: `data:image/jpeg;base64,${base64String}` };
    },
    'CapacitorHttp.get': options => page.evaluate(ask, options),
    'CapacitorHttp.request': options => page.evaluate(ask, options),
    'Device.getId': () => ({ identifier: 'a1b2' }),
    'Device.getInfo': () => ({ model: 'Phone' }),
    'Filesystem.stat': ({ directory, path }) => {
      if (!files.has(`file:///${directory}/${path}`)) throw new Error('File does not exist.');
    },
    'Filesystem.writeFile': async ({ directory, path, data }) => {
      const uri = `file:///${directory}/${path}`;
      const file = [data, path.split('/').pop()];
      files.set(uri, file);
      if (directory !== 'CACHE') await page.evaluate(download, file);
      return { uri };
    },
    'Geolocation.getCurrentPosition': () => ({ coords: { latitude: 9.97, longitude: 76.28 } }),
    'InAppBrowser.close': () => browser?.close(),
    'InAppBrowser.openInExternalBrowser': async ({ url }) => void (await openTab(url)),
    'InAppBrowser.openInWebView': async ({ url }) => {
      browser = await openTab(url);
      browser.on('framenavigated', frame => {
        if (!frame.parentFrame()) tell('InAppBrowser', 'browserPageNavigationCompleted', { url: frame.url() });
      });
      browser.on('close', () => tell('InAppBrowser', 'browserClosed'));
    },
    'Network.getStatus': () => page.evaluate(NETWORK),
    'Share.share': ({ files: uris, ...words }) => page.evaluate(share, { ...words, files: uris?.map(uri => files.get(uri)) }),
    'SystemBars.setStyle': ({ style }) => page.evaluate(bar => void Object.assign(window, { bar }), style),
  };

  await context.exposeBinding('toPhone', async ({ frame }, { pluginId, methodName, callbackId, options, event, data }) => {
    if (event) return tell(pluginId, event, data);
    if (methodName === 'addListener') {
      listeners.set(callbackId, { plugin: pluginId, event: options.eventName, frame });
      if (options.eventName === 'appUrlOpen') tell(pluginId, options.eventName, { url: await frame.evaluate(() => window.launchUrl) });
      return;
    }
    if (methodName === 'removeListener') return void listeners.delete(options.callbackId);
    page = frame;
    try {
      const data = await answers[`${pluginId}.${methodName}`]?.(options);
      await answer(frame, { callbackId, success: true, data: data ?? {} });
    } catch ({ message }) {
      await answer(frame, { callbackId, success: false, error: { message } });
    }
  });

  await context.addInitScript(`if (window === window.top) {
    ${shell.port};
    // The address that a test opens is the link that opened the app.
    window.launchUrl = location.href;
    window.asBase64 = ${READ};
    window.Capacitor = { Plugins: {}, PluginHeaders: ${JSON.stringify(headersFor(shell))} };
    for (const { name } of Capacitor.PluginHeaders)
      Capacitor.Plugins[name] = { addListener: (event, listener) => Capacitor.addListener(name, event, listener) };
    ${read(shell.bridge)}
    const tell = (pluginId, event, data) => toPhone({ pluginId, event, data });
    for (const event of ['online', 'offline']) addEventListener(event, () => tell('Network', 'networkStatusChange', ${NETWORK}));
    document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' && tell('App', 'resume'));
    // The page reaches under the phone's bars. Below there is none while a keyboard is open.
    addEventListener('DOMContentLoaded', () => {
      const bars = ':root { --safe-area-inset-top: 47px } @media (height > 600px) { :root { --safe-area-inset-bottom: 34px } }';
      document.head?.append(Object.assign(document.createElement('style'), { textContent: bars }));
    });
  }`);
}
