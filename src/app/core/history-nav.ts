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
import { visited } from './visited';

/** Marks a way back that the browser doesn't know as one. */
const BACK = 'back';

const ENDS = [EventType.NavigationEnd, EventType.NavigationCancel, EventType.NavigationError, EventType.NavigationSkipped];
/** A guard that leads elsewhere doesn't end the way. */
export const isEnd = (event: Event): boolean =>
  ENDS.includes(event.type) && !(event instanceof NavigationCancel && event.code === NavigationCancellationCode.Redirect);

/**
 * The user has turned back, and the page before still loads: ends with whether they have left. Whatever an answer would open
 * meanwhile belongs to the page that they leave, and counts only if they stay there after all. Nothing at all other times.
 */
export function turningBack(routes: Router): Promise<boolean> | undefined {
  const way = routes.currentNavigation();
  const isBack = way?.trigger === 'popstate' || way?.extras.info === BACK;
  // Once it has loaded, the page that they leave may ask them first, and they haven't decided.
  if (!isBack || way.finalUrl) return undefined;
  const isElsewhere = (end: Event) => end instanceof NavigationCancel && end.code === NavigationCancellationCode.SupersededByNewNavigation;
  return firstValueFrom(
    routes.events.pipe(
      filter(isEnd),
      map(end => end instanceof NavigationEnd || isElsewhere(end)),
    ),
  );
}

/** Whether what is called now comes from a tap, not from an answer. It's noted only while a page loads. */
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

/** Who has come in by these pages is sent home from each of them. */
const WAY_IN: RouteKey[] = [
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
const wayIn = new RegExp(`^/(${WAY_IN.map(key => routingURL[key]).join('|')})(?![^/;?#])`);

type View = NonNullable<ReturnType<IonRouterOutlet['getLastRouteView']>>;
/** The pages of one outlet, the first one lowest. */
interface Stack {
  views: View[];
  getActiveView(): View | undefined;
  /** Gone with the outlet. */
  containerEl?: HTMLElement;
}

/** What an address asks for, whatever the order, and be it a number or a text. */
const asked = (query?: Params | null): string =>
  Object.entries(query ?? {})
    .map(([name, value]) => `${name}=${String(value)}`)
    .sort()
    .join('&');

/**
 * Goes back in the browser's own history to the page that is meant, past all that came after it; where that page doesn't
 * lie there it takes the place of the one that is left. Ionic adds it after that one, and then the browser's Back leads into
 * the form that was just saved.
 */
@Injectable()
export class HistoryNav extends NavController {
  private readonly routes = inject(Router);
  private readonly address = inject(Location);
  private readonly history = visited();
  /** Where the app started: what lies before it was visited before the page was loaded anew. */
  private readonly start = this.history?.currentEntry.index ?? 0;

  private readonly tap = watchTaps(this.routes);
  private readonly outlets = new Set<IonRouterOutlet>();

  override setTopOutlet(outlet: IonRouterOutlet): void {
    // An outlet that is gone would keep its last page in memory.
    for (const known of this.outlets) if (!(known['stackCtrl'] as Stack).containerEl) this.outlets.delete(known);
    this.outlets.add(outlet);
    super.setTopOutlet(outlet);
  }

  /** Nothing of the app lies behind the home, so no page takes its place: the browser's Back would lead out. */
  override async navigateForward(url: string | UrlTree | unknown[], options: NavigationOptions = {}): Promise<boolean> {
    const { turning } = this;
    if (turning && (await turning)) return false;
    const tree = this.treeOf(url, options);
    if (this.routes.serializeUrl(tree) === this.routes.url) return this.showAgain();
    this.dropOther(tree);
    const isHome = this.routes.url.split('?')[0] === `/${routingURL.HomePage}`;
    return super.navigateForward(url, isHome ? { ...options, replaceUrl: false } : options);
  }

  override async navigateBack(url: string | UrlTree | unknown[], options: NavigationOptions = {}): Promise<boolean> {
    const { turning } = this;
    if (turning && (await turning)) return true;
    const steps = options.replaceUrl ? 0 : this.stepsTo(url, options);
    if (!steps) return super.navigateBack(url, { ...options, replaceUrl: true, info: BACK });
    return this.goBack(steps, options);
  }

  /** The home takes the place of all the pages by which the user came in, or going back would show it once for each. */
  override async navigateRoot(url: string | UrlTree | unknown[], options: NavigationOptions = {}): Promise<boolean> {
    const steps = options.replaceUrl && url === `/${routingURL.HomePage}` ? this.stepsIn() : 0;
    if (steps) {
      await this.goBack(steps, options, 'root');
      if (this.routes.url === url) return true;
    }
    return super.navigateRoot(url, options);
  }

  /** Ionic knows no page before the one that was loaded anew, but the browser does. */
  override async pop(): Promise<boolean> {
    // Tapped twice on a slow line it's still one page.
    const turning = turningBack(this.routes);
    if (turning && (await turning)) return true;
    if (await super.pop()) return true;
    const at = this.history?.currentEntry.index ?? 0;
    return at <= this.start && this.isOurs(at - 1) && this.goBack(1);
  }

  /** Only a tap leads elsewhere then. */
  private get turning(): Promise<boolean> | undefined {
    return this.tap.isNow ? undefined : turningBack(this.routes);
  }

  private async goBack(steps: number, options: NavigationOptions = {}, direction: 'back' | 'root' = 'back'): Promise<boolean> {
    this.setDirection(direction, options.animated, options.animationDirection, options.animation);
    const end = firstValueFrom(this.routes.events.pipe(filter(isEnd)));
    this.address.historyGo(-steps);
    return (await end).type === EventType.NavigationEnd;
  }

  private treeOf(url: string | UrlTree | unknown[], { queryParams }: NavigationOptions): UrlTree {
    const tree = Array.isArray(url) ? this.routes.createUrlTree(url) : url instanceof UrlTree ? url : this.routes.parseUrl(url);
    if (queryParams) tree.queryParams = queryParams;
    return tree;
  }

  /** Whoever is led to the page that shows already, as from a form over it, finds what is new there. */
  private showAgain(): boolean {
    const [first] = this.outlets;
    const page = (first?.['stackCtrl'] as Stack | undefined)?.getActiveView()?.element;
    for (const phase of ['WillLeave', 'DidLeave', 'WillEnter', 'DidEnter']) page?.dispatchEvent(new Event(`ionView${phase}`));
    return true;
  }

  /**
   * Ionic knows pages by their path alone. One that still lies below would show again as it was left: a repayment that has failed in
   * place of the one that was just made, or a record (its path has a number) whose Back leads to where it was opened first.
   */
  private dropOther(tree: UrlTree): void {
    const [path] = this.routes.serializeUrl(tree).split('?');
    for (const outlet of this.outlets) {
      const stack = outlet['stackCtrl'] as Stack;
      const other = stack.views.find(view => view.url === path && view !== stack.getActiveView());
      if (!other?.savedExtras || (!/\d/.test(path) && asked(other.savedExtras.queryParams) === asked(tree.queryParams))) continue;
      stack.views = stack.views.filter(view => view !== other);
      other.ref.destroy();
      other.unlistenEvents();
    }
  }

  /** How far back a page lies, 0 when it doesn't, or shows already. */
  private stepsTo(url: string | UrlTree | unknown[], options: NavigationOptions): number {
    if (!this.history) return 0;
    const { href } = new URL(this.address.prepareExternalUrl(this.routes.serializeUrl(this.treeOf(url, options))), document.baseURI);
    const now = this.history.currentEntry.index;
    for (let at = now; this.isOurs(at); at--) if (this.history.entries()[at].url === href) return now - at;
    return 0;
  }

  /** How many of the pages just before this one belong to the way in. */
  private stepsIn(): number {
    const now = this.history?.currentEntry.index ?? 0;
    const isWayIn = (at: number) =>
      this.isOurs(at) && wayIn.test(this.address.normalize(new URL(this.history!.entries()[at].url!).pathname));
    let first = now;
    while (isWayIn(first - 1)) first--;
    return now - first;
  }

  /** The way to what another start of the app has left there would be a further start. */
  private isOurs(at: number): boolean {
    return !!this.history?.entries()[at]?.sameDocument;
  }
}
