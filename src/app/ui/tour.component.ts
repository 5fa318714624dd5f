import { Component, inject, type OnDestroy, ViewEncapsulation } from '@angular/core';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import type { Driver } from 'driver.js';
import { withoutTags } from '@app/core/plain-text';
import { translate } from '@app/core/words';
import { AppLife, BACK_PRIORITY } from '@app/device/app-life';

/**
 * A tour for new users of the page that contains it. Each stop is an element marked with its name (`data-tour="feed"`);
 * the words "feed" and "feed-tour" are its title and text.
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
  private isDestroyed = false;
  /** The page's address. Once the current one differs, the user has left, even if the page wasn't notified yet. */
  private readonly path = location.pathname;
  private readonly highlights: HTMLElement[] = [];
  private resolveTour: () => void = () => undefined;
  /** Ends the tour on navigation, so that it doesn't cover the next page. */
  private readonly navigation = inject(Router, { optional: true })?.events.subscribe(event => {
    if (event instanceof NavigationStart || event instanceof NavigationEnd) this.end();
  });

  /** Resolves when the tour ends, or at once if the page has none of the stops. */
  async start(stops: readonly string[]): Promise<void> {
    const { driver } = await import('driver.js');
    // The pages of the back stack are still in the document, but hidden.
    const marked = [...document.querySelectorAll<HTMLElement>('[data-tour]')].filter(mark => !mark.closest('.ion-page-hidden'));
    const steps = stops.flatMap(name => {
      const element = marked.find(mark => mark.dataset['tour'] === name);
      const [title, description] = [name, `${name}-tour`].map(word => withoutTags(translate(word)));
      return element ? { element: () => this.highlightOf(element), popover: { title, description } } : [];
    });
    if (this.isDestroyed || location.pathname !== this.path || this.tour?.isActive() || !steps.length) return;
    const release = this.life.onBack(BACK_PRIORITY.top, () => this.end());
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
    await new Promise<void>(done => (this.resolveTour = done));
    release();
  }
  ngOnDestroy(): void {
    this.isDestroyed = true;
    this.navigation?.unsubscribe();
    this.end();
  }
  /**
   * The part of an element to highlight. Of a tall element this is only the top, so that the text has room beside it and
   * doesn't cover it.
   */
  private highlightOf(element: HTMLElement): HTMLElement {
    if (element.offsetHeight < innerHeight * 0.25) return element;
    const part = document.createElement('i');
    part.className = 'zg-tour-part';
    element.append(part);
    this.highlights.push(part);
    return part;
  }
  private end(): void {
    this.tour?.destroy();
    for (const part of this.highlights.splice(0)) part.remove();
    this.resolveTour();
  }
}
