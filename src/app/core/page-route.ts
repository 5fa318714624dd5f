import { inject, type Type } from '@angular/core';
import { type CanActivateFn, type Route, Router, type UrlMatcher, type UrlSegment } from '@angular/router';
import { ConfirmationGuard } from '@app/auth/guard/confirmation.guard';
import { routingURL, type RouteKey } from '@app/services/routing-navigation.modal';
import { loadPart } from './load-part';
import { loadAllWords, loadFirstWords } from './words';

/** A page's key, followed by the parameters of its URL: "ChatDetailPage/:id". With a "?", as in ":id?", a parameter is optional. */
type PageAddress = RouteKey | `${RouteKey}/${string}`;
type Guards = readonly CanActivateFn[];
type LoadComponent = () => Promise<Type<unknown>>;

/** The route of a page, with its guards. */
export const page = (address: PageAddress, guards: Guards, loadComponent: LoadComponent): Route =>
  route(address, fullPath(address), guards, loadComponent);

/** The route of a page inside the tabs or another `frame`, whose own guards have already run. */
export const tab = (address: PageAddress, loadComponent: LoadComponent, guards: Guards = [], frame: string = routingURL.TabsPage): Route =>
  route(address, fullPath(address).replace(`${frame}/`, ''), guards, loadComponent);

/** The pages that open without the texts of all other pages. */
const FIRST_PAGES: readonly string[] = ['LandingPagePage', 'LoginPage', 'OtpPage', 'GuestLoginPage', 'NoInternetPage'] satisfies RouteKey[];

/** Lets the browser paint the tap before it creates the next page. The first page of the app follows no tap. */
const afterTap: CanActivateFn = () => !inject(Router).navigated || new Promise(done => setTimeout(() => done(true)));

function route(address: PageAddress, path: string, guards: Guards, loadComponent: LoadComponent): Route {
  const [key] = address.split('/');
  // Loads the texts along with the page, so that the page never shows their keys.
  const load = async () => (await Promise.all([loadComponent(), FIRST_PAGES.includes(key) ? loadFirstWords() : loadAllWords()]))[0];
  return {
    matcher: wholeAddress(path),
    canActivate: [...guards, afterTap],
    data: { page: key },
    // As a child route the page loads before the current page's `canDeactivate` runs, so the user isn't asked to leave for a
    // page that can't load.
    loadChildren: async () => [{ path: '', component: await loadPart(load), canDeactivate: [ConfirmationGuard] }],
  };
}

/** "ChatDetailPage/:id" as a path: "chat/:id". */
function fullPath(address: PageAddress): string {
  const [key, ...parameters] = address.split('/');
  return [routingURL[key as RouteKey], ...parameters].join('/');
}

/** Matches only the whole path, so that a page doesn't also open for the paths below its own. */
export function wholeAddress(path: string): UrlMatcher {
  const parts = path.split('/');
  return segments => {
    const posParams: Record<string, UrlSegment> = {};
    const isMatch = parts.every((part, i) => {
      const segment = segments[i];
      if (!segment) return part.endsWith('?');
      if (!part.startsWith(':')) return part === segment.path;
      posParams[part.replace(/[:?]/g, '')] = segment;
      return true;
    });
    return isMatch && segments.length <= parts.length ? { consumed: segments, posParams } : null;
  };
}
