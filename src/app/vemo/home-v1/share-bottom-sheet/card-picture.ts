import { dataUrl } from '@app/device/picture-source';

/** Wide enough for a camera to read the code on another phone's screen. */
const WIDTH = 1080;
const LOGO = 216;

/**
 * An element of the page as a PNG picture, with the fonts that the page has. It must be on screen; pictures inside it
 * must be data URLs.
 */
export async function pictureOf(element: HTMLElement): Promise<Blob> {
  const [{ toBlob }, fontEmbedCSS] = await Promise.all([import('html-to-image'), fontsFor(element.innerText)]);
  const draw = () => toBlob(element, { pixelRatio: WIDTH / element.offsetWidth, backgroundColor: '#fff', fontEmbedCSS });
  // Apple's web view leaves out letters and pictures the first time.
  if (navigator.vendor.startsWith('Apple')) await draw();
  const picture = await draw();
  if (!picture) throw new Error('No room for a picture');
  return picture;
}

/** The rules of the fonts that have a letter of the text, with the fonts inside: a picture can't load any. */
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

/** A logo as a small square data URL; nothing when its server doesn't hand it over. */
export async function logoInside(address: string | undefined): Promise<string | undefined> {
  if (!address) return undefined;
  const image = Object.assign(new Image(), { crossOrigin: 'anonymous', src: address });
  try {
    await image.decode();
    const square = Object.assign(document.createElement('canvas'), { width: LOGO, height: LOGO });
    const [width, height] = [image.naturalWidth, image.naturalHeight];
    const side = Math.min(width, height);
    square.getContext('2d')!.drawImage(image, (width - side) / 2, (height - side) / 2, side, side, 0, 0, LOGO, LOGO);
    return square.toDataURL();
  } catch {
    return undefined;
  }
}
