import { LEFT, RIGHT, Sheet, wrap } from './pdf-sheet';

const SIZE = 19;
const LINE = 26;

/** What a loan costs, in letters that can be read on a phone without making them larger. What is paid back stands out. */
export function statementPdf(about: string, facts: Record<string, string>, total: string): Buffer {
  const sheet = new Sheet();
  sheet.write('Key fact statement', LEFT, { bold: true, size: 28 });
  sheet.y -= 34;
  sheet.write(about, LEFT, { size: SIZE });
  sheet.y -= 48;
  for (const [label, value] of Object.entries(facts)) {
    const bold = label === total;
    const [labels, values] = [wrap(label, 250, SIZE, bold), wrap(value, 230, SIZE, bold)];
    sheet.need(LINE * Math.max(labels.length, values.length));
    sheet.rule(14);
    sheet.y -= 12;
    labels.forEach((text, n) => sheet.write(text, LEFT, { bold, size: SIZE, y: sheet.y - LINE * n }));
    values.forEach((text, n) => sheet.write(text, RIGHT, { bold, size: SIZE, right: true, y: sheet.y - LINE * n }));
    sheet.y -= LINE * Math.max(labels.length, values.length) + 10;
  }
  return sheet.done(about);
}
