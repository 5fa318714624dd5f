import { expect, it } from 'vitest';
import { choices } from './lists/master-lists';
import { reportReasons } from './lists/report-reasons';
import { units } from './lists/units';
import { wordFiles } from './words';
import { world } from './world';

const entries = Object.values(wordFiles).flatMap(words => Object.entries(words));

it('every word has an English and a Hindi text of its own', () => {
  expect(entries.filter(([, [english, hindi]]) => !english?.trim() || !hindi?.trim()).map(([key]) => key)).toEqual([]);
});

it('a text keeps the same values in every language', () => {
  const values = (text = '') => (text.match(/\{\w+\}/g) ?? []).sort().join();
  const differ = entries.filter(([, texts]) => new Set(texts.filter(Boolean).map(values)).size > 1);
  expect(differ.map(([key]) => key)).toEqual([]);
});

it('whatever a form offers has words', () => {
  world.begin();
  // Incoterms are the same everywhere, and no page shows the other two.
  const shown = choices.filter(({ list }) => !['incoterm', 'industry', 'tax-treatment'].includes(list));
  const offered = [
    ...shown.map(({ category_name }) => category_name),
    ...units.all().map(({ unit_description }) => unit_description),
    ...reportReasons.all().map(({ report_title }) => report_title),
  ];
  const known = new Set<string | undefined>(entries.map(([key]) => key));
  expect(offered.filter(name => !known.has(name))).toEqual([]);
});
