import { translate } from './words';

/**
 * Tells every second how long it is until a moment ("29 seconds"), and an empty text once it is reached. What it returns
 * ends it.
 */
export function countDown(until: number, tell: (left: string) => void): () => void {
  const tick = () => {
    const left = until - Date.now();
    if (left <= 0) clearInterval(ticker);
    tell(left > 0 ? translate('{count} seconds', { count: Math.round(left / 1000) }) : '');
  };
  const ticker = setInterval(tick, 1000);
  tick();
  return () => clearInterval(ticker);
}
