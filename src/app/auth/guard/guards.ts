import { inject } from '@angular/core';
import { type CanActivateFn, Router, type UrlTree } from '@angular/router';
import { isAbroad } from '@app/core/session';
import { storage } from '@app/core/storage';
import { routingURL } from '@app/services/routing-navigation.modal';
import { AuthService } from '../auth.service';

// Each guard answers with the page that comes first instead of going there itself. So where a route has several,
// the first of them that refuses decides.

/** Whoever has to log in first comes back to the page that they wanted. */
const orLogIn = (auth: AuthService, answer: true | UrlTree, address: string): true | UrlTree => {
  if (answer !== true && !auth.hasToken()) auth.comeBackTo(address);
  return answer;
};

/** Pages of a business: signed in and set up, or a guest. */
export const AuthGuard: CanActivateFn = (_route, state) => {
  const auth = inject(AuthService);
  return orLogIn(auth, auth.isAuthenticated(state.url), state.url);
};

/** The landing page: neither signed in nor a guest. */
export const LoginGuard: CanActivateFn = () => inject(AuthService).isNotAuthenticated();

/** Login and code, which guests need too. The way back after a sign-in leads home instead, unless the name is still asked. */
export const NoSessionGuard: CanActivateFn = () => {
  const auth = inject(AuthService);
  return !auth.hasToken() || storage.has('newcomer') || inject(Router).parseUrl(`/${routingURL.HomePage}`);
};

/** The steps to a business, which nobody takes again who has one. */
export const SettingUpGuard: CanActivateFn = (_route, state) => inject(AuthService).isSettingUp(state.url);

/** The way to the website, which only a page decides to show: a business that the app serves finds nothing there. */
export const NotServedGuard: CanActivateFn = () => {
  const router = inject(Router);
  const profile = storage.record('sn-org-profile');
  const isServed = !router.navigated && !!profile && inject(AuthService).isServed(profile);
  return !isServed || router.parseUrl(`/${routingURL.HomePage}`);
};

/** The product lines: a phone and an organisation on record. */
export const IsPhoneAvailableGuardGuard: CanActivateFn = () => inject(AuthService).nextOnboardingStep();

/** The forms that post a requirement or a product: categories chosen. */
export const CheckBusinessCategoriesGuard: CanActivateFn = (_route, state) => {
  const auth = inject(AuthService);
  const answer = auth.isCategoriesSelected();
  auth.wantedAfterLines = answer === true ? '' : state.url;
  return orLogIn(auth, answer, state.url);
};

/** The tabs: one of several businesses chosen. */
export const UserOrgListSelection: CanActivateFn = () => inject(AuthService).userOrgListSelection();

/** Every page that reads the stored organisation: guests go to the login from there. Stands after `AuthGuard`. */
export const HasOrganizationGuard: CanActivateFn = (_route, state) => {
  const auth = inject(AuthService);
  return orLogIn(auth, auth.hasOrganization(), state.url);
};

/** The road to a credit line in India. Elsewhere a partner lends, and the way in knows how far their application is. */
export const CreditRoadGuard: CanActivateFn = () => !isAbroad() || inject(Router).parseUrl(`/${routingURL.PgLandingPage}`);
