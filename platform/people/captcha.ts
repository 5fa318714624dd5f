import { crc32, deflateSync } from 'node:zlib';

/** The characters that users must type from the picture. It's always the same, so that tests know them. */
export const CAPTCHA = 'k7m4p';

/** Each character as five by seven squares. */
const GLYPHS: Record<string, string[]> = {
  k: ['#....', '#..#.', '#.#..', '##...', '#.#..', '#..#.', '#...#'],
  '7': ['#####', '....#', '...#.', '..#..', '..#..', '.#...', '.#...'],
  m: ['.....', '##.#.', '#.#.#', '#.#.#', '#.#.#', '#...#', '#...#'],
  '4': ['...#.', '..##.', '.#.#.', '#..#.', '#####', '...#.', '...#.'],
  p: ['.....', '####.', '#...#', '####.', '#....', '#....', '#....'],
};
/** The size of the picture and of the squares that the characters are made of, in pixels. */
const [WIDTH, HEIGHT, SQUARE] = [190, 60, 5];

function pngChunk(type: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type), data]);
  const frame = Buffer.alloc(8 + body.length);
  frame.writeUInt32BE(data.length, 0);
  body.copy(frame, 4);
  frame.writeUInt32BE(crc32(body), 4 + body.length);
  return frame;
}

/** The captcha as a Base64 PNG. Each `variant` draws the characters at other heights and other lines across them. */
export function captchaImage(variant: number): string {
  // In a PNG each row of pixels begins with one more byte, which is 0 here: the row isn't filtered.
  const rows = Array.from({ length: HEIGHT }, () => Buffer.alloc(WIDTH + 1, 245).fill(0, 0, 1));
  const setPixel = (x: number, y: number, grey: number) => {
    if (x >= 0 && x < WIDTH && y >= 0 && y < HEIGHT) rows[y][x + 1] = grey;
  };
  const drawSquare = (left: number, top: number) => {
    for (let x = 0; x < SQUARE; x++) for (let y = 0; y < SQUARE; y++) setPixel(left + x, top + y, 40);
  };
  [...CAPTCHA].forEach((character, i) => {
    const left = 14 + i * 34;
    const top = 10 + ((i * 7 + variant * 5) % 12);
    GLYPHS[character].forEach((line, row) =>
      [...line].forEach((mark, column) => {
        if (mark === '#') drawSquare(left + column * SQUARE, top + row * SQUARE);
      }),
    );
  });
  // Two wavy lines across the characters.
  for (const line of [0, 1]) for (let x = 0; x < WIDTH; x++) setPixel(x, Math.round(30 + 18 * Math.sin(x / 23 + variant + line * 2)), 120);

  const header = Buffer.alloc(13);
  header.writeUInt32BE(WIDTH, 0);
  header.writeUInt32BE(HEIGHT, 4);
  header.writeUInt8(8, 8); // 8 bits for each pixel; the colour type stays 0, which is grey
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
  return Buffer.concat([
    signature,
    pngChunk('IHDR', header),
    pngChunk('IDAT', deflateSync(Buffer.concat(rows))),
    pngChunk('IEND', Buffer.alloc(0)),
  ]).toString('base64');
}
