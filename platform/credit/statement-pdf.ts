import { LEFT, RIGHT, Sheet } from '../pdf-sheet';

const SIZE = 19;
const LINE = 26;

/** What a loan costs, in letters that can be read on a phone without making them larger. What is paid back stands out. */
export function statementPdf(about: string, facts: Record<string, string>, total: string): Buffer {
  const sheet = new Sheet();
  sheet.write('Key fact statement', LEFT, { bold: true, size: 28 });
  sheet.y += 34;
  sheet.write(about, LEFT, { size: SIZE });
  sheet.y += 48;
  for (const [label, value] of Object.entries(facts)) {
    const style = { bold: label === total, size: SIZE };
    const [labels, values] = [sheet.wrap(label, 245, style), sheet.wrap(value, 240, style)];
    sheet.need(LINE * Math.max(labels.length, values.length));
    sheet.rule(14);
    sheet.y += 12;
    labels.forEach((text, n) => sheet.write(text, LEFT, { ...style, y: sheet.y + LINE * n }));
    values.forEach((text, n) => sheet.write(text, RIGHT, { ...style, right: true, y: sheet.y + LINE * n }));
    sheet.y += LINE * Math.max(labels.length, values.length) + 10;
  }
  return sheet.done(about);
}
