import { describe, expect, it } from 'vitest';
import { INDIA, MALAYSIA } from '@app/core/ids';
import { platform } from '../test-platform';
import { idOf } from '../world';

const read = async (path: string) => (await fetch(platform.origin + path)).json();
const names = async (path: string, field: string) =>
  ((await read(path)) as { data: Record<string, string>[] }).data.map(entry => entry[field]);

describe('lists', () => {
  it('continue where the last page ended, and count all matches', async () => {
    const whole = await names('/accounts/countries?search=land&skip=0&limit=500', 'country_name');
    const second = (await read('/accounts/countries?search=land&skip=3&limit=4')) as { data: { country_name: string }[]; count: number };
    expect(second.data.map(c => c.country_name)).toEqual(whole.slice(3, 7));
    expect(second.count).toBe(whole.length);
  });

  it.each([
    ['/accounts/countries?search=VIET', 'country_name', ['Vietnam']],
    ['/accounts/cities?search=dong xoai', 'city_name', ['Đồng Xoài']],
    [`/accounts/cities?country_id=${MALAYSIA}&search=port`, 'city_name', ['Port Dickson', 'Port Klang']],
    ['/accounts/units?search=&skip=0&limit=10&type=drop-down', 'unit_code', expect.arrayContaining(['MT'])],
    [`/network/port/get-list?search=nhava`, 'name', ['JNPT - Mumbai']],
    [`/network/port/get-list?skip=0&limit=500&tag=AIR&country=${INDIA}`, 'name', ['Chennai Airport']],
    [`/network/port/get-list?skip=0&limit=500&tag=SEA&search=penang&country=${INDIA}&country=${MALAYSIA}`, 'name', ['Penang']],
    // Ports in the region of `near` come first.
    [`/network/port/get-list?skip=0&limit=2&tag=AIR&near=${MALAYSIA}`, 'name', ['Kuala Lumpur Airport', 'Chennai Airport']],
  ])('%s', async (path, field, found) => {
    expect(await names(path, field)).toEqual(found);
  });

  it('have one default port for each country', async () => {
    const { data } = (await read('/network/port/get-list?skip=0&limit=-1')) as { data: { name: string; is_default: boolean }[] };
    expect(data.filter(p => p.is_default).map(p => p.name)).toEqual([
      'JNPT - Mumbai',
      'Jebel Ali',
      'Port Klang',
      'Cat Lai',
      'Hamburg',
      'Dammam',
    ]);
  });

  it('show sub-categories in one group for each chosen category, found by their name in any language', async () => {
    const [spices, rice] = [idOf('category', 1), idOf('category', 3)];
    const found = (await read(`/network/sn-category/child-categories-by-parent?search=ga&parent_ids=${rice}&parent_ids=${spices}`)) as {
      sub_categories: { category_name: string; childs: { category_name: string }[] }[];
    };
    expect(found.sub_categories.map(g => [g.category_name, g.childs.map(c => c.category_name)])).toEqual([
      ['Rice and grain', ['Wheat']],
      ['Spices', ['Cardamom', 'Cloves']],
    ]);
  });
});
