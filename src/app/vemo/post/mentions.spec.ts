import {
  constructAnchorTag,
  applyEdit,
  insertMention,
  type Mentioned,
  commentPieces,
  possibleMentions,
  type CommentDraft,
} from './mentions';

const business = (organization_name: string): Mentioned => ({ organization_name, _id: 'p1', organization_id: 'o1' });
const EMPTY: CommentDraft = { text: '', tags: [] };
/** Types at the end of the text; each part arrives in one input event. */
const type = (written: CommentDraft, ...parts: string[]): CommentDraft =>
  parts.reduce((now, part) => applyEdit(now, now.text + part, now.text.length + part.length), written);
const choose = (written: CommentDraft, name: string) =>
  insertMention(written, possibleMentions(written, written.text.length)[0], business(name));

it('replaces the typed name with the chosen business', () => {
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
  ['after an "@" that starts no mention', ['5 MT @ 500, ask @Ac'], 'Ac'],
])('finds the name to search for when it is typed %s', (_, parts, query) => {
  const written = type(EMPTY, ...parts);
  expect(possibleMentions(written, written.text.length)[0]).toMatchObject({ query });
});

it('moves mentions with the text before them, and turns a changed one into plain text', () => {
  const acme = choose(type(EMPTY, '@ac'), 'Acme Trading Co');
  const both = choose(type(acme, 'and @be'), 'Beta');
  expect(both.text).toBe('@Acme_Trading Co and @Beta ');
  const later = applyEdit(both, 'Dear ' + both.text, 5);
  expect(later.tags.map(tag => later.text.slice(tag.index, tag.endIndex))).toEqual(['@Acme_Trading Co ', '@Beta ']);
  // The keyboard corrects a word inside the first name.
  const corrected = applyEdit(later, later.text.replace('Trading', 'Trailing'), 'Dear @Acme_Trailing'.length);
  expect(corrected.tags.map(tag => corrected.text.slice(tag.index, tag.endIndex))).toEqual(['@Beta ']);
  // The keyboard corrects the first word, while the cursor stays at the end.
  const greeted = applyEdit(later, later.text.replace('Dear', 'Hello'), later.text.length + 1);
  expect(greeted.tags.map(tag => greeted.text.slice(tag.index, tag.endIndex))).toEqual(['@Acme_Trading Co ', '@Beta ']);
});

it('offers other businesses when the space after a mention is deleted, and drops the mention with the next letter', () => {
  const written = choose(type(EMPTY, 'Hi @ac'), 'Acme Trading Co');
  const shorter = (now: CommentDraft) => applyEdit(now, now.text.slice(0, -1), now.text.length - 1);
  const once = shorter(written);
  const [search] = possibleMentions(once, once.text.length, true);
  expect(search.query).toBe('Acme Trading Co');
  expect(insertMention(once, search, business('Beta'))).toMatchObject({ text: 'Hi @Beta ', tags: [{ index: 3, endIndex: 9 }] });
  const twice = shorter(once);
  expect(twice.tags).toEqual([]);
  expect(possibleMentions(twice, twice.text.length, true).map(s => s.query)).toContain('Acme Trading C');
});

it('keeps the text after a mention that is inserted in the middle', () => {
  const written = applyEdit(type(EMPTY, 'Ask  please'), 'Ask @be please', 7);
  expect(insertMention(written, possibleMentions(written, 7)[0], business('Beta')).text).toBe('Ask @Beta please');
});

it('links each mention once in the stored markup, even if one name begins with another', () => {
  const acme = choose(type(EMPTY, '@ac'), 'Acme');
  const written = type(choose(type(acme, '@ac'), 'Acme Foods & "Sons"'), '<b>5</b>');
  const anchor = (name: string, text: string) =>
    `<a class="text-primary not-text-weight-600 mention" routerLink="/business/p1/${name}">@${text}</a>`;
  const stored = constructAnchorTag(written);
  expect(stored).toBe(
    `${anchor('acme', 'Acme')} ${anchor('acme-foods-&amp;-&quot;sons&quot;', 'Acme Foods &amp; &quot;Sons&quot;')} <b>5</b>`,
  );
  expect(commentPieces(stored).map(piece => piece.text)).toEqual(['@Acme', ' ', '@Acme Foods & "Sons"', ' 5']);
});

it.each([
  ['<img src=x onerror=alert(1)>Hi', [{ text: 'Hi' }]],
  ['<script>alert(1)</script>', [{ text: 'alert(1)' }]],
  ['<a class="mention" routerLink="/logout">@Acme</a>', [{ text: '@Acme' }]],
  ['<a routerLink="/business/../menu">x</a> 3 < 5', [{ text: 'x' }, { text: ' 3 < 5' }]],
  ['<a routerLink="/business/p1/acme" onclick="alert(1)">@Acme</a>', [{ text: '@Acme', link: ['/business', 'p1', 'acme'] }]],
])('shows only the text and the mentions of %s', (stored, shown) => {
  expect(commentPieces(stored)).toEqual(shown);
});
