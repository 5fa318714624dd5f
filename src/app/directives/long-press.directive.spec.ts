import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LongPress } from './long-press.directive';

it('emits `onLongPress` once, then `onLongPressing` repeatedly until the release', () => {
  vi.useFakeTimers();
  const element = new ElementRef(document.createElement('p'));
  const directive = TestBed.configureTestingModule({ providers: [LongPress, { provide: ElementRef, useValue: element }] }).inject(
    LongPress,
  );
  const emitted: string[] = [];
  directive.onLongPress.subscribe(() => emitted.push('held'));
  directive.onLongPressing.subscribe(() => emitted.push('still'));
  const press = (time: number) => {
    directive.onMouseDown(new Event('touchstart'));
    vi.advanceTimersByTime(time);
    directive.endPress();
    vi.advanceTimersByTime(5000);
    return emitted.splice(0);
  };
  expect(press(990)).toEqual([]);
  expect(press(1350)).toEqual(['held', 'still', 'still', 'still']);
});
