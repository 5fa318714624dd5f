import { expect, it } from 'vitest';
import { areas, wordsList } from './words';

it('every word has an English and a Hindi text of its own', () => {
  const wrong = Object.values(areas).flatMap(words =>
    Object.entries(words)
      .filter(([, [english, hindi]]) => !english?.trim() || !hindi?.trim())
      .map(([key]) => key),
  );
  expect(wrong).toEqual([]);
  expect(new Set(wordsList.map(w => w.word)).size).toBe(wordsList.length);
});

it('a text keeps the same values in every language', () => {
  const values = (text: string) => (text.match(/\{\w+\}/g) ?? []).sort().join();
  expect(wordsList.filter(w => new Set(w.variants.map(v => values(v.value))).size > 1).map(w => w.word)).toEqual([]);
});
