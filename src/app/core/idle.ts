/** Runs a callback when the browser is idle, or after 50 ms in web views without `requestIdleCallback`. */
export const whenIdle = (run: () => void): unknown => (window.requestIdleCallback ? window.requestIdleCallback(run) : setTimeout(run, 50));

/** Runs a callback once the new page has been painted, so that work that can wait doesn't delay the page. */
export function whenDrawn(run: () => void): void {
  let isDrawn = false;
  const drawn = () => {
    document.removeEventListener('visibilitychange', drawn);
    if (!isDrawn) run();
    isDrawn = true;
  };
  // While Ionic prepares the page, it is invisible. Then waits one more frame, so that responses that have arrived are rendered first.
  const look = () => void requestAnimationFrame(document.querySelector('.ion-page-invisible') ? look : () => setTimeout(drawn));
  requestAnimationFrame(look);
  // A hidden window gets no animation frames, and one that the user leaves no timers either.
  setTimeout(drawn, 2000);
  document.addEventListener('visibilitychange', drawn);
}
