import { inject, Injectable } from '@angular/core';
import { Location } from '@angular/common';
import {
  type Event,
  EventType,
  NavigationCancel,
  NavigationCancellationCode,
  NavigationEnd,
  type Params,
  Router,
  UrlTree,
} from '@angular/router';
import { NavController, type NavigationOptions } from '@ionic/angular/nav-controller';
import type { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { filter, firstValueFrom, map } from 'rxjs';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { navigationApi } from './navigation-api';

/** Marks a navigation that goes back for the user, but not in the browser's history. */
const BACK = 'back';

const ENDS = [EventType.NavigationEnd, EventType.NavigationCancel, EventType.NavigationError, EventType.NavigationSkipped];
/** Whether a navigation has ended. It hasn't if a guard redirects it. */
export const hasNavigationEnded = (event: Event): boolean =>
  ENDS.includes(event.type) && !(event instanceof NavigationCancel && event.code === NavigationCancellationCode.Redirect);

/**
 * If the user is going back and the previous page still loads, this resolves later to whether they have left the current one. Until then a
 * response must not open anything, because it would belong to the page that they are leaving. Otherwise this is undefined.
 */
export function pendingBack(routes: Router): Promise<boolean> | undefined {
  const navigation = routes.currentNavigation();
  const isBack = navigation?.trigger === 'popstate' || navigation?.extras.info === BACK;
  // Once the previous page has loaded, the current one may ask the user to confirm, and that dialog must be able to open.
  if (!isBack || navigation.finalUrl) return undefined;
  const isElsewhere = (end: Event) => end instanceof NavigationCancel && end.code === NavigationCancellationCode.SupersededByNewNavigation;
  return firstValueFrom(
    routes.events.pipe(
      filter(hasNavigationEnded),
      map(end => end instanceof NavigationEnd || isElsewhere(end)),
    ),
  );
}

/** Knows whether the current code runs because of a tap and not because of a response. Works only while a page loads. */
function watchTaps(routes: Router): { isNow: boolean } {
  const tap = { isNow: false };
  const note = () => {
    if (!routes.currentNavigation()) return;
    tap.isNow = true;
    setTimeout(() => (tap.isNow = false));
  };
  addEventListener('click', note, { capture: true });
  return tap;
}

/** The pages through which a user comes in. After the sign-in, going back to any of them would only lead to the home. */
const ENTRY_PAGES: RouteKey[] = [
  'LandingPagePage',
  'LoginPage',
  'OtpPage',
  'GuestLoginPage',
  'NewUserOnboardingPage',
  'ExistingUsersListPage',
  'NewUserOrgCreatePage',
  'UserOrgSelectionPage',
  'ProductLinesPage',
  'HomePage',
];
const entryPagePath = new RegExp(`^/(${ENTRY_PAGES.map(key => routingURL[key]).join('|')})(?![^/;?#])`);

type View = NonNullable<ReturnType<IonRouterOutlet['getLastRouteView']>>;
/** Ionic's stack of pages in an outlet, the first page at the bottom. */
interface Stack {
  views: View[];
  getActiveView(): View | undefined;
  /** Undefined once the outlet is destroyed. */
  containerEl?: HTMLElement;
  /** The transition that is under way. */
  runningTask?: Promise<unknown>;
  /** Runs a transition after the one that is under way. */
  wait<T>(transition: () => Promise<T>): Promise<T>;
}

/**
 * Ionic starts all transitions that wait for the same one together. The end of one could then freeze the page that another has opened.
 */
function runOneByOne(stack: Stack): void {
  const wait = stack.wait.bind(stack);
  stack.wait = async transition => {
    while (stack.runningTask) await stack.runningTask;
    return wait(transition);
  };
}

/** Query parameters in a form that can be compared: their order doesn't matter, nor whether a value is a number or a text. */
const comparableQuery = (query?: Params | null): string =>
  Object.entries(query ?? {})
    .map(([name, value]) => `${name}=${String(value)}`)
    .sort()
    .join('&');

/**
 * Makes `navigateBack` go back in the browser's history to the given page, past all pages after it. If that page isn't in the history, it
 * replaces the current one. Ionic would add it as a new entry, and the browser's Back would then lead into the form that was just saved.
 */
@Injectable()
export class HistoryNav extends NavController {
  private readonly routes = inject(Router);
  private readonly address = inject(Location);
  private readonly history = navigationApi();
  /** The position in the history at which the app started. Earlier entries are from before the app was reloaded. */
  private readonly startIndex = this.history?.currentEntry.index ?? 0;

  private readonly tap = watchTaps(this.routes);
  private readonly outlets = new Set<IonRouterOutlet>();

  override setTopOutlet(outlet: IonRouterOutlet): void {
    // A destroyed outlet would keep its last page in memory.
    for (const known of this.outlets) if (!(known['stackCtrl'] as Stack).containerEl) this.outlets.delete(known);
    if (!this.outlets.has(outlet)) runOneByOne(outlet['stackCtrl'] as Stack);
    this.outlets.add(outlet);
    super.setTopOutlet(outlet);
  }

  /** No page replaces the home in the history: it is the app's first entry, so the browser's Back would leave the app. */
  override async navigateForward(url: string | UrlTree | unknown[], options: NavigationOptions = {}): Promise<boolean> {
    const { goingBack } = this;
    if (goingBack && (await goingBack)) return false;
    const tree = this.treeOf(url, options);
    if (this.routes.serializeUrl(tree) === this.routes.url) return this.reloadCurrentPage();
    this.destroyOldPage(tree);
    const isHome = this.routes.url.split('?')[0] === `/${routingURL.HomePage}`;
    return super.navigateForward(url, isHome ? { ...options, replaceUrl: false } : options);
  }

  override async navigateBack(url: string | UrlTree | unknown[], options: NavigationOptions = {}): Promise<boolean> {
    const { goingBack } = this;
    if (goingBack && (await goingBack)) return true;
    const steps = options.replaceUrl ? 0 : this.stepsTo(url, options);
    if (!steps) return super.navigateBack(url, { ...options, replaceUrl: true, info: BACK });
    return this.goBack(steps, options);
  }

  /** The home replaces all pages through which the user came in. Otherwise Back would show the home once for each of them. */
  override async navigateRoot(url: string | UrlTree | unknown[], options: NavigationOptions = {}): Promise<boolean> {
    const steps = options.replaceUrl && url === `/${routingURL.HomePage}` ? this.countEntryPages() : 0;
    if (steps) {
      await this.goBack(steps, options, 'root');
      if (this.routes.url === url) return true;
    }
    return super.navigateRoot(url, options);
  }

  /** After a reload Ionic doesn't know the pages before the current one, but the browser does. */
  override async pop(): Promise<boolean> {
    // A second tap while the previous page still loads must not go back one page more.
    const goingBack = pendingBack(this.routes);
    if (goingBack && (await goingBack)) return true;
    if (await super.pop()) return true;
    const at = this.history?.currentEntry.index ?? 0;
    return at <= this.startIndex && this.isSameDocument(at - 1) && this.goBack(1);
  }

  /** Like `pendingBack`, but undefined during a tap: while the user is going back, only another tap may open a page. */
  private get goingBack(): Promise<boolean> | undefined {
    return this.tap.isNow ? undefined : pendingBack(this.routes);
  }

  private async goBack(steps: number, options: NavigationOptions = {}, direction: 'back' | 'root' = 'back'): Promise<boolean> {
    this.setDirection(direction, options.animated, options.animationDirection, options.animation);
    const end = firstValueFrom(this.routes.events.pipe(filter(hasNavigationEnded)));
    this.address.historyGo(-steps);
    return (await end).type === EventType.NavigationEnd;
  }

  private treeOf(url: string | UrlTree | unknown[], { queryParams }: NavigationOptions): UrlTree {
    const tree = Array.isArray(url) ? this.routes.createUrlTree(url) : url instanceof UrlTree ? url : this.routes.parseUrl(url);
    if (queryParams) tree.queryParams = queryParams;
    return tree;
  }

  /** The page shows already, for example below the form that leads to it. Its view events make it reload its data. */
  private reloadCurrentPage(): boolean {
    const [first] = this.outlets;
    const page = (first?.['stackCtrl'] as Stack | undefined)?.getActiveView()?.element;
    for (const phase of ['WillLeave', 'DidLeave', 'WillEnter', 'DidEnter']) page?.dispatchEvent(new Event(`ionView${phase}`));
    return true;
  }

  /**
   * Ionic identifies pages by their path alone and would show an old page with the same path again as it was left: a
   * repayment that failed instead of the one just made, or a record (its path has a number) whose Back leads to where it was
   * first opened. So this destroys the old page.
   */
  private destroyOldPage(tree: UrlTree): void {
    const [path] = this.routes.serializeUrl(tree).split('?');
    for (const outlet of this.outlets) {
      const stack = outlet['stackCtrl'] as Stack;
      const old = stack.views.find(view => view.url === path && view !== stack.getActiveView());
      if (!old?.savedExtras) continue;
      const isRecord = /\d/.test(path);
      const hasSameQuery = comparableQuery(old.savedExtras.queryParams) === comparableQuery(tree.queryParams);
      if (hasSameQuery && !isRecord) continue;
      stack.views = stack.views.filter(view => view !== old);
      old.ref.destroy();
      old.unlistenEvents();
    }
  }

  /** How many entries back a page is in the history. 0 if it isn't there, or if it is the current one. */
  private stepsTo(url: string | UrlTree | unknown[], options: NavigationOptions): number {
    if (!this.history) return 0;
    const { href } = new URL(this.address.prepareExternalUrl(this.routes.serializeUrl(this.treeOf(url, options))), document.baseURI);
    const now = this.history.currentEntry.index;
    for (let at = now; this.isSameDocument(at); at--) if (this.history.entries()[at].url === href) return now - at;
    return 0;
  }

  /** How many of the entries just before the current one are in `ENTRY_PAGES`. */
  private countEntryPages(): number {
    const now = this.history?.currentEntry.index ?? 0;
    const isEntryPage = (at: number) =>
      this.isSameDocument(at) && entryPagePath.test(this.address.normalize(new URL(this.history!.entries()[at].url!).pathname));
    let first = now;
    while (isEntryPage(first - 1)) first--;
    return now - first;
  }

  /** Whether a history entry belongs to this page load. Going to any other one would reload the app. */
  private isSameDocument(at: number): boolean {
    return !!this.history?.entries()[at]?.sameDocument;
  }
}
