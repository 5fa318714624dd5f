import { PdfFont } from './font';

/** What pages write with: /F1 and, in bold letters, /F2. */
export const FONTS = [new PdfFont('LiberationSans-Regular'), new PdfFont('LiberationSans-Bold')] as const;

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
      const text = lines.map((line, i) => `/F1 ${i ? 12 : 20} Tf ${FONTS[0].text(line)} Tj 0 ${i ? -20 : -36} Td`).join('\n');
      return `BT 56 770 Td\n${text}\nET`;
    }),
  );
