import { expect, it } from 'vitest';
import { wordFiles } from './words';

const entries = Object.values(wordFiles).flatMap(words => Object.entries(words));

it('every word has an English and a Hindi text of its own', () => {
  expect(entries.filter(([, [english, hindi]]) => !english?.trim() || !hindi?.trim()).map(([key]) => key)).toEqual([]);
});

it('a text keeps the same values in every language', () => {
  const values = (text = '') => (text.match(/\{\w+\}/g) ?? []).sort().join();
  const differ = entries.filter(([, texts]) => new Set(texts.filter(Boolean).map(values)).size > 1);
  expect(differ.map(([key]) => key)).toEqual([]);
});
