import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { HideHeaderDirective } from './hide-header.directive';

@Component({
  imports: [HideHeaderDirective],
  template: `<header #header></header>
    <main appHideHeader [header]="header"></main>`,
})
class Page {}

it('hides the header while the user scrolls down, and keeps it hidden at the end of the list', async () => {
  const fixture = TestBed.createComponent(Page);
  const [header, content] = (fixture.nativeElement as HTMLElement).children as unknown as [HTMLElement, HTMLElement];
  // The end of the list is reached at 400.
  const scroller = { scrollTop: 0, clientHeight: 600, scrollHeight: 1000 };
  Object.assign(content, { getScrollElement: () => Promise.resolve(scroller) });
  fixture.detectChanges();
  await Promise.resolve();
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => draw());
  const scrolledTo = (scrollTop: number) => {
    scroller.scrollTop = scrollTop;
    content.dispatchEvent(new CustomEvent('ionScroll', { detail: { scrollTop } }));
    return header.style.marginTop;
  };
  const height = vi.spyOn(header, 'offsetHeight', 'get').mockReturnValue(56);
  expect([40, 40, 90, 60, 0].map(scrolledTo)).toEqual(['-56px', '0px', '-56px', '0px', '0px']);

  // The list is reloaded, and back in its place.
  expect([700, 0].map(scrolledTo)).toEqual(['0px', '0px']);

  expect(scrolledTo(400)).toBe('-56px');
  // The hidden header leaves more room for the list, so its end is reached earlier.
  scroller.clientHeight += 56;
  expect([344, 300].map(scrolledTo)).toEqual(['-56px', '0px']);

  // The header has grown.
  scrolledTo(0);
  height.mockReturnValue(80);
  expect(scrolledTo(10)).toBe('-80px');

  // The element under the finger must not move until the finger is lifted.
  content.dispatchEvent(new Event('pointerdown'));
  expect(scrolledTo(0)).toBe('-80px');
  window.dispatchEvent(new Event('pointerup'));
  await vi.waitFor(() => expect(header.style.marginTop).toBe('0px'));
});
