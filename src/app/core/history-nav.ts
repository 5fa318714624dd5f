import { inject, Injectable } from '@angular/core';
import { Location } from '@angular/common';
import { EventType, Router, UrlTree } from '@angular/router';
import { type NavigationOptions, NavController } from '@ionic/angular/nav-controller';
import { filter, firstValueFrom } from 'rxjs';

/** As far as browsers know it. */
interface History {
  currentEntry: { index: number };
  entries(): { url: string | null; sameDocument: boolean }[];
}

const ENDS = [EventType.NavigationEnd, EventType.NavigationCancel, EventType.NavigationError, EventType.NavigationSkipped];

/**
 * Goes back in the browser's own history when the page before lies there, else puts it in the place of the one that is left.
 * Ionic adds it after that one, and then the browser's Back leads into the form that was just saved.
 */
@Injectable()
export class HistoryNav extends NavController {
  private readonly routes = inject(Router);
  private readonly address = inject(Location);

  override async navigateBack(url: string | UrlTree | unknown[], options: NavigationOptions = {}): Promise<boolean> {
    if (options.replaceUrl || !this.isBefore(url, options)) return super.navigateBack(url, { ...options, replaceUrl: true });
    this.setDirection('back', options.animated, options.animationDirection, options.animation);
    const end = firstValueFrom(this.routes.events.pipe(filter(({ type }) => ENDS.includes(type))));
    this.address.back();
    return (await end).type === EventType.NavigationEnd;
  }

  private isBefore(url: string | UrlTree | unknown[], { queryParams }: NavigationOptions): boolean {
    const { navigation } = window as { navigation?: History };
    const before = navigation?.entries()[navigation.currentEntry.index - 1];
    // The way to what another start of the app has left there would be a further start.
    if (!before?.sameDocument) return false;
    const tree = Array.isArray(url) ? this.routes.createUrlTree(url) : url instanceof UrlTree ? url : this.routes.parseUrl(url);
    if (queryParams) tree.queryParams = queryParams;
    return new URL(this.address.prepareExternalUrl(this.routes.serializeUrl(tree)), document.baseURI).href === before.url;
  }
}
