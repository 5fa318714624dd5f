import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { InTurnDirective, PageParts } from './in-turn.directive';
import { ToComeComponent } from './to-come.component';

@Component({
  imports: [InTurnDirective, ToComeComponent],
  providers: [PageParts],
  template: `
    @if (hasParts()) {
      <p [appInTurn]="isKnown()"></p>
    }
    <app-to-come [isCreatingParts]="false" />
  `,
})
class PageComponent {
  hasParts = signal(false);
  isKnown = signal<boolean | undefined>(undefined);
}

it('shows a skeleton as soon as a part is created, until it is known whether the part has content', () => {
  const fixture = TestBed.createComponent(PageComponent);
  const { hasParts, isKnown } = fixture.componentInstance;
  const draw = (change?: () => void) => {
    change?.();
    // Throws if the template changes again after it was checked.
    fixture.detectChanges();
    return (fixture.nativeElement as HTMLElement).querySelectorAll('app-skeleton').length;
  };
  expect([draw(), draw(() => hasParts.set(true)), draw(() => isKnown.set(true))]).toEqual([0, 1, 0]);
});
