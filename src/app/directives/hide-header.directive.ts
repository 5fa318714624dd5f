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
  private isHidden = false;
  /** Where the user turned round last. */
  private turn = 0;

  ngOnInit(): void {
    this.element = 'nativeElement' in this.header ? this.header.nativeElement : this.header;
    this.element.style.transition = 'margin-top 700ms';
    // A long list would be checked anew with every pixel.
    this.zone.runOutsideAngular(() => this.content.addEventListener('ionScroll', event => this.onContentScroll(event)));
  }

  private onContentScroll(event: Event): void {
    const top = (event as CustomEvent<{ scrollTop: number }>).detail.scrollTop;
    const height = this.element.offsetHeight;
    const wasHidden = this.isHidden;
    if (this.isHidden) {
      this.turn = Math.max(this.turn, top);
      // The room that the header has made moves the end of a list up by as much, which isn't the user.
      this.isHidden = top > this.headerStays && this.turn - top <= height;
    } else {
      this.turn = Math.min(this.turn, top);
      this.isHidden = top > this.headerStays && top > this.turn;
    }
    if (this.isHidden !== wasHidden) this.turn = top;
    requestAnimationFrame(() => (this.element.style.marginTop = this.isHidden ? `-${height}px` : '0px'));
  }
}
