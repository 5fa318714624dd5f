import { storage } from './storage';
import { allWords, translate, useHostedWords } from './words';

const entry = (word: string, ...texts: [language: string, value: string][]) => ({
  word,
  variants: texts.map(([language, value]) => ({ language, value })),
});

describe('words', () => {
  beforeEach(() => {
    useHostedWords([
      entry('cancel', ['en', 'Cancel'], ['hi', 'रद्द करें']),
      entry('cancel', ['en', 'Never seen']),
      entry('english-only', ['en', 'English only']),
      entry('no-text', ['en', '']),
      entry('5', ['en', 'Five']),
      entry('left', ['en', '{count} of {all} left']),
      { word: 'no-variants' } as never,
    ]);
  });

  it.each<[string, unknown, unknown, string?]>([
    ['the first entry of a key', 'cancel', 'Cancel'],
    ['in the chosen language', 'cancel', 'रद्द करें', 'hi'],
    ['never in another language', 'english-only', 'english-only', 'hi'],
    ['an unknown key as itself', 'unheard-of', 'unheard-of'],
    ['an empty text as the key', 'no-text', 'no-text'],
    ['an entry without texts as the key', 'no-variants', 'no-variants'],
    ['a number', 5, 'Five'],
    ['nothing', undefined, undefined],
    ['a state that is new, in plain words', 'PARTLY_SHIPPED', 'Partly shipped'],
  ])('shows %s', (_, key, text, language) => {
    if (language) storage.setText('languageCode', language);
    expect(translate(key)).toBe(text);
  });

  it('puts values into a text and leaves unknown places alone', () => {
    expect(translate('left', { count: 2 })).toBe('2 of {all} left');
    for (const all of [undefined, '', NaN]) expect(translate('left', { count: 0, all })).toBe('0 of … left');
  });

  it.each<[string, unknown]>([
    ['is missing', null],
    ['is a refusal', { message: 'refused' }],
    ['lacks a word', []],
  ])("brings the app's own texts when the hosted list %s, in the language of the moment", async (_, list) => {
    useHostedWords(list as never);
    await allWords();
    expect([translate('cancel'), translate('search-for')]).toEqual(['Cancel', 'Search for']);
    storage.setText('languageCode', 'hi');
    await allWords();
    expect(translate('search-for')).toBe('खोजें:');
  });
});
