import { storage } from './storage';
import { translate } from './words';

const entry = (word: string, ...texts: [language: string, value: string][]) => ({
  word,
  variants: texts.map(([language, value]) => ({ language, value })),
});

describe('words', () => {
  beforeEach(() => {
    localStorage.clear();
    storage.setRecord('languageJSON', [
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
  ])('shows %s', (_, key, text, language) => {
    if (language) storage.setText('languageCode', language);
    expect(translate(key)).toBe(text);
  });

  it('puts values into a text and leaves unknown places alone', () => {
    expect(translate('left', { count: 2 })).toBe('2 of {all} left');
  });

  it.each([null, 'not JSON', '{"message":"refused"}'])('shows keys when %s is stored, and the words once they arrive', text => {
    localStorage.removeItem('languageJSON');
    if (text) localStorage.setItem('languageJSON', text);
    expect(translate('cancel')).toBe('cancel');
    storage.setRecord('languageJSON', [entry('cancel', ['en', 'Stop'])]);
    expect(translate('cancel')).toBe('Stop');
  });
});
