import { inject } from '@angular/core';
import { type CanActivateFn, Router, type UrlTree } from '@angular/router';
import { isAbroad } from '@app/core/session';
import { storage } from '@app/core/storage';
import { routingURL } from '@app/services/routing-navigation.modal';
import { AuthService } from '../auth.service';

// The rules themselves are in decisions.ts. Guards return a redirect instead of navigating themselves, so where a route has several, the
// first one that refuses decides.

/** When the user must log in first, remembers the requested page, which then opens after the login. */
const rememberForLogin = (auth: AuthService, answer: true | UrlTree, address: string): true | UrlTree => {
  if (answer !== true && !auth.hasToken()) auth.rememberReturnPage(address);
  return answer;
};

/** For the pages of a business: lets in guests, and signed-in users whose business is set up. */
export const AuthGuard: CanActivateFn = (_route, state) => {
  const auth = inject(AuthService);
  return rememberForLogin(auth, auth.isAuthenticated(state.url), state.url);
};

/** For the landing page: lets in only users who are neither signed in nor guests. */
export const LoginGuard: CanActivateFn = () => inject(AuthService).isNotAuthenticated();

/** For the login and code pages, which guests need too. After the sign-in they redirect home, unless the user's name is still missing. */
export const NoSessionGuard: CanActivateFn = () => {
  const auth = inject(AuthService);
  return !auth.hasToken() || storage.has('newcomer') || inject(Router).parseUrl(`/${routingURL.HomePage}`);
};

/** For the onboarding pages: users whose business is complete are sent home, unless they come to add or correct their phone number. */
export const SettingUpGuard: CanActivateFn = (_route, state) => inject(AuthService).isSettingUp(state.url);

/** For the page that refers users to the website: a business that the app serves can't open it from a link. */
export const NotServedGuard: CanActivateFn = () => {
  const router = inject(Router);
  const isFromLink = !router.navigated;
  const profile = storage.record('sn-org-profile');
  const isServed = !!profile && inject(AuthService).isServed(profile);
  return isFromLink && isServed ? router.parseUrl(`/${routingURL.HomePage}`) : true;
};

/** For the product lines page: requires a phone number and an organisation. */
export const IsPhoneAvailableGuardGuard: CanActivateFn = () => inject(AuthService).nextOnboardingStep();

/** For the forms that post a requirement or a product: requires that the business has chosen its categories, on the product lines page. */
export const CheckBusinessCategoriesGuard: CanActivateFn = (_route, state) => {
  const auth = inject(AuthService);
  const answer = auth.isCategoriesSelected();
  auth.pageAfterProductLines = answer === true ? '' : state.url;
  return rememberForLogin(auth, answer, state.url);
};

/** For the tabs: a user with several businesses must have chosen one. */
export const UserOrgListSelection: CanActivateFn = () => inject(AuthService).userOrgListSelection();

/** For pages that read the stored organisation: sends guests to the login. It must come after `AuthGuard`. */
export const HasOrganizationGuard: CanActivateFn = (_route, state) => {
  const auth = inject(AuthService);
  return rememberForLogin(auth, auth.hasOrganization(), state.url);
};

/** For the credit line pages for India. Elsewhere a partner lends, and the landing page knows the state of the application. */
export const IndianCreditGuard: CanActivateFn = () => !isAbroad() || inject(Router).parseUrl(`/${routingURL.PgLandingPage}`);
