import eslint from '@eslint/js';
import angular from 'angular-eslint';
import { defineConfig, globalIgnores } from 'eslint/config';
import tseslint from 'typescript-eslint';

const allIcons = "The icons of all pages would load with the first one. Import each by itself: '@icons/home-outline.svg'.";
const wholeIonic =
  'Import each component from its own address, such as "@ionic/angular/ion-button": the whole makes the first view twice as heavy.';

export default defineConfig(
  globalIgnores(['dist', '.angular', 'android', 'ios', 'test-results', 'playwright-report', 'coverage', 'src/assets']),
  { linterOptions: { reportUnusedDisableDirectives: 'error' } },
  {
    files: ['**/*.{js,mjs}'],
    extends: [eslint.configs.recommended],
    // Scripts run in Node.js, and some of their functions in the browser.
    rules: { 'no-undef': 'off' },
  },
  {
    files: ['**/*.ts'],
    extends: [eslint.configs.recommended, tseslint.configs.recommended, angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    languageOptions: { parserOptions: { projectService: true } },
    rules: {
      '@angular-eslint/component-selector': ['error', { type: 'element', prefix: 'app', style: 'kebab-case' }],
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
      eqeqeq: ['error', 'smart'],
      'no-restricted-imports': 'off',
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          paths: [
            { name: '@ionic/angular', message: wholeIonic },
            { name: 'ionicons/icons', message: allIcons },
            { name: '@ionic/angular/ion-icon', message: "The app has a quicker one: import it from '@app/core/icons'." },
          ],
        },
      ],
      'no-restricted-syntax': ['error', { selector: 'ImportExpression[source.value="@ionic/angular"]', message: wholeIonic }],
      'no-duplicate-imports': ['error', { allowSeparateTypeImports: true }],
      'no-restricted-properties': [
        'error',
        { object: 'URL', property: 'parse', message: 'The oldest phones lack it.' },
        { property: 'checkVisibility', message: 'The oldest phones lack it.' },
      ],
    },
  },
  {
    files: ['**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
    // The shared field component connects its label with the control inside it.
    rules: { '@angular-eslint/template/label-has-associated-control': 'off' },
  },
);
