import eslint from '@eslint/js';
import angular from 'angular-eslint';
import { defineConfig, globalIgnores } from 'eslint/config';
import tseslint from 'typescript-eslint';

const allIcons = "The icons of all pages would load with the first one. Import each by itself: '@icons/home-outline.svg'.";
const wholeIonic =
  'Import each component from its own address, such as "@ionic/angular/ion-button": the whole makes the first view twice as heavy.';

const forbidden = [
  { selector: 'ImportExpression[source.value="@ionic/angular"]', message: wholeIonic },
  {
    selector: 'ImportDeclaration[source.value=/^(\\.|@app)/] > ImportSpecifier[imported.name=/PageModule$/]',
    message: "Each page's module has a route with an empty path, which would take the place of the importing page's own.",
  },
];

export default defineConfig(
  globalIgnores(['dist', '.angular', 'android', 'ios', 'test-results', 'playwright-report', 'coverage', 'src/assets']),
  { linterOptions: { reportUnusedDisableDirectives: 'error' } },
  {
    files: ['**/*.{js,mjs}'],
    extends: [eslint.configs.recommended],
    // Scripts run in Node.js and, in part, in pages.
    rules: { 'no-undef': 'off' },
  },
  {
    files: ['**/*.ts'],
    extends: [eslint.configs.recommended, tseslint.configs.recommended, angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      // Pages are declared by their modules.
      '@angular-eslint/prefer-standalone': 'off',
      '@angular-eslint/component-selector': ['error', { type: 'element', prefix: 'app', style: 'kebab-case' }],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
      eqeqeq: ['error', 'smart'],
      'no-restricted-imports': 'off',
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          paths: [
            { name: '@ionic/angular', message: wholeIonic },
            { name: 'ionicons/icons', message: allIcons },
          ],
        },
      ],
      'no-restricted-syntax': ['error', ...forbidden],
    },
  },
  // A table of routes may name the module of a page that must be there from the start; a test has no other routes.
  { files: ['**/*-routing.module.ts', '**/*.spec.ts'], rules: { 'no-restricted-syntax': ['error', forbidden[0]] } },
  {
    files: ['**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
    // The shared field ties its label to whatever control stands in it.
    rules: { '@angular-eslint/template/label-has-associated-control': 'off' },
  },
);
