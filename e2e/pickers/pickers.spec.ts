import type { Page } from '@playwright/test';
import { INDIA } from '@app/core/ids';
import type { ModalKey } from '@app/core/modals';
import { countryOf } from '../../platform/lists/places';
import { units } from '../../platform/lists/units';
import { idOf } from '../../platform/world';
import { pressBack } from '../fixture';
import { expect, test } from '../overlays';

const KERALA = idOf('state', 17);
const COUNTRIES = 'GET ACC/countries';
const PORTS = 'GET NET/port/get-list';
const PARENTS = 'GET NET/sn-category/parent-categories';

/** Every picker: its inputs, the request behind its list, a search that finds one row, the taps that follow, and the result. */
const PICKERS: [
  key: ModalKey,
  inputs: object,
  call: string,
  search: string,
  taps: string[],
  result: Record<string, unknown> | unknown[],
][] = [
  ['CountryListPage', {}, COUNTRIES, 'reuni', ['Réunion'], { country_name: 'Réunion', country_code: 'RE' }],
  ['StateListPage', { countryId: INDIA }, 'GET ACC/states', 'keral', ['Kerala'], { state_name: 'Kerala' }],
  ['CityListPage', { countryId: INDIA, stateId: KERALA }, 'GET ACC/cities', 'kum', ['Kumily'], { city_name: 'Kumily' }],
  ['UnitListPage', {}, 'GET ACC/units', 'metric', ['MT'], { unit_code: 'MT' }],
  ['PortListPage', { heading: 'Port Of Source' }, PORTS, 'tutic', ['Tuticorin'], { name: 'Tuticorin', city: 'Thoothukudi' }],
  ['CountrySinglePage', {}, COUNTRIES, 'viet', ['Vietnam'], { country_name: 'Vietnam' }],
  ['CountryMultiplePage', {}, COUNTRIES, 'viet', ['Vietnam', 'Apply'], [{ _id: expect.any(String), country_name: 'Vietnam' }]],
  ['PortMultiplePage', { heading: 'Port Of Destination', country: [INDIA] }, PORTS, 'koc', ['Kochi', 'Apply'], [{ name: 'Kochi' }]],
  [
    'CategorySubcategoryMultiModelPage',
    {},
    PARENTS,
    'spic',
    ['Spices', 'Cumin'],
    { category: [{ category_name: 'Spices' }], sub_category: [{ category_name: 'Cumin' }] },
  ],
  ['BusinessCommonFilterPage', {}, COUNTRIES, 'viet', ['Vietnam', 'Apply'], { country: [{ country_name: 'Vietnam' }], category: [] }],
];
const rowsOf = (page: Page) => page.locator('ion-modal').last().getByRole('option');
/** Taps rows and buttons of the topmost picker by their text. */
async function tap(page: Page, ...names: string[]): Promise<void> {
  const picker = page.locator('ion-modal').last();
  for (const name of names)
    await picker
      .locator('[role=option] b, [role=tab], .btn')
      .filter({ hasText: new RegExp(`^\\s*${name}( \\d+)?\\s*$`) })
      .click();
}

for (const [key, inputs, call, search, taps, result] of PICKERS)
  test(`${key} loads again after an error, closes without a choice, and returns what was found`, async ({
    page,
    signIn,
    platform,
    overlays,
    look,
  }) => {
    await signIn('meena', '/invited-users');
    const picker = page.locator('ion-modal');
    const rows = picker.getByRole('option');
    platform.dev.failNext(call);
    const cancelled = overlays.modal(key, inputs);
    await picker.getByRole('button', { name: 'Try again' }).click();
    await expect(rows.nth(1)).toBeVisible();
    await look(`picker-${key}`);
    await picker.getByRole('button', { name: 'Close' }).click();
    expect(await cancelled).toBeUndefined();

    const chosen = overlays.modal(key, inputs);
    await expect(rows.nth(1)).toBeVisible();
    await picker.getByPlaceholder('Search').fill(search);
    await expect(rows).toHaveCount(1);
    await tap(page, ...taps);
    expect(await chosen).toMatchObject(result);
  });

test('a tap on an outdated search result is ignored', async ({ page, signIn, platform, overlays }) => {
  await signIn('meena', '/invited-users');
  const chosen = overlays.modal('StateListPage', { countryId: INDIA });
  await expect(rowsOf(page).nth(1)).toBeVisible();
  const release = platform.dev.hold('GET ACC/states');
  await page.getByPlaceholder('Search').fill('keral');
  await rowsOf(page).first().click({ force: true });
  release();
  await tap(page, 'Kerala');
  expect(await chosen).toMatchObject({ state_name: 'Kerala' });
});

test('the country picker also asks for a port, and offers others if the country has none', async ({ page, signIn, overlays, look }) => {
  await signIn('meena', '/invited-users');
  const order = {
    requirement_type: 'Buy',
    type: 'destination_country',
    sourcePage: 'OrderCreate',
    isArrival: 'destination',
    modeOfShip: 'Air',
  };
  const chosen = overlays.modal('CountrySinglePage', order);
  await tap(page, 'Algeria');
  // Goods can also go to a country without a known port, so the picker offers the ports of other countries.
  await expect(page.getByText('We found no port in Algeria')).toBeVisible();
  await expect(page.getByRole('option', { name: 'Dubai Airport' })).toBeVisible();
  await look('picker-no-port');
  await page.getByRole('button', { name: 'Close' }).last().click();
  await page.getByPlaceholder('Search').fill('india');
  await expect(rowsOf(page)).toHaveText(['India', 'British Indian Ocean Territory']);
  await tap(page, 'India');
  await expect(page.getByRole('heading', { name: 'Port of loading India' })).toBeVisible();
  await tap(page, 'Chennai Airport');
  expect(await chosen).toMatchObject({ country: { country_name: 'India' }, portList: { name: 'Chennai Airport' } });
});

test('an eighth country cannot be chosen before another one is removed', async ({ page, signIn, overlays, look }) => {
  await signIn('meena', '/invited-users');
  const chosen = overlays.modal('CountryMultiplePage', {}) as Promise<{ country_name: string }[]>;
  const rows = rowsOf(page);
  await expect(rows.first()).toBeVisible();
  for (let i = 0; i < 8; i++) await rows.nth(i).click({ force: true });
  await expect(page.getByText("you can't select more then 7 countries")).toBeVisible();
  await look('picker-full');
  await page.getByRole('group', { name: 'chosen' }).getByRole('button', { name: 'Albania' }).click();
  const eighth = await rows.nth(7).innerText();
  await rows.nth(7).click();
  await tap(page, 'Apply');
  const names = (await chosen).map(country => country.country_name);
  expect(names).toHaveLength(7);
  expect(names).not.toContain('Albania');
  expect(eighth).toContain(names.at(-1));
});

test('the goods that the business deals in come first among the categories', async ({ page, signIn, overlays }) => {
  await signIn('divya', '/invited-users');
  const chosen = overlays.modal('CategorySubcategoryMultiModelPage', {});
  await tap(page, 'Spices');
  await expect(rowsOf(page).first()).toHaveText('Black pepper');
  await tap(page, 'Turmeric');
  expect(await chosen).toMatchObject({ sub_category: [{ category_name: 'Turmeric' }] });
});

test('removing a category also removes its sub-categories', async ({ page, signIn, overlays, look }) => {
  await signIn('meena', '/invited-users');
  const chosen = overlays.modal('CategorySubcategoryMultiModelPage', { isMultiSelect: true });
  await tap(page, 'Spices', 'Pulses', 'Next', 'Cumin', 'Lentils');
  await look('picker-sub-categories');
  await expect(page.getByRole('button', { name: 'Back' }).last()).toBeVisible();
  await pressBack(page);
  await tap(page, 'Spices', 'Next');
  await expect(page.getByRole('option', { selected: true })).toHaveText(['Lentils']);
  await page.getByPlaceholder('Search').fill('chick');
  await tap(page, 'Chickpeas', 'Apply');
  expect(await chosen).toMatchObject({
    category: [{ category_name: 'Pulses' }],
    sub_category: [{ category_name: 'Lentils' }, { category_name: 'Chickpeas' }],
  });
});

test('the filter starts with the earlier choices, and returns those of all tabs', async ({ page, signIn, overlays, look }) => {
  await signIn('meena', '/invited-users');
  const requirement_type_values = ['All', 'Buy', 'Sell'].map((name, i) => ({ name, key: name.toLowerCase(), _id: i + 1 }));
  const prev_selected_country = [countryOf('IN')];
  const chosen = overlays.modal('BusinessCommonFilterPage', { requirement_type_values, prev_selected_country });
  await tap(page, 'Category', 'Spices', 'Sub-category', 'Cumin', 'Trader type', 'Exporter', 'Buying or selling', 'Buy');
  await look('filter');
  await tap(page, 'Apply');
  expect(await chosen).toMatchObject({
    country: [{ country_name: 'India' }],
    category: [{ category_name: 'Spices' }],
    sub_category: [{ category_name: 'Cumin' }],
    business_type: [{ category_name: 'Exporter' }],
    requirement_type: [{ name: 'Buy' }],
  });
});

test('all units load while scrolling', async ({ page, signIn, overlays }) => {
  await signIn('meena', '/invited-users');
  const chosen = overlays.modal('UnitListPage', {});
  await expect(async () => {
    await rowsOf(page).last().scrollIntoViewIfNeeded();
    await expect(rowsOf(page).locator('b')).toHaveText(
      units.all().map(unit => unit.unit_code),
      { timeout: 500 },
    );
  }).toPass();
  await rowsOf(page).last().click();
  expect(await chosen).toEqual(units.all().at(-1));
});

test('a picker closes when the session has ended', async ({ page, signIn, overlays, platform }) => {
  await signIn('meena', '/invited-users');
  platform.dev.next(COUNTRIES, { status: 401 });
  const chosen = overlays.modal('CountryListPage', {});
  await expect(page).toHaveURL('/landing');
  expect(await chosen).toBeUndefined();
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test('a tap beside a picker closes it, and does not reach the page below', async ({ page, signIn, overlays }) => {
  await signIn('meena', '/invited-users');
  const chosen = overlays.modal('CountryListPage', {});
  await expect(rowsOf(page).first()).toBeVisible();
  // A new sheet ignores taps beside it for a moment, since they may be the second half of the double tap that opened it.
  await page.waitForFunction(() =>
    document
      .querySelector('ion-modal')
      ?.shadowRoot?.querySelector('ion-backdrop')
      ?.dispatchEvent(new MouseEvent('mousedown', { bubbles: true, composed: true, cancelable: true })),
  );
  // This is where the page below has its back button.
  await page.touchscreen.tap(24, 24);
  expect(await chosen).toBeUndefined();
  await expect(page).toHaveURL('/invited-users');
});
