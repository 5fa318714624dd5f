import { Component, inject, type OnDestroy, ViewEncapsulation } from '@angular/core';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import type { Driver } from 'driver.js';
import { withoutTags } from '@app/core/plain-text';
import { translate } from '@app/core/words';
import { AppLife, BACK } from '@app/device/app-life';

/**
 * Shows a newcomer round the page that holds it. Each stop is an element marked with its name (`data-tour="feed"`); the
 * words "feed" and "feed-tour" say what it is.
 */
@Component({
  selector: 'app-tour',
  template: '',
  encapsulation: ViewEncapsulation.None,
  styleUrl: './tour.component.scss',
})
export class TourComponent implements OnDestroy {
  private readonly life = inject(AppLife);
  private tour?: Driver;
  private isGone = false;
  /** The page says that it is left only after the next one has its address. */
  private readonly path = location.pathname;
  private readonly parts: HTMLElement[] = [];
  private ended: () => void = () => undefined;
  /** Whoever goes on has seen enough: nothing of it may lie over the next page. */
  private readonly leaving = inject(Router, { optional: true })?.events.subscribe(event => {
    if (event instanceof NavigationStart || event instanceof NavigationEnd) this.end();
  });

  /** Ends with the tour; at once when the page has none of the stops. */
  async start(stops: readonly string[]): Promise<void> {
    const { driver } = await import('driver.js');
    // Pages to which the user can go back lie hidden beside this one.
    const marked = [...document.querySelectorAll<HTMLElement>('[data-tour]')].filter(mark => !mark.closest('.ion-page-hidden'));
    const steps = stops.flatMap(name => {
      const element = marked.find(mark => mark.dataset['tour'] === name);
      const [title, description] = [name, `${name}-tour`].map(word => withoutTags(translate(word)));
      return element ? { element: () => this.litOf(element), popover: { title, description } } : [];
    });
    if (this.isGone || location.pathname !== this.path || this.tour?.isActive() || !steps.length) return;
    const release = this.life.onBack(BACK.tour, () => this.end());
    this.tour = driver({
      steps,
      popoverClass: 'zg-tour',
      overlayColor: '#14201a',
      overlayOpacity: 0.56,
      stageRadius: 8,
      stagePadding: 0,
      disableActiveInteraction: true,
      showButtons: ['next', 'close'],
      showProgress: steps.length > 1,
      progressText: '{{current}} / {{total}}',
      nextBtnText: translate('next'),
      doneBtnText: translate('understood'),
      closeBtnLabel: translate('close'),
      onDestroyStarted: () => this.end(),
    });
    this.tour.drive();
    await new Promise<void>(done => (this.ended = done));
    release();
  }
  ngOnDestroy(): void {
    this.isGone = true;
    this.leaving?.unsubscribe();
    this.end();
  }
  /** Of what leaves no room for the words beside it, in large letters too, only the upper part is lit, or they would cover it. */
  private litOf(element: HTMLElement): HTMLElement {
    if (element.offsetHeight < innerHeight * 0.25) return element;
    const part = document.createElement('i');
    part.className = 'zg-tour-part';
    element.append(part);
    this.parts.push(part);
    return part;
  }
  private end(): void {
    this.tour?.destroy();
    for (const part of this.parts.splice(0)) part.remove();
    this.ended();
  }
}
