import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { BucketDetails } from '@app/records/people';
import { HomeRetries } from '@app/vemo/home-v1/home-retries';
import { HomeRecords } from '@app/vemo/home-v1/home-records';
import { sessionProviders, storeMember, recordedNavigation } from '../../../../test-session';
import { OldHomeChecks } from './old-home-checks';
import { OldHomeNavigation } from './old-home-navigation';

/** The modals and dialogs that have opened, with their data. */
let opened: [key: string, data?: unknown][];
const recordOpened = (...call: [string, unknown]) => Promise.resolve(void opened.push(call));

function openHome(): { navigation: OldHomeNavigation; navigations: string[] } {
  TestBed.configureTestingModule({
    providers: [
      ...sessionProviders(),
      HomeRecords,
      HomeRetries,
      OldHomeNavigation,
      { provide: OldHomeChecks, useValue: { profileDetail: () => undefined } },
      { provide: Overlays, useValue: { modal: recordOpened, dialog: recordOpened } },
    ],
  });
  TestBed.inject(HomeRecords).read();
  return { navigation: TestBed.inject(OldHomeNavigation), navigations: recordedNavigation() };
}
/** Nothing of the allowance remains. A total of 0 or less means that there is no limit. */
const storeAllowance = (total_count: number) =>
  storage.setRecord('BucketDetails', { addon_details: { create_rfq: { total_count, remaining_count: 0 } } } as unknown as BucketDetails);

beforeEach(() => {
  opened = [];
  storeMember();
});

const TILES: [url: string, leadsTo: string, query?: object][] = [
  ['add-products', 'AddProductPage'],
  ['/zg-trades', 'forward /zg-trades', { type: 'loan' }],
  ['/zg-loan/dashboard', 'forward /zg-loan/dashboard'],
  ['my-profile', 'forward /business/p1/malabar-spices'],
];
it.each(TILES)('a shortcut to "%s" opens %s', (tittle_url, leadsTo, query) => {
  const home = openHome();
  const forward = vi.spyOn(TestBed.inject(NavController), 'navigateForward');
  home.navigation.commerceNavigation({ tittle: 'loans', tittle_url, link_type: 'Internal', name: '' });
  expect([...home.navigations, ...opened.map(([key]) => key)]).toEqual([leadsTo]);
  expect(forward.mock.lastCall?.[1]?.queryParams).toEqual(query);
});

it('opens the form for a requirement unless the allowance of the tier is used up', async () => {
  const home = openHome();
  const ask = async () => {
    await home.navigation.createRequirementValidate('Buy');
    return opened.pop();
  };
  storeAllowance(5);
  expect(await ask()).toEqual(['YourLimitPopupComponent', { type: 'create_rfq' }]);
  for (const total of [0, -1]) {
    storeAllowance(total);
    expect(await ask()).toEqual(['RequirementsCreatePage', { data: { disableTitle: false, req_type: 'Buy' } }]);
  }
});

it('lets only businesses of Silver and higher tiers write posts', () => {
  const home = openHome();
  for (const bucket_name of ['Basic', 'Silver', 'Gold'])
    home.navigation.postBasicUser({ current_bucket: { bucket_name } } as BucketDetails);
  expect(opened.map(([key]) => key)).toEqual(['PostCardBasicDialogComponent', 'CreatePostPage', 'CreatePostPage']);
});
