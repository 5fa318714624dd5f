import { environment } from './environment';
import { settingFaults } from './settings';

describe('settingFaults', () => {
  const { production: _, ...local } = environment;
  const encrypted = Object.fromEntries(Object.entries(local).map(([key, value]) => [key, value.replace(/^http:/, 'https:')]));
  const given = { ...encrypted, trusted_frame_origins: 'https://modules.zoltra.example https://modules.zoltra.example:8443' };

  it('finds no fault in complete settings', () => expect(settingFaults(given)).toEqual([]));

  it.each([
    ['accounts_base_url', 'https://zoltra.example/'],
    ['accounts_base_url', '/api'],
    ['zoltra_pay_base_url', 'http://pay.zoltra.example'],
    ['accounts_base_url', undefined],
    ['trusted_frame_origins', 'https://modules.zoltra.example/funding'],
    ['oms_prefix', '/oms'],
    ['workflow_prefix', ''],
    ['service_credential', ' '],
    ['pixel_id', 17],
    ['pixl_id', '17'],
  ])('reports %s if it is %j', (key, value) => {
    const faults = settingFaults({ ...given, [key]: value });
    expect(faults).toHaveLength(1);
    expect(faults[0]).toMatch(new RegExp(`^${key} `));
  });
});
