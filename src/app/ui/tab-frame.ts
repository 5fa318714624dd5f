import { Directive, ElementRef, inject, viewChild } from '@angular/core';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';

interface Tab {
  ionViewWillEnter?(): void;
  ionViewDidEnter?(): void;
  ionViewWillLeave?(): void;
}
type Entering = 'ionViewWillEnter' | 'ionViewDidEnter';

/**
 * The frame of some pages with a bar at its foot. When the user comes back to it or goes, only the frame hears so, and tells the
 * one that shows. When they come back to another tab, its outlet tells that one, too: each hears once that it was entered.
 */
@Directive()
export abstract class TabFrame<T = object> {
  readonly outlet = viewChild(IonRouterOutlet);
  protected left = false;
  private isBack = false;
  /** The tabs that have heard it and weren't left since. */
  private readonly heard = { ionViewWillEnter: new Set<EventTarget>(), ionViewDidEnter: new Set<EventTarget>() };

  constructor() {
    const frame = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const isTab = (event: Event): event is Event & { target: HTMLElement } => event.target !== frame;
    for (const type of ['ionViewWillEnter', 'ionViewDidEnter'] as const)
      frame.addEventListener(type, event => isTab(event) && !this.isNews(type, event.target) && event.stopPropagation(), true);
    frame.addEventListener('ionViewWillLeave', event => isTab(event) && this.forget(event.target), true);
  }

  ionViewWillEnter(): void {
    if (this.left) this.tell('ionViewWillEnter');
    this.isBack = this.left;
    this.left = false;
  }
  ionViewDidEnter(): void {
    if (this.isBack) this.tell('ionViewDidEnter');
  }
  ionViewWillLeave(): void {
    this.left = true;
    this.tab()?.ionViewWillLeave?.();
    this.forget(this.view()?.element);
  }
  protected tab(): (Tab & T) | undefined {
    return this.view()?.ref.instance as (Tab & T) | undefined;
  }

  private view() {
    const outlet = this.outlet();
    return outlet?.getLastRouteView(outlet.getActiveStackId());
  }
  private tell(type: Entering): void {
    const element = this.view()?.element;
    if (element && this.isNews(type, element)) this.tab()?.[type]?.();
  }
  private isNews(type: Entering, tab: EventTarget): boolean {
    const isNews = !this.heard[type].has(tab);
    this.heard[type].add(tab);
    return isNews;
  }
  private forget(tab?: EventTarget): void {
    for (const tabs of Object.values(this.heard)) if (tab) tabs.delete(tab);
  }
}
