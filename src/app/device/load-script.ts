const loading = new Map<string, Promise<void>>();

/** Loads a partner's script once. After a failure the next call tries again. */
export function loadScript(address: string): Promise<void> {
  const known = loading.get(address);
  if (known) return known;
  const script = Object.assign(document.createElement('script'), { src: address, async: true });
  const loaded = new Promise<void>((done, fail) => {
    script.onload = () => done();
    script.onerror = () => {
      loading.delete(address);
      script.remove();
      fail(new Error('The script could not be loaded'));
    };
  });
  loading.set(address, loaded);
  document.head.append(script);
  return loaded;
}
