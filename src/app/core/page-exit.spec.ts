import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { ConfirmationGuard } from '@app/auth/guard/confirmation.guard';
import { Overlays } from './overlays';
import { PageExit } from './page-exit';

@Component({ selector: 'app-form', template: '' })
class FormComponent {
  isUnsaved = true;
  readonly exit = new PageExit({ isUnsaved: () => this.isUnsaved });
}

describe('leaving a form', () => {
  let answer: (leaves: boolean) => void;
  const ask = vi.fn(() => new Promise<boolean>(done => (answer = done)));
  const nav = { pop: vi.fn(), navigateBack: vi.fn() };
  const modal = document.createElement('ion-modal') as HTMLIonModalElement;
  const closed = vi.fn();
  // Like Ionic's own: it calls `canDismiss` before it closes, and each call waits for the one before.
  let before = Promise.resolve(false);
  modal.dismiss = result =>
    (before = before.then(async isClosed => {
      const may = !isClosed && (typeof modal.canDismiss !== 'function' || (await modal.canDismiss()));
      if (may) closed(result);
      return may;
    }));

  function open(isOver: boolean): FormComponent {
    vi.clearAllMocks();
    modal.canDismiss = true;
    before = Promise.resolve(false);
    TestBed.configureTestingModule({
      providers: [
        { provide: Overlays, useValue: { ask, closeQuestion: () => answer(false) } },
        { provide: NavController, useValue: nav },
      ],
    });
    const fixture = TestBed.createComponent(FormComponent);
    if (isOver) modal.append(fixture.nativeElement as HTMLElement);
    fixture.autoDetectChanges();
    return fixture.componentInstance;
  }

  it('asks once for several taps, and stays if the user says no', async () => {
    const { exit } = open(true);
    const taps = [exit.leave(), exit.leave()];
    await vi.waitFor(() => expect(ask).toHaveBeenCalledTimes(1));
    answer(false);
    expect(await Promise.all(taps)).toEqual([false, false]);
    expect(closed).not.toHaveBeenCalled();
    const again = exit.leave('kept');
    await vi.waitFor(() => expect(ask).toHaveBeenCalledTimes(2));
    answer(true);
    await again;
    expect(closed).toHaveBeenCalledExactlyOnceWith('kept');
  });

  it('doesn’t leave the page below once the form has closed', async () => {
    const { exit } = open(true);
    modal.replaceChildren();
    expect(await exit.leave()).toBe(true);
    expect(nav.pop).not.toHaveBeenCalled();
  });

  it('doesn’t ask if everything is saved or nothing was typed', async () => {
    const form = open(true);
    await form.exit.done('saved');
    expect(closed).toHaveBeenLastCalledWith('saved');
    TestBed.resetTestingModule();
    const untouched = open(true);
    untouched.isUnsaved = false;
    await untouched.exit.leave();
    expect(closed).toHaveBeenCalledTimes(1);
    expect(ask).not.toHaveBeenCalled();
  });

  it('closes the question once the input is saved, and passes on the result', async () => {
    const { exit } = open(true);
    const leaving = exit.leave();
    await vi.waitFor(() => expect(ask).toHaveBeenCalled());
    await exit.done('sent');
    expect(await leaving).toBe(false);
    expect(closed).toHaveBeenCalledExactlyOnceWith('sent');
  });

  it('goes back from a page with a route, or to the home if there is no previous page', async () => {
    const { exit } = open(false);
    nav.pop.mockResolvedValueOnce(true);
    await exit.leave();
    expect(nav.navigateBack).not.toHaveBeenCalled();
    nav.pop.mockResolvedValueOnce(false);
    await exit.leave();
    expect(nav.navigateBack).toHaveBeenCalledWith('/tabs/home');
  });
});

it('the guard asks a page before the user leaves it, if the page has `canDeactivate`', async () => {
  const guard = new ConfirmationGuard();
  expect(guard.canDeactivate({})).toBe(true);
  expect(await guard.canDeactivate({ canDeactivate: () => Promise.resolve(false) })).toBe(false);
});
