import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { HeadComponent } from './head.component';

@Component({ imports: [HeadComponent], template: `<app-head [back]="() => (steps = steps + 1)" />` })
class StepPage {
  steps = 0;
}

it("the phone's back button does the same as the arrow, but only on the visible page", () => {
  /** Presses the phone's back button, and returns whether that would leave the page. */
  const press = () => {
    let isLeft = false;
    type Handler = (next: () => void) => void;
    const asked: { priority: number; handler: Handler }[] = [];
    const register = (priority: number, handler: Handler) => void asked.push({ priority, handler });
    document.dispatchEvent(new CustomEvent('ionBackButton', { detail: { register } }));
    asked.push({ priority: 0, handler: () => (isLeft = true) }); // The router
    asked.sort((a, b) => b.priority - a.priority);
    const ask = (i: number): void => asked[i]?.handler(() => ask(i + 1));
    ask(0);
    return isLeft;
  };
  const page = TestBed.createComponent(StepPage);
  page.detectChanges();
  expect([press(), page.componentInstance.steps]).toEqual([false, 1]);
  (page.nativeElement as HTMLElement).classList.add('ion-page-hidden');
  expect([press(), page.componentInstance.steps]).toEqual([true, 1]);
  page.destroy();
  expect(press()).toBe(true);
});
