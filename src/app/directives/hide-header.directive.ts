import { Directive, ElementRef, inject, input, type OnDestroy, type OnInit } from '@angular/core';

/** A page's header: its element, or whatever holds it (an `ElementRef`, `app-head`, `app-look-head`). */
type HeaderReference = HTMLElement | { nativeElement: HTMLElement };

/** On a page's content with `scrollEvents`: its header makes room while the user scrolls down. */
@Directive({ selector: '[appHideHeader]' })
export class HideHeaderDirective implements OnInit, OnDestroy {
  readonly header = input.required<HeaderReference>();
  /** So many pixels of the content the header stays. */
  readonly headerStays = input(0);

  private readonly content = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly gone = new AbortController();
  private element!: HTMLElement;
  private scroller?: HTMLElement;
  private isHidden = false;
  private lastY = 0;
  private isPressed = false;

  ngOnInit(): void {
    const header = this.header();
    this.element = 'nativeElement' in header ? header.nativeElement : header;
    this.element.style.transition = 'margin-top 700ms';
    void (this.content as Partial<HTMLIonContentElement>).getScrollElement?.().then(scroller => (this.scroller = scroller));
    this.content.addEventListener('ionScroll', event => this.onContentScroll(event));
    this.content.addEventListener('pointerdown', () => (this.isPressed = true));
    // A finger that begins to scroll cancels its tap.
    for (const end of ['pointerup', 'pointercancel'])
      window.addEventListener(end, this.release, { capture: true, signal: this.gone.signal });
  }
  ngOnDestroy(): void {
    this.gone.abort();
  }
  /** Once the tap has arrived. */
  private readonly release = (): void => {
    if (!this.isPressed) return;
    setTimeout(() => {
      this.isPressed = false;
      this.move();
    });
  };

  private onContentScroll(event: Event): void {
    const top = (event as CustomEvent<{ scrollTop: number }>).detail.scrollTop;
    const { scroller } = this;
    // The room that the header makes there moves the list up, which isn't the user.
    const isAtEnd = !!scroller && scroller.scrollTop + scroller.clientHeight > scroller.scrollHeight - 2;
    this.isHidden = top > this.headerStays() && (top > this.lastY || (this.isHidden && isAtEnd));
    this.lastY = top;
    requestAnimationFrame(() => this.move());
  }
  /** The list moves along with it: under a finger that is just tapping something else would lie by then. */
  private move(): void {
    if (!this.isPressed) this.element.style.marginTop = this.isHidden ? `-${this.element.offsetHeight}px` : '0px';
  }
}
