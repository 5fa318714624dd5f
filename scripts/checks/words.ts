import { type BindingPipe, CombinedRecursiveAstVisitor, tmplAstVisitAll } from '@angular/compiler';
import ts from 'typescript';
import { LANGUAGE_CODES, wordFiles } from '../../platform/words';
import { visitNodes, sources, textsInTemplate, textsInCode } from '../app-sources';
import { FIRST } from '../words.mjs';

/** Collects the translation keys that a template names itself. Keys that come from variables can't be checked. */
class WordKeys extends CombinedRecursiveAstVisitor {
  readonly keys: string[] = [];

  override visitPipe(pipe: BindingPipe, context: unknown): void {
    if (pipe.name === 'notTranslate') this.keys.push(...textsInTemplate(pipe.exp));
    super.visitPipe(pipe, context);
  }
}

/** The translation keys that code passes to `translate` itself. */
function calledKeys(code: ts.SourceFile): string[] {
  const keys: string[] = [];
  visitNodes(code, node => {
    if (ts.isCallExpression(node) && node.expression.getText() === 'translate') keys.push(...textsInCode(node.arguments[0]));
  });
  return keys;
}

/** The files of the pages before the sign-in, whose texts load first. */
const FIRST_PAGES = /^src\/app\/(core|ui|app\.component|auth\/(landing-page|login|otp|guest-login)|common\/no-internet)\b/;

export const name = 'every translation key has its texts';
export function check(): string[] {
  const faults: string[] = [];
  const known = new Map<string, string>();
  for (const [file, words] of Object.entries(wordFiles))
    for (const [key, texts] of Object.entries(words)) {
      const missing = LANGUAGE_CODES.filter((_, column) => !texts[column]?.trim());
      if (missing.length) faults.push(`src/words/${file}: "${key}" has no text in ${missing.join(', ')}`);
      if (known.has(key)) faults.push(`src/words/${file}: "${key}" stands in ${known.get(key)} too`);
      known.set(key, file);
    }
  for (const { path, code, template } of sources()) {
    const used = new WordKeys();
    tmplAstVisitAll(used, template);
    for (const key of new Set([...used.keys, ...calledKeys(code)]))
      if (key.trim() && !known.has(key)) faults.push(`${path}: "${key}" has no text; add it to a file of src/words`);
      else if (key.trim() && FIRST_PAGES.test(path) && !FIRST.includes(known.get(key)!.replace('.ts', '')))
        faults.push(`${path}: move "${key}" in src/words to one of ${FIRST.join(', ')}, which load first`);
  }
  return faults;
}
