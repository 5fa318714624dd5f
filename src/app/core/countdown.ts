import { translate } from './words';

/**
 * Calls `onTick` every second with the time left until a moment ("29 seconds"), and with an empty text once it is reached.
 * The returned function stops the countdown.
 */
export function countDown(until: number, onTick: (left: string) => void): () => void {
  const tick = () => {
    const left = until - Date.now();
    if (left <= 0) clearInterval(ticker);
    onTick(left > 0 ? translate('{count} seconds', { count: Math.ceil(left / 1000) }) : '');
  };
  const ticker = setInterval(tick, 1000);
  tick();
  return () => clearInterval(ticker);
}
