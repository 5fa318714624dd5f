/** Runs it once the phone has nothing more urgent to do; a web view that can't tell waits a moment. */
export const whenIdle = (run: () => void): unknown => (window.requestIdleCallback ? window.requestIdleCallback(run) : setTimeout(run, 50));
