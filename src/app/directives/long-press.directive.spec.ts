import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LongPress } from './long-press.directive';

it('tells once that something is held, then again and again until it is let go', () => {
  vi.useFakeTimers();
  const element = new ElementRef(document.createElement('p'));
  const hold = TestBed.configureTestingModule({ providers: [LongPress, { provide: ElementRef, useValue: element }] }).inject(LongPress);
  const told: string[] = [];
  hold.onLongPress.subscribe(() => told.push('held'));
  hold.onLongPressing.subscribe(() => told.push('still'));
  const press = (time: number) => {
    hold.onMouseDown(new Event('touchstart'));
    vi.advanceTimersByTime(time);
    hold.endPress();
    vi.advanceTimersByTime(5000);
    return told.splice(0);
  };
  expect(press(990)).toEqual([]);
  expect(press(1350)).toEqual(['held', 'still', 'still', 'still']);
});
