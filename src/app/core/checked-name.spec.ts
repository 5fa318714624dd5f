import { atFirstSight, imitatesLetters, isNamesake } from './checked-name';

it.each([
  ['Kaveri Agr0 Exports', true],
  ['Kaveri Agro Exports Pvt. Ltd.', true],
  ['KaveriAgro Exports (P) Limited', true],
  ['Kaveri Agro Exports of Chennai', true],
  ['M/s Kaveri Agro Exports', true],
  ['Kaveri Agro', true],
  ['Kaveri Agro Export', true],
  ['Kaveri Agro Exporters', true],
  ['Kaveri Exports Agro', true],
  ['Kavery Agro Exports', true],
  ['Kaveri Argo Exports', true],
  ['Kaveris Agro Export Co', true],
  ['Kaveri Agro International Exports', true],
  ['Kaveri International', false],
  ['Kaveri', false],
  ['Kaveri Agro Imports', false],
  ['Kaveri Agro Exportstation', false],
])('“%s” passes for Kaveri Agro Exports: %s', (name, isOne) => {
  expect([isNamesake(name, 'Kaveri Agro Exports'), isNamesake('Kaveri Agro Exports', name)]).toEqual([isOne, isOne]);
});

it.each(['ꓜꓳꓡꓔꓣꓮ', 'ᴢᴏʟᴛʀᴀ', 'Zoǀtra', 'Kaveri Aɡro', 'Kаveri Agro', 'Wayanad Hiاا Produce', 'Kaveri Agro ꪜ', 'Kaveri Agro 𐄂'])(
  '“%s” only imitates letters',
  name => {
    expect(imitatesLetters(name)).toBe(true);
  },
);
it.each([
  'Əliyev Ticarət',
  'Ağaoğlu Gıda',
  'Đồng Xoài Điều',
  'Балтика 3',
  'Ελιά & Σία',
  'कावेरी एग्रो',
  'قصر البركة',
  '三井物産（株）',
  'ABC株式会社',
  'M+S Co.',
])('“%s” is a name', name => {
  expect(imitatesLetters(name)).toBe(false);
});
it('a name in capitals of another alphabet is the same at first sight', () => {
  expect(atFirstSight('ТЕХСОМ')).toBe(atFirstSight('Texcom'));
});
