import { Component, inject, ViewChild } from '@angular/core';
import { Router } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { routingURL } from '@app/services/routing-navigation.modal';
import type { TabName } from '@app/ui/tab-bar.component';

interface Tab {
  ionViewWillEnter?(): void;
  ionViewWillLeave?(): void;
}

/** The frame of the main pages, with their bar at its foot. */
@Component({ selector: 'app-tabs', standalone: false, templateUrl: './tabs.page.html', styleUrl: './tabs.page.scss' })
export class TabsPage {
  @ViewChild(IonRouterOutlet) outlet!: IonRouterOutlet;

  private readonly nav = inject(NavController);
  private readonly router = inject(Router);
  private left = false;

  /** The market's tabs are reached from the home, so they count as part of it. */
  get active(): TabName {
    return this.router.url.startsWith(`/${routingURL.FeedPage}`) ? 'feed' : 'home';
  }

  // Only this frame hears that the user comes or goes, so it tells the tab that shows.
  ionViewWillEnter(): void {
    if (this.left) this.tab()?.ionViewWillEnter?.();
    this.left = false;
  }
  ionViewWillLeave(): void {
    this.left = true;
    this.tab()?.ionViewWillLeave?.();
  }
  private tab(): Tab | undefined {
    return this.outlet.getLastRouteView(this.outlet.getActiveStackId())?.ref.instance as Tab | undefined;
  }

  go(tab: TabName): void {
    if (tab === 'home') this.navigateToHome();
    else if (tab === 'feed') this.navigateToFeed();
    else if (tab === 'trades') this.navigateToTrades();
    else this.navigateToMenu();
  }
  navigateToHome(): void {
    void this.nav.navigateForward(`/${routingURL.HomePage}`);
  }
  navigateToFeed(): void {
    void this.nav.navigateForward(`/${routingURL.FeedPage}`);
  }
  navigateToTrades(): void {
    void this.nav.navigateForward(`/${routingURL.ZoltraGlobalTradesPage}`);
  }
  navigateToMenu(): void {
    void this.nav.navigateForward(`/${routingURL.MenuPage}`);
  }
}
