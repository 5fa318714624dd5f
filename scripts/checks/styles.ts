import { sources } from '../app-sources';

// The compiler processes equal styles at the same time, loses one of them and then waits for it forever.
export const name = 'no file has the same styles twice';
export function check(): string[] {
  const files = new Map(sources().map(({ path, code }) => [path, code.text]));
  return [...files].flatMap(([path, text]) => {
    const styles = [...text.matchAll(/\bstyles:\s*('[^']*'|`[^`]*`)/g)].map(([, css]) => css);
    return new Set(styles).size < styles.length ? [`${path}: write the styles of one component differently, or the build never ends`] : [];
  });
}
