/** Not part of the first view, but there before the network can get lost: a toast has to say so. */
export const toasts = () => import('@ionic/angular/toast-controller');

/** The messages at the bottom that still show and say something else: a new one stands above them, not half over them. */
export const otherToasts = (message: string): HTMLElement[] =>
  [...document.querySelectorAll('ion-toast')]
    .filter(toast => toast.position === 'bottom' && toast.message !== message)
    .flatMap(toast => toast.shadowRoot?.querySelector<HTMLElement>('.toast-wrapper') ?? [])
    // Before it has its place it is no measure for others.
    .filter(({ style }) => style.transform);

/** The one that begins highest on the screen. */
export const highest = (things: readonly HTMLElement[]): HTMLElement | undefined => {
  const top = (thing: HTMLElement) => thing.getBoundingClientRect().top;
  return [...things].sort((a, b) => top(a) - top(b))[0];
};

/** A bar may grow while a message stands above it, since more can be done now: its buttons stay in reach. */
export function keepAbove(toast: HTMLIonToastElement, bar: HTMLElement): void {
  const box = toast.shadowRoot?.querySelector<HTMLElement>('.toast-wrapper');
  const growing = new ResizeObserver(() => {
    const { top, height } = bar.getBoundingClientRect();
    if (box && height && box.getBoundingClientRect().bottom > top) box.style.transform = `translateY(${top - innerHeight - 8}px)`;
  });
  growing.observe(bar);
  void toast.onDidDismiss().then(() => growing.disconnect());
}
