/**
 * Runs the app as in its native shell on a phone, with Capacitor's own bridge, the methods that the installed plugins have there, and a
 * simulated phone that responds to them.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { extname } from 'node:path';

const PACKAGES = new URL('../node_modules/@capacitor/', import.meta.url);
const read = file => readFileSync(new URL(file, PACKAGES), 'utf8');

const SHELLS = {
  android: {
    bridge: 'android/capacitor/src/main/assets/native-bridge.js',
    /** The object through which a page sends calls to the phone. */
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

/** The plugins that the shell announces to the page. Calling a method that is missing here fails, as on a phone. */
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

/** Runs in the page: the network status that the phone reports. */
const NETWORK_STATUS = `({ connected: navigator.onLine, connectionType: navigator.onLine ? 'wifi' : 'none' })`;

/** Runs in the page: a file as base64. */
const FILE_TO_BASE64 = `file =>
  new Promise(done => {
    const reader = Object.assign(new FileReader(), { onload: () => done(reader.result.split(',')[1]) });
    reader.readAsDataURL(file);
  })`;

/** Runs in the page: lets the test choose a file in place of taking a photo. */
function choosePicture() {
  const input = Object.assign(document.createElement('input'), { type: 'file', accept: 'image/*', hidden: true });
  return new Promise((done, fail) => {
    input.oncancel = () => fail(new Error('User cancelled photos app'));
    input.onchange = () => done(window.asBase64(input.files[0]));
    // Playwright only finds the input if it is in the document.
    document.body.append(input);
    input.click();
  }).finally(() => input.remove());
}

/** Runs in the page, where a test can intercept the request. */
async function sendRequest({ url, method = 'GET' }) {
  const answer = await fetch(url, { method, ...(method === 'HEAD' && { mode: 'no-cors' }) });
  return { status: answer.status || 200, data: await window.asBase64(await answer.blob()) };
}

/** Runs in the page: turns a file that the app saves into a download, which tests can check. */
function download([data, name]) {
  Object.assign(document.createElement('a'), { href: `data:application/octet-stream;base64,${data}`, download: name }).click();
}
/** Runs in the page: passes on what the app shares to the browser's own `share`, which tests can check. */
async function share({ files, ...words }) {
  const file = async ([data, name]) => new File([await (await fetch(`data:;base64,${data}`)).blob()], name);
  await navigator.share?.({ ...words, ...(files && { files: await Promise.all(files.map(file)) }) });
}

/**
 * Makes every page of a browser context run in the shell. Call this before adding other scripts to the context: they may remove
 * what old browsers lack.
 * @param {import('@playwright/test').BrowserContext} context
 * @param {'android' | 'ios'} kind
 */
export async function simulatePhone(context, kind) {
  const shell = SHELLS[kind];
  const files = new Map();
  const listeners = new Map();
  let page;
  let browser;

  // The page may be gone by then.
  const respond = (frame, result) => frame.evaluate(result => window.Capacitor.fromNative(result), result).catch(() => undefined);
  const notifyListeners = (plugin, event, data) => {
    for (const [callbackId, l] of listeners)
      if (l.plugin === plugin && l.event === event) respond(l.frame, { callbackId, save: true, success: true, data });
  };

  const openTab = async url => {
    const opened = context.waitForEvent('page');
    await page.evaluate(url => void window.open(url, '_blank', 'noopener'), url);
    return opened;
  };

  /** The phone's responses to the app's calls. Every other call succeeds without a result. */
  const responses = {
    'App.getInfo': () => ({ version: '1.0.0' }),
    'Camera.getPhoto': async () => {
      const base64String = await page.evaluate(choosePicture);
      return { base64String, webPath: `data:image/jpeg;base64,${base64String}` };
    },
    'CapacitorHttp.get': options => page.evaluate(sendRequest, options),
    'CapacitorHttp.request': options => page.evaluate(sendRequest, options),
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
        if (!frame.parentFrame()) notifyListeners('InAppBrowser', 'browserPageNavigationCompleted', { url: frame.url() });
      });
      browser.on('close', () => notifyListeners('InAppBrowser', 'browserClosed'));
    },
    'Network.getStatus': () => page.evaluate(NETWORK_STATUS),
    'Share.share': ({ files: uris, ...words }) => page.evaluate(share, { ...words, files: uris?.map(uri => files.get(uri)) }),
    'SystemBars.setStyle': ({ style }) => page.evaluate(bar => void Object.assign(window, { bar }), style),
  };

  await context.exposeBinding('toPhone', async ({ frame }, { pluginId, methodName, callbackId, options, event, data }) => {
    if (event) return notifyListeners(pluginId, event, data);
    if (methodName === 'addListener') {
      listeners.set(callbackId, { plugin: pluginId, event: options.eventName, frame });
      if (options.eventName === 'appUrlOpen')
        notifyListeners(pluginId, options.eventName, { url: await frame.evaluate(() => window.launchUrl) });
      return;
    }
    if (methodName === 'removeListener') return void listeners.delete(options.callbackId);
    page = frame;
    try {
      const data = await responses[`${pluginId}.${methodName}`]?.(options);
      await respond(frame, { callbackId, success: true, data: data ?? {} });
    } catch ({ message }) {
      await respond(frame, { callbackId, success: false, error: { message } });
    }
  });

  await context.addInitScript(`if (window === window.top) {
    ${shell.port};
    // The address that a test opens is the link that opened the app.
    window.launchUrl = location.href;
    window.asBase64 = ${FILE_TO_BASE64};
    window.Capacitor = { Plugins: {}, PluginHeaders: ${JSON.stringify(headersFor(shell))} };
    for (const { name } of Capacitor.PluginHeaders)
      Capacitor.Plugins[name] = { addListener: (event, listener) => Capacitor.addListener(name, event, listener) };
    ${read(shell.bridge)}
    const sendEvent = (pluginId, event, data) => toPhone({ pluginId, event, data });
    for (const event of ['online', 'offline']) addEventListener(event, () => sendEvent('Network', 'networkStatusChange', ${NETWORK_STATUS}));
    document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' && sendEvent('App', 'resume'));
    // The page reaches under the phone's bars. Below there is none while a keyboard is open.
    addEventListener('DOMContentLoaded', () => {
      const bars = ':root { --safe-area-inset-top: 47px } @media (height > 600px) { :root { --safe-area-inset-bottom: 34px } }';
      document.head?.append(Object.assign(document.createElement('style'), { textContent: bars }));
    });
  }`);
}
