import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { UtilService } from '@app/services/util.service';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { Sending } from './sending';

@Component({ imports: [OutcomeComponent], template: '@if (isOpen()) {<app-outcome [sending]="closing" />}' })
class Page {
  readonly isOpen = signal(true);
  readonly closing = new Sending();
  readonly paying = new Sending();
}

it('shows an error once, beside its button or in a toast, until something else is sent or the user comes back', async () => {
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

  // The `app-outcome` of a hidden page can't be seen, so a toast shows the message.
  page.classList.add('ion-page-hidden');
  await closing.send(refused);
  expect(presentToast).toHaveBeenCalledTimes(2);
});

it('shows an error in a toast if its `app-outcome` disappears too soon, but not if the page closes', async () => {
  const presentToast = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: UtilService, useValue: { presentToast } }] });
  for (const isLeft of [true, false]) {
    const fixture = TestBed.createComponent(Page);
    const { closing, isOpen } = fixture.componentInstance;
    await fixture.whenStable();
    closing.showFailure('Expired');
    if (isLeft) fixture.destroy();
    else isOpen.set(false);
    await fixture.whenStable();
    expect(presentToast.mock.calls).toEqual(isLeft ? [] : [['Expired']]);
  }
});
