import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ConfirmationGuard } from '@app/auth/guard/confirmation.guard';
import { HideHeaderDirective } from './hide-header.directive';

@Component({
  imports: [HideHeaderDirective],
  template: `<header #header></header>
    <main appHideHeader [header]="header"></main>`,
})
class Page {}

it('the header makes room until the user scrolls up by its height', () => {
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => draw());
  const fixture = TestBed.createComponent(Page);
  fixture.detectChanges();
  const [header, content] = (fixture.nativeElement as HTMLElement).children as unknown as [HTMLElement, HTMLElement];
  const scrolledTo = (scrollTop: number) => {
    content.dispatchEvent(new CustomEvent('ionScroll', { detail: { scrollTop } }));
    return header.style.marginTop;
  };
  const height = vi.spyOn(header, 'offsetHeight', 'get').mockReturnValue(56);
  expect([40, 40, 200, 150, 143, 144, 30, 0].map(scrolledTo)).toEqual([
    ...['-56px', '-56px', '-56px', '-56px'],
    ...['0px', '-56px', '0px', '0px'],
  ]);
  height.mockReturnValue(80);
  expect(scrolledTo(10)).toBe('-80px');
  vi.unstubAllGlobals();
});

it('a page is asked before it is left, if it wants to be', async () => {
  const guard = new ConfirmationGuard();
  expect(guard.canDeactivate({})).toBe(true);
  expect(await guard.canDeactivate({ canDeactivate: () => Promise.resolve(false) })).toBe(false);
});
