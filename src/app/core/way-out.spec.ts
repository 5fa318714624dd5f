import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from './overlays';
import { WayOut } from './way-out';

@Component({ selector: 'app-form', template: '' })
class FormComponent {
  isUnsaved = true;
  readonly way = new WayOut({ isUnsaved: () => this.isUnsaved });
}

describe('the way out of a form', () => {
  let answer: (leaves: boolean) => void;
  const ask = vi.fn(() => new Promise<boolean>(done => (answer = done)));
  const nav = { pop: vi.fn(), navigateBack: vi.fn() };
  const modal = document.createElement('ion-modal') as HTMLIonModalElement;
  const closed = vi.fn();
  // As Ionic does: it asks before it closes, and one call waits for the other.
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
        { provide: Overlays, useValue: { ask, endQuestion: () => answer(false) } },
        { provide: NavController, useValue: nav },
      ],
    });
    const fixture = TestBed.createComponent(FormComponent);
    if (isOver) modal.append(fixture.nativeElement as HTMLElement);
    fixture.autoDetectChanges();
    return fixture.componentInstance;
  }

  it('asks once, however often it is tapped, and stays at a no', async () => {
    const { way } = open(true);
    const taps = [way.out(), way.out()];
    await vi.waitFor(() => expect(ask).toHaveBeenCalledTimes(1));
    answer(false);
    expect(await Promise.all(taps)).toEqual([false, false]);
    expect(closed).not.toHaveBeenCalled();
    const again = way.out('kept');
    await vi.waitFor(() => expect(ask).toHaveBeenCalledTimes(2));
    answer(true);
    await again;
    expect(closed).toHaveBeenCalledExactlyOnceWith('kept');
  });

  it('leaves no other page once it has closed', async () => {
    const { way } = open(true);
    modal.replaceChildren();
    expect(await way.out()).toBe(true);
    expect(nav.pop).not.toHaveBeenCalled();
  });

  it('asks nothing when all is saved or nothing was typed', async () => {
    const form = open(true);
    await form.way.done('saved');
    expect(closed).toHaveBeenLastCalledWith('saved');
    TestBed.resetTestingModule();
    const untouched = open(true);
    untouched.isUnsaved = false;
    await untouched.way.out();
    expect(closed).toHaveBeenCalledTimes(1);
    expect(ask).not.toHaveBeenCalled();
  });

  it('asks no longer what has settled itself, and hands back what came of it', async () => {
    const { way } = open(true);
    const leaving = way.out();
    await vi.waitFor(() => expect(ask).toHaveBeenCalled());
    await way.done('sent');
    expect(await leaving).toBe(false);
    expect(closed).toHaveBeenCalledExactlyOnceWith('sent');
  });

  it('goes back as a page of its own, or home when there is no page before', async () => {
    const { way } = open(false);
    nav.pop.mockResolvedValueOnce(true);
    await way.out();
    expect(nav.navigateBack).not.toHaveBeenCalled();
    nav.pop.mockResolvedValueOnce(false);
    await way.out();
    expect(nav.navigateBack).toHaveBeenCalledWith('/tabs/home');
  });
});
