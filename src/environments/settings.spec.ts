import { environment } from './environment';
import { settingFaults } from './settings';

describe('settings', () => {
  const { production: _, ...local } = environment;
  const module = 'https://modules.zoltra.example';
  const frames = {
    zg_csdk: module,
    zg_news_url: module,
    transactionBaseUrl: module,
    loan_sdk_wrapper_url: module,
    trusted_frame_origins: `${module} ${module}:8443`,
  };
  const given = { ...local, ...frames, accounts_base_url: 'https://zoltra.example/api' };

  it('take what a build needs', () => expect(settingFaults(given)).toEqual([]));

  it.each([
    ['accounts_base_url', 'https://zoltra.example/'],
    ['accounts_base_url', '/api'],
    ['accounts_base_url', undefined],
    ['transactionBaseUrl', 'http://modules.zoltra.example'],
    ['trusted_frame_origins', 'https://modules.zoltra.example/funding'],
    ['oms_prefix', '/oms'],
    ['workflow_prefix', ''],
    ['service_credential', ' '],
    ['pixel_id', 17],
    ['pixl_id', '17'],
  ])('name %s when it is %j', (key, value) => {
    const faults = settingFaults({ ...given, [key]: value });
    expect(faults).toHaveLength(1);
    expect(faults[0]).toMatch(new RegExp(`^${key} `));
  });
});
