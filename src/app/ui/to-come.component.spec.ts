import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { InTurnDirective, Turns } from './in-turn.directive';
import { ToComeComponent } from './to-come.component';

@Component({
  imports: [InTurnDirective, ToComeComponent],
  providers: [Turns],
  template: `
    @if (hasParts()) {
      <p [appInTurn]="isKnown()"></p>
    }
    <app-to-come [isEarly]="false" />
  `,
})
class PageComponent {
  hasParts = signal(false);
  isKnown = signal<boolean | undefined>(undefined);
}

it('shows that more comes in the same moment in which a part is made, and until it is settled', () => {
  const fixture = TestBed.createComponent(PageComponent);
  const { hasParts, isKnown } = fixture.componentInstance;
  const draw = (change?: () => void) => {
    change?.();
    // Throws if what was drawn no longer holds when the page is done.
    fixture.detectChanges();
    return (fixture.nativeElement as HTMLElement).querySelectorAll('app-skeleton').length;
  };
  expect([draw(), draw(() => hasParts.set(true)), draw(() => isKnown.set(true))]).toEqual([0, 1, 0]);
});
