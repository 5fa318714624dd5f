import { Directive, ElementRef, inject, viewChild } from '@angular/core';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';

interface Tab {
  ionViewWillEnter?(): void;
  ionViewDidEnter?(): void;
  ionViewWillLeave?(): void;
}
type EnterEvent = 'ionViewWillEnter' | 'ionViewDidEnter';

/**
 * The base class of pages that contain tabs. When the user comes back to such a page or leaves it, Ionic notifies only
 * the page, which passes the event on to the visible tab. If the user comes back to another tab, its outlet notifies
 * that tab too, so duplicate events are dropped.
 */
@Directive()
export abstract class TabFrame<T = object> {
  readonly outlet = viewChild(IonRouterOutlet);
  protected wasLeft = false;
  private isBack = false;
  /** The tabs that already got the event and haven't been left since. */
  private readonly notifiedTabs = { ionViewWillEnter: new Set<EventTarget>(), ionViewDidEnter: new Set<EventTarget>() };

  constructor() {
    const frame = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const isTab = (event: Event): event is Event & { target: HTMLElement } => event.target !== frame;
    for (const type of ['ionViewWillEnter', 'ionViewDidEnter'] as const) {
      const dropDuplicate = (event: Event) => {
        if (isTab(event) && !this.isFirstEvent(type, event.target)) event.stopPropagation();
      };
      frame.addEventListener(type, dropDuplicate, true);
    }
    frame.addEventListener('ionViewWillLeave', event => isTab(event) && this.forget(event.target), true);
  }

  ionViewWillEnter(): void {
    if (this.wasLeft) this.notifyTab('ionViewWillEnter');
    this.isBack = this.wasLeft;
    this.wasLeft = false;
  }
  ionViewDidEnter(): void {
    if (this.isBack) this.notifyTab('ionViewDidEnter');
  }
  ionViewWillLeave(): void {
    this.wasLeft = true;
    this.tab()?.ionViewWillLeave?.();
    this.forget(this.view()?.element);
  }
  protected tab(): (Tab & T) | undefined {
    return this.view()?.ref.instance as (Tab & T) | undefined;
  }

  /** Ionic's record of the visible tab. */
  private view() {
    const outlet = this.outlet();
    return outlet?.getLastRouteView(outlet.getActiveStackId());
  }
  private notifyTab(type: EnterEvent): void {
    const element = this.view()?.element;
    if (element && this.isFirstEvent(type, element)) this.tab()?.[type]?.();
  }
  private isFirstEvent(type: EnterEvent, tab: EventTarget): boolean {
    const isFirst = !this.notifiedTabs[type].has(tab);
    this.notifiedTabs[type].add(tab);
    return isFirst;
  }
  private forget(tab?: EventTarget): void {
    if (!tab) return;
    this.notifiedTabs.ionViewWillEnter.delete(tab);
    this.notifiedTabs.ionViewDidEnter.delete(tab);
  }
}
