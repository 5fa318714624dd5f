/** Runs it once the phone has nothing more urgent to do; a web view that can't tell waits a moment. */
export const whenIdle = (run: () => void): unknown => (window.requestIdleCallback ? window.requestIdleCallback(run) : setTimeout(run, 50));

/** Runs it once the page that is being made has been drawn: what can wait for that doesn't hold it up. */
export function whenDrawn(run: () => void): void {
  let isDrawn = false;
  const drawn = () => {
    if (!isDrawn) run();
    isDrawn = true;
  };
  // A frame later: what has been answered by then shows first.
  const look = () => void requestAnimationFrame(document.querySelector('.ion-page-invisible') ? look : () => setTimeout(drawn));
  requestAnimationFrame(look);
  // A browser draws nothing while its window is hidden.
  setTimeout(drawn, 2000);
}
