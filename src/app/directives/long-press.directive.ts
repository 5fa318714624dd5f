import { Directive, EventEmitter, NgModule, type OnDestroy, Output } from '@angular/core';

/** How long a finger rests before it means something, and how often that is told while it goes on resting. */
const LONG = 1000;
const AGAIN = 100;

/** Tells when an element is held: `<div long-press (onLongPress)="menu(message)">`. */
@Directive({
  selector: '[long-press]',
  host: {
    '[class.press]': 'press',
    '[class.longpress]': 'longPress',
    '(touchstart)': 'onMouseDown($event)',
    '(mousedown)': 'onMouseDown($event)',
    '(touchend)': 'endPress()',
    '(touchcancel)': 'endPress()',
    '(mouseup)': 'endPress()',
    '(mouseleave)': 'endPress()',
  },
})
export class LongPress implements OnDestroy {
  /* eslint-disable @angular-eslint/no-output-on-prefix */
  @Output() readonly onLongPress = new EventEmitter<Event>();
  @Output() readonly onLongPressing = new EventEmitter<Event>();
  /* eslint-enable */

  press = false;
  longPress = false;
  private first?: ReturnType<typeof setTimeout>;
  private next?: ReturnType<typeof setInterval>;

  onMouseDown(event: Event): void {
    this.endPress();
    this.press = true;
    this.first = setTimeout(() => {
      this.longPress = true;
      this.onLongPress.emit(event);
      this.next = setInterval(() => this.onLongPressing.emit(event), AGAIN);
    }, LONG);
  }
  endPress(): void {
    clearTimeout(this.first);
    clearInterval(this.next);
    this.press = this.longPress = false;
  }
  ngOnDestroy(): void {
    this.endPress();
  }
}

@NgModule({ imports: [LongPress], exports: [LongPress] })
export class LongPressModule {}
