import { rememberFocus, keepInputOnTop } from './focus-and-taps';

describe('keepInputOnTop', () => {
  beforeAll(() => keepInputOnTop());

  const isPageInert = () => document.querySelector<HTMLElement>('ion-router-outlet')!.inert;
  const emit = (id: string, phase: string) =>
    document.getElementById(id)!.dispatchEvent(new Event(`ionLoading${phase}`, { bubbles: true }));

  it('makes the page usable again when two overlays close at once', () => {
    const loading = (id: string, z: number) => `<ion-loading id="${id}" style="z-index: ${z}"></ion-loading>`;
    document.body.innerHTML = `<ion-app><ion-router-outlet></ion-router-outlet>${loading('a', 20001)}${loading('b', 20002)}</ion-app>`;
    for (const id of ['a', 'b']) emit(id, 'DidPresent');
    expect([isPageInert(), document.getElementById('a')!.inert]).toEqual([true, true]);

    for (const id of ['b', 'a']) emit(id, 'WillDismiss');
    for (const id of ['b', 'a']) {
      emit(id, 'DidDismiss');
      document.getElementById(id)!.remove();
    }
    expect(isPageInert()).toBe(false);
  });

  it('ignores the second half of a double tap on the page that the first half has opened', () => {
    document.body.innerHTML = '<ion-app><ion-router-outlet><button>Chat</button></ion-router-outlet></ion-app>';
    const heard = vi.fn();
    const button = document.querySelector('button')!;
    button.addEventListener('click', heard);
    button.parentElement!.dispatchEvent(new Event('ionViewWillEnter'));
    button.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 2 }));
    expect(heard).not.toHaveBeenCalled();
    button.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }));
    expect(heard).toHaveBeenCalledOnce();
  });

  it('returns the focus to a disabled button once it is enabled, and to the heading if the button is gone', async () => {
    document.body.innerHTML = '<div class="ion-page"><h1>Order</h1><button>Pay</button></div>';
    const [button, heading] = [document.querySelector('button')!, document.querySelector('h1')!];
    const changed = () => new Promise(done => setTimeout(done));
    button.focus();
    const giveBack = rememberFocus();
    button.blur();
    button.disabled = true;
    giveBack();
    expect(document.activeElement).toBe(document.body);
    button.disabled = false;
    await changed();
    expect(document.activeElement).toBe(button);

    button.blur();
    button.disabled = true;
    giveBack();
    button.remove();
    await changed();
    expect(document.activeElement).toBe(heading);
  });
});
