import { existsSync, readFileSync } from 'node:fs';
import { dirname, join, relative } from 'node:path';
import {
  type AST,
  ASTWithSource,
  Conditional,
  LiteralPrimitive,
  ParenthesizedExpression,
  parseTemplate,
  type TmplAstNode,
} from '@angular/compiler';
import ts from 'typescript';
import { filesIn, root } from './run.mjs';

/** A source file of the app, with the template when it holds a component. */
export interface Source {
  path: string;
  code: ts.SourceFile;
  template: TmplAstNode[];
}

/** All source files of the app, without tests. */
export function sources(): Source[] {
  return filesIn('src/app')
    .filter(file => file.endsWith('.ts') && !file.endsWith('.spec.ts'))
    .map(file => {
      const code = ts.createSourceFile(file, readFileSync(file, 'utf8'), ts.ScriptTarget.Latest, true);
      return { path: relative(root, file), code, template: templateOf(code) };
    });
}

export function visitNodes(node: ts.Node, look: (node: ts.Node) => void): void {
  look(node);
  node.forEachChild(child => visitNodes(child, look));
}

/** The string literals to which an expression in a template can evaluate. */
export function textsInTemplate(value: AST): string[] {
  if (value instanceof ASTWithSource) return textsInTemplate(value.ast);
  if (value instanceof ParenthesizedExpression) return textsInTemplate(value.expression);
  if (value instanceof Conditional) return [...textsInTemplate(value.trueExp), ...textsInTemplate(value.falseExp)];
  return value instanceof LiteralPrimitive && typeof value.value === 'string' ? [value.value] : [];
}
/** The string literals to which an expression in code can evaluate. */
export function textsInCode(value?: ts.Node): string[] {
  if (value && ts.isConditionalExpression(value)) return [value.whenTrue, value.whenFalse].flatMap(textsInCode);
  return value && ts.isStringLiteralLike(value) ? [value.text] : [];
}

function templateOf(code: ts.SourceFile): TmplAstNode[] {
  const nodes: TmplAstNode[] = [];
  visitNodes(code, node => {
    if (!ts.isPropertyAssignment(node) || !ts.isStringLiteralLike(node.initializer)) return;
    const { text } = node.initializer;
    const file = join(dirname(code.fileName), text);
    const name = node.name.getText();
    if (name === 'template') nodes.push(...parseTemplate(text, code.fileName).nodes);
    if (name === 'templateUrl' && existsSync(file)) nodes.push(...parseTemplate(readFileSync(file, 'utf8'), file).nodes);
  });
  return nodes;
}
