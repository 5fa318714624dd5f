import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { BucketDetails } from '@app/records/people';
import { HomeMissed } from '@app/vemo/home-v1/home-missed';
import { HomeRecords } from '@app/vemo/home-v1/home-records';
import { sessionProviders, storeMember, waysTaken } from '../../../../test-session';
import { HomeReminders } from './home-reminders';
import { HomeWays } from './home-ways';

/** What opens over the page, with what it was given. */
let opened: [key: string, data?: unknown][];
const note = (...call: [string, unknown]) => Promise.resolve(void opened.push(call));

function ways(): { ways: HomeWays; taken: string[] } {
  TestBed.configureTestingModule({
    providers: [
      ...sessionProviders(),
      HomeRecords,
      HomeMissed,
      HomeWays,
      { provide: HomeReminders, useValue: { profileDetail: () => undefined } },
      { provide: Overlays, useValue: { modal: note, dialog: note } },
    ],
  });
  TestBed.inject(HomeRecords).read();
  return { ways: TestBed.inject(HomeWays), taken: waysTaken() };
}
const allowance = (total_count: number) =>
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
it.each(TILES)('a shortcut to "%s" leads to %s', (tittle_url, leadsTo, query) => {
  const home = ways();
  const forward = vi.spyOn(TestBed.inject(NavController), 'navigateForward');
  home.ways.commerceNavigation({ tittle: 'loans', tittle_url, link_type: 'Internal', name: '' });
  expect([...home.taken, ...opened.map(([key]) => key)]).toEqual([leadsTo]);
  expect(forward.mock.lastCall?.[1]?.queryParams).toEqual(query);
});

it('asks for offers only as often as the tier allows', async () => {
  const home = ways();
  const ask = async () => {
    await home.ways.createRequirementValidate('Buy');
    return opened.pop();
  };
  allowance(5);
  expect(await ask()).toEqual(['YourLimitPopupComponent', { type: 'create_rfq' }]);
  allowance(0);
  expect(await ask()).toEqual(['RequirementsCreatePage', { data: { disableTitle: false, req_type: 'Buy' } }]);
});

it('lets businesses post from Silver on', () => {
  const home = ways();
  for (const bucket_name of ['Basic', 'Silver', 'Gold']) home.ways.postBasicUser({ current_bucket: { bucket_name } } as BucketDetails);
  expect(opened.map(([key]) => key)).toEqual(['PostCardBasicDialogComponent', 'CreatePostPage', 'CreatePostPage']);
});
