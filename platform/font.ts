import { readFileSync } from 'node:fs';
import { deflateSync } from 'node:zlib';

const FOLDER = new URL('../node_modules/pdfjs-dist/standard_fonts/', import.meta.url);

function packed(content: Buffer | string, more = ''): string {
  const stream = deflateSync(content).toString('latin1');
  return `<< /Length ${stream.length} /Filter /FlateDecode ${more}>>\nstream\n${stream}\nendstream`;
}
const hex = (value: number): string => value.toString(16).padStart(4, '0');

/** A font that goes along with a document, so that a name keeps its accents in every reader and printer. */
export class PdfFont {
  private readonly glyphs = new Map<number, number>();
  /** Of each glyph, in thousandths of the font's size. */
  private readonly widths: number[];
  /** All but the first object, which names those that follow it. */
  private readonly parts: string[];

  constructor(private readonly name: string) {
    const file = readFileSync(new URL(`${name}.ttf`, FOLDER));
    const table = (tag: string): Buffer => {
      let at = 12;
      while (file.toString('latin1', at, at + 4) !== tag) at += 16;
      const from = file.readUInt32BE(at + 8);
      return file.subarray(from, from + file.readUInt32BE(at + 12));
    };
    const [head, lines, advances] = [table('head'), table('hhea'), table('hmtx')];
    const scaled = (value: number) => Math.round((value * 1000) / head.readUInt16BE(18));
    this.widths = Array.from({ length: lines.readUInt16BE(34) }, (_, i) => scaled(advances.readUInt16BE(4 * i)));
    this.readGlyphs(table('cmap'));

    const [top, bottom] = [4, 6].map(at => scaled(lines.readInt16BE(at)));
    const box = [36, 38, 40, 42].map(at => scaled(head.readInt16BE(at))).join(' ');
    this.parts = [
      `/FontBBox [${box}] /Flags 32 /ItalicAngle 0 /Ascent ${top} /Descent ${bottom} /CapHeight ${top} /StemV 80`,
      packed(file, `/Length1 ${file.length} `),
      packed(this.meanings()),
    ];
  }
  /** The font's own list: runs of letters whose glyphs follow one another, or stand in a list further down. */
  private readGlyphs(cmap: Buffer): void {
    const entries = Array.from({ length: cmap.readUInt16BE(2) }, (_, i) => 4 + 8 * i);
    const unicode = entries.find(at => cmap.readUInt32BE(at) === 0x30001)!;
    const map = cmap.subarray(cmap.readUInt32BE(unicode + 4));
    const size = map.readUInt16BE(6);
    for (let run = 14; run < 14 + size; run += 2) {
      const [first, shift, list] = [1, 2, 3].map(n => map.readUInt16BE(run + 2 + n * size));
      for (let code = first; code <= map.readUInt16BE(run) && code < 0xffff; code++) {
        const glyph = list ? map.readUInt16BE(run + 2 + 3 * size + list + 2 * (code - first)) : code;
        if (glyph) this.glyphs.set(code, (glyph + shift) & 0xffff);
      }
    }
  }
  /** Which letter a glyph stands for, for whoever searches or copies. */
  private meanings(): string {
    const letters = [...new Map([...this.glyphs].reverse().map(([code, glyph]) => [glyph, code]))];
    const blocks = Array.from({ length: Math.ceil(letters.length / 100) }, (_, i) => letters.slice(100 * i, 100 * i + 100));
    return [
      '/CIDInit /ProcSet findresource begin 12 dict begin begincmap /CMapName /Letters def /CMapType 2 def',
      '1 begincodespacerange <0000> <ffff> endcodespacerange',
      ...blocks.map(
        block => `${block.length} beginbfchar\n${block.map(([glyph, code]) => `<${hex(glyph)}> <${hex(code)}>`).join('\n')}\nendbfchar`,
      ),
      'endcmap end end',
    ].join('\n');
  }

  private glyphsOf(text: string): number[] {
    return [...text.normalize('NFC')].flatMap(sign => {
      const whole = this.glyphs.get(sign.codePointAt(0)!);
      if (whole) return whole;
      // Of several marks on a letter one may be known; what has no picture at all is left out, the rest is a box.
      const [letter, ...marks] = sign.normalize('NFD');
      const plainer = [...marks.map(mark => (letter + mark).normalize('NFC')), letter];
      return plainer.map(s => this.glyphs.get(s.codePointAt(0)!)).find(Boolean) ?? (/[\p{C}\p{M}]/u.test(sign) ? [] : 0);
    });
  }
  /** A text as a page writes it: `<0024…> Tj`. */
  text = (text: string): string => `<${this.glyphsOf(text).map(hex).join('')}>`;
  widthOf = (text: string, size: number): number =>
    (this.glyphsOf(text).reduce((sum, glyph) => sum + (this.widths[glyph] ?? this.widths.at(-1)!), 0) * size) / 1000;

  /** What a document needs of it, as its objects from that number on. */
  objects(first: number): string[] {
    const [descriptor, file, meanings] = this.parts;
    const base = `/Type /Font /BaseFont /${this.name}`;
    const system = '/CIDSystemInfo << /Registry (Adobe) /Ordering (Identity) /Supplement 0 >>';
    return [
      `<< ${base} /Subtype /Type0 /Encoding /Identity-H /DescendantFonts [${first + 1} 0 R] /ToUnicode ${first + 4} 0 R >>`,
      `<< ${base} /Subtype /CIDFontType2 ${system} /FontDescriptor ${first + 2} 0 R /CIDToGIDMap /Identity /W [0 [${this.widths.join(' ')}]] >>`,
      `<< /Type /FontDescriptor /FontName /${this.name} ${descriptor} /FontFile2 ${first + 3} 0 R >>`,
      file,
      meanings,
    ];
  }
}
