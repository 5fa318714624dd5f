import { dirname, join } from 'node:path';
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

/** The code of a component with that of the classes it builds on. */
function withBases(files: Map<string, string>, path: string): string {
  const text = files.get(path) ?? '';
  const base = /class \w+ extends (\w+)/.exec(text)?.[1];
  const from = base && new RegExp(`import \\{[^}]*\\b${base}\\b[^}]*\\} from '([^']+)'`).exec(text)?.[1];
  if (!from) return text;
  const file = from.startsWith('@app/') ? from.replace('@app/', 'src/app/') : join(dirname(path), from);
  return text + withBases(files, `${file}.ts`);
}

const inCode = (name: string): string => name.replace(/-(\w)/g, (_, letter: string) => letter.toUpperCase());

// An icon that another page happened to register shows until somebody opens this page first.
export const name = 'every icon is registered where it is used';
export function check(): string[] {
  const all = sources();
  const files = new Map(all.map(({ path, code }) => [path, code.text]));
  return all.flatMap(({ path, template }) => {
    const code = withBases(files, path);
    const icons = new IconNames();
    tmplAstVisitAll(icons, template);
    return [...new Set(icons.names)]
      .filter(icon => !(icon.startsWith('mode-') ? code.includes('addVehicles(') : code.includes(inCode(icon))))
      .map(icon => `${path}: addIcons({ ${inCode(icon)} }) is missing`);
  });
}
