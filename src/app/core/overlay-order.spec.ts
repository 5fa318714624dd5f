import { closeOneByBack, topOverlay } from './overlay-order';

describe('what lies over a page', () => {
  it.each([
    ['the one on top', true, 'one'],
    ['all, where the browser can’t be kept on the page,', false, 'all'],
  ])('a browser’s Back closes %s', (_, cancelable, expected) => {
    const navigation = Object.assign(new EventTarget(), { currentEntry: { index: 1 } });
    vi.stubGlobal('navigation', navigation);
    const done: string[] = [];
    const one = () => done.push('one');
    document.addEventListener('backbutton', one);
    closeOneByBack(
      () => true,
      () => done.push('all'),
    );
    const back = new Event('navigate', { cancelable });
    navigation.dispatchEvent(Object.assign(back, { navigationType: 'traverse', userInitiated: true, destination: { index: 0 } }));
    expect([done, back.defaultPrevented]).toEqual([[expected], cancelable]);
    document.removeEventListener('backbutton', one);
  });

  it('takes no hidden modal for the one on top', () => {
    // Other tests may have brought Ionic's real modal into the same window, which lays itself where it likes.
    const modal = (id: string, z: number, look = '') => `<ion-loading id="${id}" class="${look}" style="z-index: ${z}"></ion-loading>`;
    document.body.innerHTML = `<ion-app>${modal('a', 20002)}${modal('b', 20001)}${modal('c', 20003, 'overlay-hidden')}</ion-app>`;
    expect(topOverlay()?.id).toBe('a');
  });
});
