/** Letters that aren't a plain one with a mark. */
const PLAIN: Record<string, string> = { đ: 'd', Đ: 'D', ł: 'l', Ł: 'L', ı: 'i', œ: 'oe', Œ: 'OE', '’': "'", '–': '-' };

/** What the built-in fonts can write, ready for a page. Letters of other alphabets lose their marks, or go. */
export const pdfText = (text: string): string =>
  [...text.normalize('NFC')]
    .map(sign => (/[\x20-\x7e\xa0-\xff]/.test(sign) ? sign : (PLAIN[sign] ?? sign.normalize('NFD').replace(/[^\x20-\x7e]/g, ''))))
    .join('')
    .replace(/[\\()]/g, '\\$&');

/** A document of A4 pages out of what is drawn on each: `/F1 12 Tf (text) Tj`, with /F2 for bold letters. */
export function drawnPdf(contents: readonly string[]): Buffer {
  const FIRST = 5;
  const font = (name: string) => `<< /Type /Font /Subtype /Type1 /BaseFont /${name} /Encoding /WinAnsiEncoding >>`;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Kids [${contents.map((_, i) => `${FIRST + 2 * i} 0 R`).join(' ')}] /Count ${contents.length} >>`,
    font('Helvetica'),
    font('Helvetica-Bold'),
    ...contents.flatMap((content, i) => [
      `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents ${FIRST + 2 * i + 1} 0 R /Resources << /Font << /F1 3 0 R /F2 4 0 R >> >> >>`,
      `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
    ]),
  ];
  let file = '%PDF-1.4\n';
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
      const text = lines.map((line, i) => `/F1 ${i ? 12 : 20} Tf (${pdfText(line)}) Tj 0 ${i ? -20 : -36} Td`).join('\n');
      return `BT 56 770 Td\n${text}\nET`;
    }),
  );
