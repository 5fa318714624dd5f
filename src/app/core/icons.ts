import { addIcons as register } from 'ionicons';

/**
 * Makes icons known to `ion-icon`: `addIcons({ homeOutline })` with `import homeOutline from '@icons/home-outline.svg'`.
 * Each icon is a file of its own, so it loads with the pages that show it and not with the first one.
 */
export const addIcons = (icons: Record<string, string>): void =>
  register(Object.fromEntries(Object.entries(icons).map(([name, svg]) => [name, 'data:image/svg+xml;utf8,' + svg])));
