import { storage } from './storage';
import { loadAllWords, translate, storeHostedWords } from './words';

const entry = (word: string, ...texts: [language: string, value: string][]) => ({
  word,
  variants: texts.map(([language, value]) => ({ language, value })),
});

describe('words', () => {
  beforeEach(() => {
    storeHostedWords([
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
    ['an unknown status as readable text', 'PARTLY_SHIPPED', 'Partly shipped'],
  ])('shows %s', (_, key, text, language) => {
    if (language) storage.setText('languageCode', language);
    expect(translate(key)).toBe(text);
  });

  it('fills in the values and leaves unknown placeholders unchanged', () => {
    expect(translate('left', { count: 2 })).toBe('2 of {all} left');
    for (const all of [undefined, '', NaN]) expect(translate('left', { count: 0, all })).toBe('0 of … left');
  });

  it.each<[string, unknown]>([
    ['is missing', null],
    ['is an error message', { message: 'refused' }],
    ['lacks a word', []],
  ])("uses the app's own texts in the current language when the hosted list %s", async (_, list) => {
    storeHostedWords(list as never);
    await loadAllWords();
    expect([translate('cancel'), translate('search-for')]).toEqual(['Cancel', 'Search for']);
    storage.setText('languageCode', 'hi');
    await loadAllWords();
    expect(translate('search-for')).toBe('खोजें:');
  });
});
