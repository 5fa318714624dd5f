import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { HeadComponent } from './head.component';

@Component({ imports: [HeadComponent], template: `<app-head (back)="steps = steps + 1" />` })
class StepPage {
  steps = 0;
}

it("the phone's back button does what the arrow does, on the page in front only", () => {
  const press = () => {
    let isLeft = false;
    const register = (priority: number, handler: (next: () => void) => void) => {
      expect(priority).toBeGreaterThan(0); // The router, which would leave the page, has 0.
      handler(() => (isLeft = true));
    };
    document.dispatchEvent(new CustomEvent('ionBackButton', { detail: { register } }));
    return isLeft;
  };
  const page = TestBed.createComponent(StepPage);
  page.detectChanges();
  expect([press(), page.componentInstance.steps]).toEqual([false, 1]);
  (page.nativeElement as HTMLElement).classList.add('ion-page-hidden');
  expect([press(), page.componentInstance.steps]).toEqual([true, 1]);
  page.destroy();
  expect(press()).toBe(false);
});
