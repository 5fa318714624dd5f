import { Directive, ElementRef, inject, Input, NgZone, type OnInit } from '@angular/core';

/** A page's header: its element, or whatever holds it (an `ElementRef`, `app-head`, `app-look-head`). */
type HeaderReference = HTMLElement | { nativeElement: HTMLElement };

/** On a page's content with `scrollEvents`: its header makes room while the user scrolls down. */
@Directive({ selector: '[appHideHeader]' })
export class HideHeaderDirective implements OnInit {
  @Input({ required: true }) header!: HeaderReference;
  /** So many pixels of the content the header stays. */
  @Input() headerStays = 0;

  private readonly content = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private element!: HTMLElement;
  private scroller?: HTMLElement;
  private isHidden = false;
  private lastY = 0;

  ngOnInit(): void {
    this.element = 'nativeElement' in this.header ? this.header.nativeElement : this.header;
    this.element.style.transition = 'margin-top 700ms';
    void (this.content as Partial<HTMLIonContentElement>).getScrollElement?.().then(scroller => (this.scroller = scroller));
    // A long list would be checked anew with every pixel.
    this.zone.runOutsideAngular(() => this.content.addEventListener('ionScroll', event => this.onContentScroll(event)));
  }

  private onContentScroll(event: Event): void {
    const top = (event as CustomEvent<{ scrollTop: number }>).detail.scrollTop;
    const { scroller } = this;
    // The room that the header makes there moves the list up, which isn't the user.
    const isAtEnd = !!scroller && scroller.scrollTop + scroller.clientHeight > scroller.scrollHeight - 2;
    this.isHidden = top > this.headerStays && (top > this.lastY || (this.isHidden && isAtEnd));
    this.lastY = top;
    requestAnimationFrame(() => (this.element.style.marginTop = this.isHidden ? `-${this.element.offsetHeight}px` : '0px'));
  }
}
