import type { Type } from '@angular/core';
import type { CanActivateFn, Route, UrlMatcher, UrlSegment } from '@angular/router';
import { ConfirmationGuard } from '@app/auth/guard/confirmation.guard';
import { routingURL, type RouteKey } from '@app/services/routing-navigation.modal';
import { loadPart } from './app-files';
import { allWords, firstWords } from './words';

/** A page's key, then the parts that its address takes: "ChatDetailPage/:id"; ":id?" may be missing. */
type PageAddress = RouteKey | `${RouteKey}/${string}`;
export type Guards = readonly CanActivateFn[];
type Page = () => Promise<Type<unknown>>;

/** One page of the app with the guards before it. */
export const page = (address: PageAddress, guards: Guards, shown: Page): Route => route(address, fullPath(address), guards, shown);

/** The same inside the frame of the tabs, or another one, whose own guards have been asked already. */
export const tab = (address: PageAddress, shown: Page, guards: Guards = [], frame: string = routingURL.TabsPage): Route =>
  route(address, fullPath(address).replace(`${frame}/`, ''), guards, shown);

/** The pages before the sign-in: they open without the words of all others. */
const FIRST: readonly string[] = ['LandingPagePage', 'LoginPage', 'OtpPage', 'GuestLoginPage', 'NoInternetPage'] satisfies RouteKey[];

function route(address: PageAddress, path: string, guards: Guards, shown: Page): Route {
  const [key] = address.split('/');
  // With its words, so that it never shows their keys.
  const load = async () => (await Promise.all([shown(), FIRST.includes(key) ? firstWords() : allWords()]))[0];
  return {
    matcher: wholeAddress(path),
    canActivate: [...guards],
    data: { page: key },
    // What is a child loads first; only then does the page before it ask whether it may be left.
    loadChildren: async () => [{ path: '', component: await loadPart(load), canDeactivate: [ConfirmationGuard] }],
  };
}

/** "ChatDetailPage/:id" as a path: "chat/:id". */
function fullPath(address: PageAddress): string {
  const [key, ...parameters] = address.split('/');
  return [routingURL[key as RouteKey], ...parameters].join('/');
}

/** Takes an address only as a whole, so that no page answers for one that lies below it. */
export function wholeAddress(path: string): UrlMatcher {
  const parts = path.split('/');
  return segments => {
    const posParams: Record<string, UrlSegment> = {};
    const fits = parts.every((part, i) => {
      const segment = segments[i];
      if (!segment) return part.endsWith('?');
      if (!part.startsWith(':')) return part === segment.path;
      posParams[part.replace(/[:?]/g, '')] = segment;
      return true;
    });
    return fits && segments.length <= parts.length ? { consumed: segments, posParams } : null;
  };
}
