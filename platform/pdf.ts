import { JoinedFont, PdfFont } from './font';

const HINDI = '@fontsource/noto-sans-devanagari/files/noto-sans-devanagari-devanagari';
/** What pages write with: /F1 and, in bold letters, /F2; for Hindi /F3 and /F4. */
const FONTS = [
  new PdfFont('pdfjs-dist/standard_fonts/LiberationSans-Regular.ttf'),
  new PdfFont('pdfjs-dist/standard_fonts/LiberationSans-Bold.ttf'),
  new JoinedFont(`${HINDI}-400-normal.woff`),
  new JoinedFont(`${HINDI}-700-normal.woff`),
];

/** The parts of a text, each with the number of the font that has its letters. */
const partsOf = (text: string, bold: boolean): [part: string, font: number][] =>
  text
    .split(/((?:[\u0900-\u097f]|\u200c|\u200d|\u20b9)+)/)
    .map((part, i): [string, number] => [part, 2 * (i % 2) + Number(bold)])
    .filter(([part]) => part);

export const widthOf = (text: string, size: number, bold = false): number =>
  partsOf(text, bold).reduce((sum, [part, font]) => sum + FONTS[font].widthOf(part, size), 0);

/** Draws a text where the page is writing. */
export const written = (text: string, size: number, bold = false): string =>
  partsOf(text, bold)
    .map(([part, font]) => `/F${font + 1} ${size} Tf ${FONTS[font].text(part, size)}`)
    .join(' ');

/** A document of A4 pages out of what is drawn on each. */
export function drawnPdf(contents: readonly string[]): Buffer {
  const objects = ['<< /Type /Catalog /Pages 2 0 R >>', ''];
  const fonts = FONTS.flatMap((font, i) => {
    const name = `/F${i + 1}`;
    if (!contents.some(content => content.includes(`${name} `))) return [];
    objects.push(...font.objects(objects.length + 1));
    return `${name} ${objects.length - 4} 0 R`;
  });
  const pages = contents.map(content => {
    const page = `/Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Resources << /Font << ${fonts.join(' ')} >> >>`;
    objects.push(`<< ${page} /Contents ${objects.length + 2} 0 R >>`, `<< /Length ${content.length} >>\nstream\n${content}\nendstream`);
    return `${objects.length - 1} 0 R`;
  });
  objects[1] = `<< /Type /Pages /Kids [${pages.join(' ')}] /Count ${pages.length} >>`;

  let file = '%PDF-1.4\n%\xe2\xe3\xcf\xd3\n';
  const places = objects.map((object, i) => {
    const at = file.length;
    file += `${i + 1} 0 obj\n${object}\nendobj\n`;
    return String(at).padStart(10, '0') + ' 00000 n \n';
  });
  const table = file.length;
  file += `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}`;
  file += `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${table}\n%%EOF\n`;
  return Buffer.from(file, 'latin1');
}

/** Plain lines, the first one large: enough for whatever has to be downloaded or shown. */
export const pdf = (...pages: string[][]): Buffer =>
  drawnPdf(
    pages.map(lines => {
      const text = lines.map((line, i) => `${written(line, i ? 12 : 20)} 0 ${i ? -20 : -36} Td`).join('\n');
      return `BT 56 770 Td\n${text}\nET`;
    }),
  );
