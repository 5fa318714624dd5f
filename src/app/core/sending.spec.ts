import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { UtilService } from '@app/services/util.service';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { Sending } from './sending';

@Component({ imports: [OutcomeComponent], template: '@if (isOpen()) {<app-outcome [of]="closing" />}' })
class Page {
  readonly isOpen = signal(true);
  readonly closing = new Sending();
  readonly paying = new Sending();
}

it('says a refusal once, beside its button or in a toast, until something else is sent or the user comes back', async () => {
  const presentToast = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: UtilService, useValue: { presentToast } }] });
  const fixture = TestBed.createComponent(Page);
  const page = fixture.nativeElement as HTMLElement;
  const { closing, paying } = fixture.componentInstance;
  const refused = throwError(() => ({ status: 409, error: { message: 'Too late' } }));
  await fixture.whenStable();

  await closing.send(refused);
  expect([closing.failure(), presentToast.mock.calls]).toEqual(['Too late', []]);
  await paying.send(of(true));
  expect(closing.failure()).toBe('');

  await paying.send(refused);
  expect(presentToast).toHaveBeenCalledExactlyOnceWith('Too late');
  for (const phase of ['WillLeave', 'WillEnter']) page.dispatchEvent(new Event(`ionView${phase}`));
  expect(paying.failure()).toBe('');

  // Nobody sees the place of a page that was left.
  page.classList.add('ion-page-hidden');
  await closing.send(refused);
  expect(presentToast).toHaveBeenCalledTimes(2);
});

it('says a refusal in a toast when its place goes before it was read, but not when its user leaves', async () => {
  const presentToast = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: UtilService, useValue: { presentToast } }] });
  for (const isLeft of [true, false]) {
    const fixture = TestBed.createComponent(Page);
    const { closing, isOpen } = fixture.componentInstance;
    await fixture.whenStable();
    closing.refuse('Expired');
    if (isLeft) fixture.destroy();
    else isOpen.set(false);
    await fixture.whenStable();
    expect(presentToast.mock.calls).toEqual(isLeft ? [] : [['Expired']]);
  }
});
