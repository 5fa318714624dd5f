import { Directive, ElementRef, inject, type OnDestroy, output, signal } from '@angular/core';

/** How long a finger rests before it means something, and how often that is told while it goes on resting. */
const LONG = 1000;
const AGAIN = 100;
/** A finger that goes further than this scrolls. */
const STILL = 10;

/** Tells when an element is held: `<div long-press (onLongPress)="menu(message)">`. */
@Directive({
  selector: '[long-press]',
  host: {
    '[class.press]': 'press()',
    '[class.longpress]': 'longPress()',
    '(touchstart)': 'onMouseDown($event)',
    '(mousedown)': 'onMouseDown($event)',
    '(touchend)': 'release($event)',
    '(touchcancel)': 'endPress()',
    '(mouseup)': 'endPress()',
    '(mouseleave)': 'endPress()',
  },
})
export class LongPress implements OnDestroy {
  /* eslint-disable @angular-eslint/no-output-on-prefix */
  readonly onLongPress = output<Event>();
  readonly onLongPressing = output<Event>();
  /* eslint-enable */

  readonly press = signal(false);
  readonly longPress = signal(false);
  private isHeld = false;
  private from?: Touch;
  private first?: ReturnType<typeof setTimeout>;
  private next?: ReturnType<typeof setInterval>;

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    nativeElement.addEventListener('touchmove', event => this.move(event), { passive: true });
  }

  onMouseDown(event: Event): void {
    this.endPress();
    this.isHeld = false;
    this.from = (event as Partial<TouchEvent>).touches?.[0];
    this.press.set(true);
    this.first = setTimeout(() => {
      this.isHeld = true;
      this.longPress.set(true);
      this.onLongPress.emit(event);
      this.next = setInterval(() => this.onLongPressing.emit(event), AGAIN);
    }, LONG);
  }
  private move({ touches: [to] }: TouchEvent): void {
    if (this.from && Math.hypot(to.clientX - this.from.clientX, to.clientY - this.from.clientY) > STILL) this.endPress();
  }
  /** What has opened under the finger meanwhile must not take its end for a tap. */
  release(event: Event): void {
    if (this.isHeld && event.cancelable) event.preventDefault();
    this.endPress();
  }
  endPress(): void {
    clearTimeout(this.first);
    clearInterval(this.next);
    this.longPress.set(false);
    this.press.set(false);
  }
  ngOnDestroy(): void {
    this.endPress();
  }
}
