import { Directive, ElementRef, inject, type OnDestroy, output, signal } from '@angular/core';

/** How long a press must last, and how often `onLongPressing` then emits while it continues, in milliseconds. */
const LONG_PRESS_TIME = 1000;
const REPEAT_DELAY = 100;
/** A finger that moves further than this many pixels is scrolling. */
const MOVE_TOLERANCE = 10;

/** Emits when an element is pressed for long: `<div long-press (onLongPress)="menu(message)">`. */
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
  private startTouch?: Touch;
  private pressTimer?: ReturnType<typeof setTimeout>;
  private repeatTimer?: ReturnType<typeof setInterval>;

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    nativeElement.addEventListener('touchmove', event => this.move(event), { passive: true });
  }

  onMouseDown(event: Event): void {
    this.endPress();
    this.isHeld = false;
    this.startTouch = (event as Partial<TouchEvent>).touches?.[0];
    this.press.set(true);
    this.pressTimer = setTimeout(() => {
      this.isHeld = true;
      this.longPress.set(true);
      this.onLongPress.emit(event);
      this.repeatTimer = setInterval(() => this.onLongPressing.emit(event), REPEAT_DELAY);
    }, LONG_PRESS_TIME);
  }
  private move({ touches: [to] }: TouchEvent): void {
    if (this.startTouch && Math.hypot(to.clientX - this.startTouch.clientX, to.clientY - this.startTouch.clientY) > MOVE_TOLERANCE)
      this.endPress();
  }
  /** Suppresses the click at the end of a long press, which would hit whatever has opened under the finger. */
  release(event: Event): void {
    if (this.isHeld && event.cancelable) event.preventDefault();
    this.endPress();
  }
  endPress(): void {
    clearTimeout(this.pressTimer);
    clearInterval(this.repeatTimer);
    this.longPress.set(false);
    this.press.set(false);
  }
  ngOnDestroy(): void {
    this.endPress();
  }
}
