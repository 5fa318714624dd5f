import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { MALAYSIA } from '@app/core/ids';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { Slide, Tile } from '@app/records/hosted';
import type { Organization } from '@app/records/people';
import { member, sessionProviders, storeMember, recordedNavigation } from '../../../../test-session';
import { HomeRetries } from '../home-retries';
import { HomeRecords } from '../home-records';
import { HomeOffers } from './home-offers';

const opened = vi.fn(() => ({}));

function offers(): { offers: HomeOffers; navigations: string[] } {
  TestBed.configureTestingModule({
    providers: [...sessionProviders(), HomeOffers, HomeRetries, HomeRecords, { provide: Overlays, useValue: {} }],
  });
  TestBed.inject(HomeRecords).read();
  return { offers: TestBed.inject(HomeOffers), navigations: recordedNavigation() };
}
beforeEach(() => {
  vi.stubGlobal('open', opened);
  storeMember();
});

const SHORTCUTS: [tittle: string, link: string, url: string, leadsTo?: string][] = [
  ['add-products', 'Internal', '/add-product', 'forward /add-product'],
  ['loans', 'Internal', '/zg-loan/dashboard', 'forward /zg-loan/dashboard'],
  ['profile', 'Internal', 'my-profile', 'forward /business/p1/malabar--spices'],
  ['funding', 'Iframe', 'https://partner.test/a', 'forward /partner-page'],
  ['funding', 'Iframe', 'javascript:alert(1)'],
  ['news', 'External', 'javascript:alert(1)'],
];
it.each(SHORTCUTS)(
  'the shortcut "%s" (%s %s) opens its page, or nothing if its URL is unsafe',
  (tittle, link_type, tittle_url, leadsTo) => {
    const organization = storage.record('organization')!;
    storage.setRecord('organization', { ...organization, organization_name: 'Malabar  Spices' });
    const home = offers();
    home.offers.commerceNavigation({ tittle, tittle_url, link_type, name: '' } as Tile);
    expect(home.navigations).toEqual(leadsTo ? [leadsTo] : []);
    expect(opened).not.toHaveBeenCalled();
    expect(storage.text('IframeUrl')).toBe(leadsTo === 'forward /partner-page' ? tittle_url : '');
  },
);

it('lets guests open banners, even outside the app, but no shortcuts', () => {
  localStorage.clear();
  const home = offers();
  const slide = { slide_tittle: '', slide_text: '', slide: '', link_type: 'External', slide_url: 'https://example.com/' } as Slide;
  home.offers.frieghtPriceNavigation(slide);
  expect(opened).toHaveBeenCalledExactlyOnceWith('https://example.com/', '_blank');
  home.offers.frieghtPriceNavigation({ ...slide, link_type: 'Scroll', slide_url: 'nowhere' });
  home.offers.commerceNavigation({ tittle: 'post-demand', tittle_url: '/tabs/requirements', link_type: 'Internal', name: '' });
  expect(home.navigations).toEqual(['forward /login']);
});

it.each([
  [false, ['add-products']],
  [true, ['add-products', 'apply-for-funding']],
])('offers funding in Malaysia only to users whom the partner accepts: %s', (isEnabledFS, shown) => {
  storage.setRecord('organization', { ...member.organization, organization_country: { _id: MALAYSIA } } as Organization);
  storage.setRecord('user_cred', { ...member.user, isEnabledFS });
  const home = offers().offers;
  home.homeCommerce();
  const value = [{ tittle: 'add-products' }, { tittle: 'apply-for-funding' }];
  TestBed.inject(HttpTestingController)
    .expectOne(({ url }) => url.includes('home_tiles'))
    .flush({ value });
  expect(home.homeCommerceValue()?.map(({ tittle }) => tittle)).toEqual(shown);
});
