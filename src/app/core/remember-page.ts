/**
 * Remembers which page the user is on. What it returns tells later whether they still are: whoever has gone on isn't taken
 * elsewhere by an answer that comes late.
 */
export function rememberPage(): () => boolean {
  const { href } = location;
  return () => location.href === href;
}
