import { provideHttpClient, withInterceptorsFromDi } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { INDIA } from '@app/core/ids';
import { storage } from '@app/core/storage';
import type { Organization, Profile, User, UserDataBundle } from '@app/records/people';

const user: User = {
  _id: 'u1',
  registry_user_id: 'user-1',
  default_realm_identifier: 'home-realm',
  user_phone_number: { phone_number: '9876543210' },
};
const organization = { _id: 'o1', organization_name: 'Malabar Spices', realm_identifier: 'malabar', organization_country: { _id: INDIA } };
const profile = { _id: 'p1', business_name: 'Malabar Spices', trader_type: 'Exporter', business_categories: [{ _id: 'g1' }] };

/** A signed-in member with their business, as the server returns them. */
export const member = { user, organization: organization as Organization, snOrgProfile: profile as Profile } satisfies UserDataBundle;

/** Empties the phone's storage and signs the member in. */
export function storeMember(): void {
  localStorage.clear();
  storage.setText('accessToken', 'token-1');
  storage.setText('realmIdentifier', 'malabar');
  storage.setText('systemUserId', 'user-1');
  storage.setRecord('user_cred', member.user);
  storage.setRecord('organization', member.organization);
  storage.setRecord('sn-org-profile', member.snOrgProfile);
  storage.setRecord('defaultCurrency', { _id: 'inr', currency_code: 'INR' });
}

/** Records navigation, as "forward /menu". */
class NavigationRecorder {
  readonly recorded: string[] = [];
  private readonly record = (direction: string) => (to: unknown) => {
    const parts = [to].flat().map(part => (part?.constructor === Object ? JSON.stringify(part) : String(part)));
    this.recorded.push(`${direction} ${parts.join('/')}`);
    return Promise.resolve(true);
  };
  readonly navigateForward = this.record('forward');
  readonly navigateBack = this.record('back');
  readonly navigateRoot = this.record('root');
}

/** Waits until everything has finished that isn't waiting for a response. */
export const settle = (): Promise<void> => new Promise(done => setTimeout(done));

/** The navigation since the test began. */
export const recordedNavigation = (): string[] => (TestBed.inject(NavController) as unknown as NavigationRecorder).recorded;

/** For tests of services: the test responds to the requests, and navigation is only recorded. */
export const sessionProviders = () => [
  provideHttpClient(withInterceptorsFromDi()),
  provideHttpClientTesting(),
  { provide: NavController, useClass: NavigationRecorder },
];
