import { Directive, ElementRef, inject, input, type OnDestroy, type OnInit } from '@angular/core';

/** A page's header: its element, or an object that holds it (an `ElementRef`, `app-head`, `app-look-head`). */
type HeaderReference = HTMLElement | { nativeElement: HTMLElement };

/** A finger moves the list by fewer pixels at a time. After a reload the browser puts it back in its place at once. */
const JUMP = 600;

/** For a page's content with `scrollEvents`: hides the header while the user scrolls down. */
@Directive({ selector: '[appHideHeader]' })
export class HideHeaderDirective implements OnInit, OnDestroy {
  readonly header = input.required<HeaderReference>();
  /** The header stays visible until the content has scrolled this many pixels. */
  readonly hideAfter = input(0);

  private readonly content = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyed = new AbortController();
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
    // When a finger starts to scroll, the browser fires `pointercancel` instead of `pointerup`.
    for (const end of ['pointerup', 'pointercancel'])
      window.addEventListener(end, this.release, { capture: true, signal: this.destroyed.signal });
  }
  ngOnDestroy(): void {
    this.destroyed.abort();
  }
  /** Moves the header only after the tap's `click`. */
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
    // At the end of the list, hiding the header makes the content taller and moves the list. That isn't the user scrolling up.
    const isAtEnd = !!scroller && scroller.scrollTop + scroller.clientHeight > scroller.scrollHeight - 2;
    const isScrollingDown = top > this.lastY && (this.isHidden || top - this.lastY < JUMP);
    this.isHidden = top > this.hideAfter() && (isScrollingDown || (this.isHidden && isAtEnd));
    this.lastY = top;
    requestAnimationFrame(() => this.move());
  }
  /** The list moves with the header. If that happened during a tap, the tap would hit something else. */
  private move(): void {
    if (!this.isPressed) this.element.style.marginTop = this.isHidden ? `-${this.element.offsetHeight}px` : '0px';
  }
}
