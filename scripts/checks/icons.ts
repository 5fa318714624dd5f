import { readFileSync } from 'node:fs';
import { type TmplAstElement, TmplAstRecursiveVisitor, tmplAstVisitAll } from '@angular/compiler';
import ts from 'typescript';
import { visitNodes, sources, textsInTemplate, textsInCode } from '../app-sources';

class IconNames extends TmplAstRecursiveVisitor {
  readonly names: string[] = [];

  override visitElement(element: TmplAstElement): void {
    const isIcon = ({ name }: { name: string }) => name === (element.name === 'ion-icon' ? 'name' : 'icon');
    this.names.push(...element.attributes.filter(isIcon).map(({ value }) => value));
    this.names.push(...element.inputs.filter(isIcon).flatMap(({ value }) => textsInTemplate(value)));
    super.visitElement(element);
  }
}

/**
 * The icon names in code: the values of `icon`, all values of a table called `ICONS`, and every other string that looks like an icon's
 * name.
 */
function namesIn(code: ts.SourceFile): string[] {
  const names: string[] = [];
  visitNodes(code, node => {
    if (ts.isStringLiteral(node) && /^[a-z-]+-outline$/.test(node.text)) names.push(node.text);
    if (ts.isPropertyAssignment(node) && node.name.getText() === 'icon') names.push(...textsInCode(node.initializer));
    if (ts.isVariableDeclaration(node) && node.name.getText() === 'ICONS')
      visitNodes(node, part => ts.isPropertyAssignment(part) && names.push(...textsInCode(part.initializer)));
  });
  return names;
}

const FILE = 'src/app/core/icons.ts';

export const name = 'every icon that a page uses is registered';
export function check(): string[] {
  const known = readFileSync(FILE, 'utf8') + readFileSync('src/app/ui/vehicles.ts', 'utf8');
  return sources().flatMap(({ path, code, template }) => {
    const icons = new IconNames();
    tmplAstVisitAll(icons, template);
    return [...new Set([...icons.names, ...namesIn(code)])]
      .filter(icon => !known.includes(`/${icon}.svg'`))
      .map(icon => `${path}: the icon "${icon}" isn't registered; import '@icons/${icon}.svg' in ${FILE} and add it there`);
  });
}
