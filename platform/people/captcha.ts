import { crc32, deflateSync } from 'node:zlib';

export const CAPTCHA = 'k7m4p';

/** Five by seven dots for each sign. */
const SIGNS: Record<string, string[]> = {
  k: ['#....', '#..#.', '#.#..', '##...', '#.#..', '#..#.', '#...#'],
  '7': ['#####', '....#', '...#.', '..#..', '..#..', '.#...', '.#...'],
  m: ['.....', '##.#.', '#.#.#', '#.#.#', '#.#.#', '#...#', '#...#'],
  '4': ['...#.', '..##.', '.#.#.', '#..#.', '#####', '...#.', '...#.'],
  p: ['.....', '####.', '#...#', '####.', '#....', '#....', '#....'],
};
const [WIDTH, HEIGHT, DOT] = [190, 60, 5];

function part(type: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type), data]);
  const frame = Buffer.alloc(8 + body.length);
  frame.writeUInt32BE(data.length, 0);
  body.copy(frame, 4);
  frame.writeUInt32BE(crc32(body), 4 + body.length);
  return frame;
}

/** A picture of the captcha as Base64 PNG. Each turn draws it anew: other heights, other lines across. */
export function captchaImage(turn: number): string {
  const rows = Array.from({ length: HEIGHT }, () => Buffer.alloc(WIDTH + 1, 245).fill(0, 0, 1));
  const ink = (x: number, y: number, grey: number) => {
    if (x >= 0 && x < WIDTH && y >= 0 && y < HEIGHT) rows[y][x + 1] = grey;
  };
  [...CAPTCHA].forEach((sign, i) => {
    const [left, top] = [14 + i * 34, 10 + ((i * 7 + turn * 5) % 12)];
    SIGNS[sign].forEach((line, y) =>
      [...line].forEach((dot, x) => {
        if (dot === '#') for (let d = 0; d < DOT * DOT; d++) ink(left + x * DOT + (d % DOT), top + y * DOT + Math.floor(d / DOT), 40);
      }),
    );
  });
  for (let x = 0; x < WIDTH; x++) for (const line of [0, 1]) ink(x, Math.round(30 + 18 * Math.sin(x / 23 + turn + line * 2)), 120);

  const header = Buffer.alloc(13);
  header.writeUInt32BE(WIDTH, 0);
  header.writeUInt32BE(HEIGHT, 4);
  header.writeUInt8(8, 8); // bits for each dot, which are grey
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
  return Buffer.concat([
    signature,
    part('IHDR', header),
    part('IDAT', deflateSync(Buffer.concat(rows))),
    part('IEND', Buffer.alloc(0)),
  ]).toString('base64');
}
