export function dataURItoBlob(dataUrl: string): Blob {
  const [, type, parameters, payload] = /^data:([^;,]*)([^,]*),(.*)$/s.exec(dataUrl) ?? [];
  if (payload === undefined) throw new Error('Not a data URL');
  const text = parameters.includes('base64')
    ? atob(payload)
    : payload.replace(/%([0-9a-f]{2})/gi, (_, code: string) => String.fromCharCode(parseInt(code, 16)));
  return new Blob([Uint8Array.from(text, c => c.charCodeAt(0))], { type });
}
