import { closeOneByBack, closeOneByEscape, topOverlay } from './overlay-order';

describe('what lies over a page', () => {
  const closed: string[] = [];
  const ionic = () => closed.push('ionic');
  const kit = () => closed.push('kit');
  /** Ionic listens at the document, the component kit at the body. */
  beforeAll(() => {
    closeOneByEscape();
    document.body.addEventListener('keydown', kit);
    document.addEventListener('keydown', ionic);
  });
  afterAll(() => {
    document.body.removeEventListener('keydown', kit);
    document.removeEventListener('keydown', ionic);
    document.body.replaceChildren();
  });

  // Other tests may have brought Ionic's real modal into the same window, which lays itself where it likes.
  const lay = (modals: number[], dialog?: number) => {
    const box = dialog ? `<div class="cdk-overlay-container" style="z-index: ${dialog}"><i class="cdk-overlay-pane"><b></b></i></div>` : '';
    document.body.innerHTML = `<ion-app>${modals.map(z => `<ion-loading id="m${z}" style="z-index: ${z}"></ion-loading>`).join('')}${box}</ion-app>`;
    for (const modal of document.querySelectorAll('ion-loading'))
      Object.assign(modal, { backdropDismiss: true, dismiss: () => closed.push(modal.id) });
    closed.length = 0;
    document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
    return closed;
  };

  it.each([
    ['a modal alone, by Ionic itself', [20001], undefined, ['kit', 'ionic']],
    ['a dialog over a modal', [20001], 20002, ['kit']],
    ['a picker over a dialog over a modal', [20001, 20003], 20002, ['m20003']],
  ])('Escape closes %s', (_, modals, dialog, expected) => expect(lay(modals, dialog)).toEqual(expected));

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
    vi.unstubAllGlobals();
  });

  it('takes no hidden modal for the one on top', () => {
    lay([20001, 20002]);
    document.getElementById('m20002')!.classList.add('overlay-hidden');
    expect(topOverlay()?.id).toBe('m20001');
  });
});
