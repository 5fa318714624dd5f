import { existsSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

const root = fileURLToPath(new URL('../..', import.meta.url));
/** The path of a drawing, among the app's own or in the package that it comes from. */
const drawingPath = (file: string): string | undefined =>
  [
    `src/assets/${file}.svg`,
    `${file.replace('flags/', 'node_modules/circle-flags/flags/')}.svg`,
    `${file.replace('icons/', 'node_modules/ionicons/dist/svg/')}.svg`,
  ]
    .map(path => root + path)
    .find(path => existsSync(path));
const readDrawing = (file: string): string => readFileSync(drawingPath(file)!, 'utf8');
const embedded = (file: string): string => `data:image/svg+xml;base64,${Buffer.from(readDrawing(file)).toString('base64')}`;

const frame = (content: string, background = '#17351A'): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 640 320"><path fill="${background}" d="M0 0h640v320H0z"/>${content}</svg>`;

/** An icon as part of a drawing, in the given place and size. */
const icon = (name: string, x: number, y: number, size: number, colour: string): string =>
  readDrawing(`icons/${name}`)
    .replace(/<svg([^>]*)>/, (_, attributes: string) => {
      const box = /viewBox="[^"]*"/.exec(attributes)?.[0] ?? 'viewBox="0 0 512 512"';
      return `<svg ${box} x="${x}" y="${y}" width="${size}" height="${size}" fill="${colour}" stroke="${colour}" color="${colour}">`;
    })
    .replace(/<title>.*?<\/title>/, '');

const flag = (country: string, x: number): string =>
  `<circle cx="${x + 34}" cy="118" r="38" fill="#fff"/><image href="${embedded(`flags/${country}`)}" x="${x}" y="84" width="68" height="68"/>`;

/** A picture of goods in transit: two flags, the vehicle between them, the cargo below. */
function lane(from: string, to: string, mode: string, goods: string): string {
  return frame(
    `<image href="${embedded(`goods/${goods}`)}" y="208" width="640" height="480" preserveAspectRatio="xMidYMin slice"/>` +
      '<path d="M0 208h640" stroke="#B9D3AC" stroke-width="4"/>' +
      '<path d="M152 118h118M370 118h118" stroke="#B9D3AC" stroke-width="5" stroke-linecap="round" stroke-dasharray="1 15"/>' +
      icon(`mode-${mode}`, 280, 78, 80, '#fff').replace(/ stroke="#fff"/, '') +
      flag(from, 64) +
      flag(to, 508),
  );
}

/** A picture of one icon on the brand's colour, with a dotted line running through. */
function sign(name: string): string {
  return frame(
    '<path d="M0 160h640" stroke="#14201A" stroke-width="5" stroke-linecap="round" stroke-dasharray="1 15"/>' +
      '<circle cx="320" cy="160" r="104" fill="#E8F2E3"/>' +
      icon(name, 260, 100, 120, '#17351A'),
    '#70A753',
  );
}

/** A picture of traded goods from above. */
function market(): string {
  const tile = (name: string, index: number): string => {
    const x = 16 + (index % 2) * 182;
    const y = 16 + Math.floor(index / 2) * 150;
    return (
      `<clipPath id="${name}"><rect x="${x}" y="${y}" width="176" height="144" rx="8"/></clipPath>` +
      `<image clip-path="url(#${name})" href="${embedded(`goods/${name}`)}" x="${x}" y="${y}" width="176" height="144" preserveAspectRatio="xMidYMid slice"/>`
    );
  };
  const tiles = ['turmeric', 'pepper', 'rice', 'cashew', 'cotton', 'steel'].map(tile).join('');
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 390 476">${tiles}</svg>`;
}

/** Draws "lane-in-ae-sea-turmeric", "sign-card-outline" or "market"; returns undefined for an unknown name. */
export function draw(name: string): string | undefined {
  if (name === 'market') return market();
  const [kind, ...rest] = name.split('-');
  if (kind === 'sign' && drawingPath(`icons/${rest.join('-')}`)) return sign(rest.join('-'));
  const [from, to, mode, goods] = rest;
  const parts = [`flags/${from}`, `flags/${to}`, `icons/mode-${mode}`, `goods/${goods}`];
  return kind === 'lane' && parts.every(drawingPath) ? lane(from, to, mode, goods) : undefined;
}
