import { closeTopOnBack, topOverlay } from './overlay-order';

describe('overlays over a page', () => {
  it.each([
    ['the top overlay', true, 'one'],
    ['all overlays if the app can’t prevent it', false, 'all'],
  ])('the browser’s Back closes %s', (_, cancelable, expected) => {
    const navigation = Object.assign(new EventTarget(), { currentEntry: { index: 1 } });
    vi.stubGlobal('navigation', navigation);
    const done: string[] = [];
    const one = () => done.push('one');
    document.addEventListener('backbutton', one);
    closeTopOnBack(
      () => true,
      () => done.push('all'),
    );
    const back = new Event('navigate', { cancelable });
    navigation.dispatchEvent(Object.assign(back, { navigationType: 'traverse', userInitiated: true, destination: { index: 0 } }));
    expect([done, back.defaultPrevented]).toEqual([[expected], cancelable]);
    document.removeEventListener('backbutton', one);
  });

  it('a hidden modal isn’t the top one', () => {
    // Not `ion-modal`: other tests may have defined Ionic's real one in the same window, and it would move itself elsewhere.
    const modal = (id: string, z: number, look = '') => `<ion-loading id="${id}" class="${look}" style="z-index: ${z}"></ion-loading>`;
    document.body.innerHTML = `<ion-app>${modal('a', 20002)}${modal('b', 20001)}${modal('c', 20003, 'overlay-hidden')}</ion-app>`;
    expect(topOverlay()?.id).toBe('a');
  });
});
