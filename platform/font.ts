import { readFileSync } from 'node:fs';
import { deflateSync, inflateSync } from 'node:zlib';
import { create, type Font } from 'fontkit';

const PACKAGES = new URL('../node_modules/', import.meta.url);

function packed(content: Buffer | string, more = ''): string {
  const stream = deflateSync(content).toString('latin1');
  return `<< /Length ${stream.length} /Filter /FlateDecode ${more}>>\nstream\n${stream}\nendstream`;
}
const hex = (value: number): string => value.toString(16).padStart(4, '0');

/** The font inside a file for the web, which has each table packed for itself. */
function unpacked(file: Buffer): Buffer {
  const count = file.readUInt16BE(12);
  const head = Buffer.alloc(12 + 16 * count);
  file.copy(head, 0, 4, 8);
  head.writeUInt16BE(count, 4);
  const tables = [head];
  let place = head.length;
  for (let i = 0; i < count; i++) {
    const entry = 44 + 20 * i;
    const [from, size, length] = [4, 8, 12].map(at => file.readUInt32BE(entry + at));
    const table = file.subarray(from, from + size);
    const whole = Buffer.alloc(Math.ceil(length / 4) * 4);
    (size < length ? inflateSync(table) : table).copy(whole);
    file.copy(head, 12 + 16 * i, entry, entry + 4);
    file.copy(head, 16 + 16 * i, entry + 16, entry + 20);
    head.writeUInt32BE(place, 20 + 16 * i);
    head.writeUInt32BE(length, 24 + 16 * i);
    tables.push(whole);
    place += whole.length;
  }
  return Buffer.concat(tables);
}

/** A font that goes along with a document, so that a name keeps its accents in every reader and printer. */
export class PdfFont {
  private readonly glyphs = new Map<number, number>();
  /** Of each glyph, in thousandths of the font's size. */
  protected readonly widths: number[];
  private readonly name: string;
  /** What describes the font, and the font itself. */
  private readonly parts: [descriptor: string, file: string];
  protected letters?: string;

  constructor(path: string, file: Buffer = readFileSync(new URL(path, PACKAGES))) {
    this.name = path.replace(/^.*\/|\.\w+$/g, '');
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
  /** Which letters a glyph stands for. */
  protected lettersOf(): [glyph: number, codes: number[]][] {
    return [...new Map([...this.glyphs].reverse().map(([code, glyph]) => [glyph, [code]]))];
  }
  /** The same for whoever searches or copies. */
  private meanings(): string {
    const letters = this.lettersOf();
    const blocks = Array.from({ length: Math.ceil(letters.length / 100) }, (_, i) => letters.slice(100 * i, 100 * i + 100));
    return [
      '/CIDInit /ProcSet findresource begin 12 dict begin begincmap /CMapName /Letters def /CMapType 2 def',
      '1 begincodespacerange <0000> <ffff> endcodespacerange',
      ...blocks.map(
        block =>
          `${block.length} beginbfchar\n${block.map(([glyph, codes]) => `<${hex(glyph)}> <${codes.map(hex).join('')}>`).join('\n')}\nendbfchar`,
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
  protected advance = (glyph: number): number => this.widths[glyph] ?? this.widths.at(-1)!;

  /** Draws a text where the page is writing: `<0024…> Tj`. */
  text(text: string, _size: number): string {
    return `<${this.glyphsOf(text).map(hex).join('')}> Tj`;
  }
  widthOf(text: string, size: number): number {
    return (this.glyphsOf(text).reduce((sum, glyph) => sum + this.advance(glyph), 0) * size) / 1000;
  }

  /** What a document needs of it, as its objects from that number on. */
  objects(first: number): string[] {
    const [descriptor, file] = this.parts;
    const base = `/Type /Font /BaseFont /${this.name}`;
    const system = '/CIDSystemInfo << /Registry (Adobe) /Ordering (Identity) /Supplement 0 >>';
    return [
      `<< ${base} /Subtype /Type0 /Encoding /Identity-H /DescendantFonts [${first + 1} 0 R] /ToUnicode ${first + 4} 0 R >>`,
      `<< ${base} /Subtype /CIDFontType2 ${system} /FontDescriptor ${first + 2} 0 R /CIDToGIDMap /Identity /W [0 [${this.widths.join(' ')}]] >>`,
      `<< /Type /FontDescriptor /FontName /${this.name} ${descriptor} /FontFile2 ${first + 3} 0 R >>`,
      file,
      (this.letters ??= packed(this.meanings())),
    ];
  }
}

/** A script whose letters join, change places and stand on one another, as those of Hindi do. */
export class JoinedFont extends PdfFont {
  private readonly shaper: Font;
  /** What its joined glyphs have stood for so far. */
  private readonly joined = new Map<number, number[]>();

  constructor(path: string) {
    const file = readFileSync(new URL(path, PACKAGES));
    super(path, unpacked(file));
    this.shaper = create(file) as Font;
  }

  private shaped(text: string) {
    const { glyphs, positions } = this.shaper.layout(text);
    const scale = 1000 / this.shaper.unitsPerEm;
    return positions.map(({ xAdvance, xOffset, yOffset }, i) => {
      const { id, codePoints } = glyphs[i];
      if (codePoints.length) this.joined.set(id, codePoints);
      return { id, advance: xAdvance * scale, right: xOffset * scale, up: yOffset * scale };
    });
  }
  protected override lettersOf(): [glyph: number, codes: number[]][] {
    return [...new Map([...super.lettersOf(), ...this.joined])];
  }
  override text(text: string, size: number): string {
    const drawn = this.shaped(text).map(({ id, advance, right, up }) => {
      // The page itself goes on by the glyph's own width.
      const back = right + this.advance(id) - advance;
      return `${((up * size) / 1000).toFixed(2)} Ts [${-right.toFixed(1)} <${hex(id)}> ${back.toFixed(1)}] TJ`;
    });
    return [...drawn, '0 Ts'].join(' ');
  }
  override widthOf(text: string, size: number): number {
    return (this.shaped(text).reduce((sum, { advance }) => sum + advance, 0) * size) / 1000;
  }
  override objects(first: number): string[] {
    // A document made later may join other letters.
    this.letters = undefined;
    return super.objects(first);
  }
}
