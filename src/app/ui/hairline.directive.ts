import { type AfterViewInit, Directive, ElementRef, inject } from '@angular/core';

/** Shows the line below a page's header only while content is scrolled underneath. */
@Directive({ selector: '[appHairline]', host: { class: 'bare' } })
export class HairlineDirective implements AfterViewInit {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  async ngAfterViewInit(): Promise<void> {
    const content = this.element.parentElement?.querySelector<HTMLIonContentElement>(':scope > ion-content');
    const scroller = await content?.getScrollElement?.();
    scroller?.addEventListener('scroll', () => this.element.classList.toggle('bare', scroller.scrollTop < 1), { passive: true });
  }
}
