import { openOverlays } from './overlay-order';

/**
 * Remembers which page the user is on. The returned function says whether they are still there, so that a late response
 * doesn't navigate a user who has moved on.
 */
export function rememberPage(): () => boolean {
  const { href } = location;
  return () => location.href === href;
}

/** Like `rememberPage`, but also false once the user has opened a modal or another overlay, which a late response must not interrupt. */
export function rememberView(): () => boolean {
  const isHere = rememberPage();
  const known = new Set(openOverlays());
  return () => isHere() && openOverlays().every(overlay => known.has(overlay));
}
