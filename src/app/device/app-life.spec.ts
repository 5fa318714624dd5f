import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { AppLife } from './app-life';

type Point = [x: number, y: number];

it('treats a swipe from the left edge of an iPhone as the back button', () => {
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('ios');
  TestBed.inject(AppLife);
  const back = vi.fn();
  document.addEventListener('backbutton', back);
  const swipeOn = (part: Node, ...points: Point[]) => {
    back.mockClear();
    for (const [i, [clientX, clientY]] of points.entries())
      part.dispatchEvent(Object.assign(new Event(i ? 'touchmove' : 'touchstart', { bubbles: true }), { touches: [{ clientX, clientY }] }));
    return back.mock.calls.length;
  };
  const swipe = (...points: Point[]) => swipeOn(document, ...points);
  expect(swipe([5, 300], [40, 305], [90, 310], [300, 310])).toBe(1);
  expect(swipe([5, 300], [30, 300]), 'too short').toBe(0);
  expect(swipe([5, 300], [60, 420]), 'down the page').toBe(0);
  expect(swipe([120, 300], [300, 300]), 'through some cards').toBe(0);
  const slider = Object.assign(document.createElement('input'), { type: 'range' });
  document.body.append(slider);
  expect(swipeOn(slider, [20, 300], [90, 300]), 'of a slider').toBe(0);
  slider.remove();
});
