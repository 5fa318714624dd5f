import { dataUrl } from '@app/device/picture-source';

/** The width in pixels, enough for a camera to scan the QR code from another phone's screen. */
const WIDTH = 1080;
const LOGO_SIZE = 216;

/** Renders an element as a PNG image, with the fonts of the page. The element must be on screen, and images inside it must be data URLs. */
export async function pictureOf(element: HTMLElement): Promise<Blob> {
  const [{ toBlob }, fontEmbedCSS] = await Promise.all([import('html-to-image'), fontsFor(element.innerText)]);
  const draw = () => toBlob(element, { pixelRatio: WIDTH / element.offsetWidth, backgroundColor: '#fff', fontEmbedCSS });
  // WebKit leaves out letters and images in the first rendering, so the element is rendered twice.
  if (navigator.vendor.startsWith('Apple')) await draw();
  const picture = await draw();
  if (!picture) throw new Error('No room for a picture');
  return picture;
}

/** The `@font-face` rules for the letters of the text, with the font files embedded, since an image can't load any. */
async function fontsFor(text: string): Promise<string> {
  const sheets = [...document.styleSheets].filter(({ href }) => !href || href.startsWith(location.origin));
  const fonts = sheets.flatMap(({ cssRules }) => [...cssRules]).filter(rule => rule instanceof CSSFontFaceRule);
  const rules = fonts
    .filter(font => hasLetterOf(text, font.style.getPropertyValue('unicode-range')))
    .map(async ({ cssText, parentStyleSheet }) => {
      const address = /url\("?([^")]+)/.exec(cssText)?.[1] ?? '';
      const file = await fetch(new URL(address, parentStyleSheet?.href ?? document.baseURI));
      return cssText.replace(address, await dataUrl(await file.blob()));
    });
  return (await Promise.all(rules)).join('\n');
}
/** `ranges` as in a font's `unicode-range`: "U+900-97F, U+200C". */
function hasLetterOf(text: string, ranges: string): boolean {
  const letters = [...text].map(letter => letter.codePointAt(0)!);
  return ranges.split(',').some(range => {
    const [first, last = first] = range
      .trim()
      .slice(2)
      .split('-')
      .map(code => parseInt(code, 16));
    return letters.some(letter => letter >= first && letter <= last);
  });
}

/** The logo as a small square data URL. Undefined if it fails to load or its server doesn't allow CORS. */
export async function logoDataUrl(address: string | undefined): Promise<string | undefined> {
  if (!address) return undefined;
  const image = Object.assign(new Image(), { crossOrigin: 'anonymous', src: address });
  try {
    await image.decode();
    const square = Object.assign(document.createElement('canvas'), { width: LOGO_SIZE, height: LOGO_SIZE });
    const [width, height] = [image.naturalWidth, image.naturalHeight];
    const side = Math.min(width, height);
    square.getContext('2d')!.drawImage(image, (width - side) / 2, (height - side) / 2, side, side, 0, 0, LOGO_SIZE, LOGO_SIZE);
    return square.toDataURL();
  } catch {
    return undefined;
  }
}
