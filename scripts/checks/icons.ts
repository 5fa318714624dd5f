import { readFileSync } from 'node:fs';
import { type TmplAstElement, TmplAstRecursiveVisitor, tmplAstVisitAll } from '@angular/compiler';
import { sources } from '../components';

class IconNames extends TmplAstRecursiveVisitor {
  readonly names = new Set<string>();

  override visitElement(element: TmplAstElement): void {
    const name = element.name === 'ion-icon' && element.attributes.find(a => a.name === 'name')?.value;
    if (name) this.names.add(name);
    super.visitElement(element);
  }
}

const FILE = 'src/app/core/icons.ts';

export const name = 'every icon that a page names is there';
export function check(): string[] {
  const known = readFileSync(FILE, 'utf8') + readFileSync('src/app/ui/vehicles.ts', 'utf8');
  return sources().flatMap(({ path, template }) => {
    const icons = new IconNames();
    tmplAstVisitAll(icons, template);
    return [...icons.names]
      .filter(icon => !known.includes(`${icon}.svg'`))
      .map(icon => `${path}: the icon "${icon}" isn't registered; import '@icons/${icon}.svg' in ${FILE} and add it there`);
  });
}
