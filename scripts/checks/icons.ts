import { type TmplAstElement, TmplAstRecursiveVisitor, tmplAstVisitAll } from '@angular/compiler';
import { sources } from '../components';

class IconNames extends TmplAstRecursiveVisitor {
  readonly names: string[] = [];

  override visitElement(element: TmplAstElement): void {
    const name = element.name === 'ion-icon' && element.attributes.find(a => a.name === 'name')?.value;
    if (name) this.names.push(name);
    super.visitElement(element);
  }
}

const inCode = (name: string): string => name.replace(/-(\w)/g, (_, letter: string) => letter.toUpperCase());

// An icon that another page happened to register shows until somebody opens this page first.
export const name = 'every icon is registered where it is used';
export function check(): string[] {
  return sources().flatMap(({ path, code, template }) => {
    const icons = new IconNames();
    tmplAstVisitAll(icons, template);
    return [...new Set(icons.names)]
      .filter(icon => !(icon.startsWith('mode-') ? code.text.includes('addVehicles(') : code.text.includes(inCode(icon))))
      .map(icon => `${path}: addIcons({ ${inCode(icon)} }) is missing`);
  });
}
