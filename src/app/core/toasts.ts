/** Loads the toast controller. It isn't part of the first page, but must be there before the connection can drop, to report that. */
export const loadToastController = () => import('@ionic/angular/toast-controller');

/** The visible toasts at the bottom with other messages. A new toast appears above them, so that they don't overlap. */
export const otherToasts = (message: string): HTMLElement[] =>
  [...document.querySelectorAll('ion-toast')]
    .filter(toast => toast.position === 'bottom' && toast.message !== message)
    .flatMap(toast => toast.shadowRoot?.querySelector<HTMLElement>('.toast-wrapper') ?? [])
    // A toast without a transform has no position yet.
    .filter(({ style }) => style.transform);

/** The element whose top edge is highest on the screen. */
export const highest = (things: readonly HTMLElement[]): HTMLElement | undefined => {
  const top = (thing: HTMLElement) => thing.getBoundingClientRect().top;
  return [...things].sort((a, b) => top(a) - top(b))[0];
};

/** Keeps a toast above a bar that grows while the toast shows, so that the bar's buttons stay within reach. */
export function keepAbove(toast: HTMLIonToastElement, bar: HTMLElement): void {
  const box = toast.shadowRoot?.querySelector<HTMLElement>('.toast-wrapper');
  const growing = new ResizeObserver(() => {
    const { top, height } = bar.getBoundingClientRect();
    if (box && height && box.getBoundingClientRect().bottom > top) box.style.transform = `translateY(${top - innerHeight - 8}px)`;
  });
  growing.observe(bar);
  void toast.onDidDismiss().then(() => growing.disconnect());
}
