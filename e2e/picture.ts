/** The smallest possible picture. */
export const PICTURE = {
  name: 'mill.png',
  mimeType: 'image/png',
  buffer: Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==', 'base64'),
};
/** The same picture under another name. */
export const picture = (name: string) => ({ ...PICTURE, name });
