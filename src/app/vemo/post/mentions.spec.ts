import { constructAnchorTag, edited, mention, type Mentioned, pieces, searches, type Written } from './mentions';

const business = (organization_name: string): Mentioned => ({ organization_name, _id: 'p1', organization_id: 'o1' });
const EMPTY: Written = { text: '', tags: [] };
/** Types at the end, each part as one delivery of the keyboard. */
const type = (written: Written, ...parts: string[]): Written =>
  parts.reduce((now, part) => edited(now, now.text + part, now.text.length + part.length), written);
const choose = (written: Written, name: string) => mention(written, searches(written, written.text.length)[0], business(name));

it('a chosen business takes the place of what was typed for it', () => {
  const written = choose(type(EMPTY, 'Hi ', '@', 'a', 'c'), 'Acme Trading Co');
  expect(written).toMatchObject({
    text: 'Hi @Acme_Trading Co ',
    cursor: 20,
    tags: [{ protal_name: 'Acme_Trading Co', index: 3, endIndex: 20 }],
  });
});

it.each([
  ['letter by letter', ['@', 'T', 'r', '@', 'd'], 'Tr@d'],
  ['several letters at once', ['Hello @Acme Tra'], 'Acme Tra'],
  ['after an "@" that is none', ['5 MT @ 500, ask @Ac'], 'Ac'],
])('a name is looked for when it is typed %s', (_, parts, query) => {
  const written = type(EMPTY, ...parts);
  expect(searches(written, written.text.length)[0]).toMatchObject({ query });
});

it('mentions move with the text before them, and are given up once they are changed', () => {
  const acme = choose(type(EMPTY, '@ac'), 'Acme Trading Co');
  const both = choose(type(acme, 'and @be'), 'Beta');
  expect(both.text).toBe('@Acme_Trading Co and @Beta ');
  const later = edited(both, 'Dear ' + both.text, 5);
  expect(later.tags.map(tag => later.text.slice(tag.index, tag.endIndex))).toEqual(['@Acme_Trading Co ', '@Beta ']);
  // The keyboard corrects a word inside the first name.
  const corrected = edited(later, later.text.replace('Trading', 'Trailing'), 'Dear @Acme_Trailing'.length);
  expect(corrected.tags.map(tag => corrected.text.slice(tag.index, tag.endIndex))).toEqual(['@Beta ']);
  // It corrects the first word, and the cursor stays behind the last one.
  const greeted = edited(later, later.text.replace('Dear', 'Hello'), later.text.length + 1);
  expect(greeted.tags.map(tag => greeted.text.slice(tag.index, tag.endIndex))).toEqual(['@Acme_Trading Co ', '@Beta ']);
});

it('deleting the blank behind a mention offers others in its place, a further letter ends it', () => {
  const written = choose(type(EMPTY, 'Hi @ac'), 'Acme Trading Co');
  const shorter = (now: Written) => edited(now, now.text.slice(0, -1), now.text.length - 1);
  const once = shorter(written);
  const [search] = searches(once, once.text.length, true);
  expect(search.query).toBe('Acme Trading Co');
  expect(mention(once, search, business('Beta'))).toMatchObject({ text: 'Hi @Beta ', tags: [{ index: 3, endIndex: 9 }] });
  const twice = shorter(once);
  expect(twice.tags).toEqual([]);
  expect(searches(twice, twice.text.length, true).map(s => s.query)).toContain('Acme Trading C');
});

it('a mention in the middle keeps what follows it', () => {
  const written = edited(type(EMPTY, 'Ask  please'), 'Ask @be please', 7);
  expect(mention(written, searches(written, 7)[0], business('Beta')).text).toBe('Ask @Beta please');
});

it('the stored markup links each mention once, also where one name begins another', () => {
  const acme = choose(type(EMPTY, '@ac'), 'Acme');
  const written = type(choose(type(acme, '@ac'), 'Acme Foods & "Sons"'), '<b>5</b>');
  const anchor = (name: string, text: string) =>
    `<a class="text-primary not-text-weight-600 mention" routerLink="/business/p1/${name}">@${text}</a>`;
  const stored = constructAnchorTag(written);
  expect(stored).toBe(
    `${anchor('acme', 'Acme')} ${anchor('acme-foods-&amp;-&quot;sons&quot;', 'Acme Foods &amp; &quot;Sons&quot;')} <b>5</b>`,
  );
  expect(pieces(stored).map(piece => piece.text)).toEqual(['@Acme', ' ', '@Acme Foods & "Sons"', ' 5']);
});

it.each([
  ['<img src=x onerror=alert(1)>Hi', [{ text: 'Hi' }]],
  ['<script>alert(1)</script>', [{ text: 'alert(1)' }]],
  ['<a class="mention" routerLink="/logout">@Acme</a>', [{ text: '@Acme' }]],
  ['<a routerLink="/business/../menu">x</a> 3 < 5', [{ text: 'x' }, { text: ' 3 < 5' }]],
  ['<a routerLink="/business/p1/acme" onclick="alert(1)">@Acme</a>', [{ text: '@Acme', link: ['/business', 'p1', 'acme'] }]],
])('of %s only words and mentions have an effect', (stored, shown) => {
  expect(pieces(stored)).toEqual(shown);
});
