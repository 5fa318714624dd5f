import { openOverlays } from './overlay-order';

/**
 * Remembers which page the user is on. What it returns tells later whether they still are: whoever has gone on isn't taken
 * elsewhere by an answer that comes late.
 */
export function rememberPage(): () => boolean {
  const { href } = location;
  return () => location.href === href;
}

/** The same for an answer that leads on: whoever has opened something over the page since then is busy with that. */
export function rememberView(): () => boolean {
  const isHere = rememberPage();
  const known = new Set(openOverlays());
  return () => isHere() && openOverlays().every(overlay => known.has(overlay));
}
