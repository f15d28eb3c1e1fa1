import { dirname, relative, resolve } from 'node:path';
import angular from 'angular-eslint';
import tseslint from 'typescript-eslint';

// Imports go down this list only, and one area of pages never imports another: it opens the other's screens by name.
const LAYERS = ['pages', 'shared', 'core', 'services', 'native', 'model'];
const APP = resolve('src/app');

const layers = {
  create(context) {
    const check = (node) => {
      const from = relative(APP, context.filename).split('/');
      const path = node.source.value;
      // The tables of screens and routes stand above all layers.
      if (from.length === 1 || from[0] === '..' || !path?.startsWith('.')) return;
      const to = relative(APP, resolve(dirname(context.filename), path)).split('/');
      // What tests share and the texts lie beside the app. What the compiler alone knows of the screens binds nothing.
      const isScreenType = to[0] === 'screens' && node.importKind === 'type' && from[0] !== 'model';
      if (to[0] === '..' || isScreenType) return;
      const [here, there] = [LAYERS.indexOf(from[0]), LAYERS.indexOf(to[0])];
      if (there < here) context.report({ node, message: `${from[0]}/ must not import from ${to[0]}/` });
      if (from[0] === 'pages' && to[0] === 'pages' && from[1] !== to[1]) {
        context.report({
          node,
          message: `pages/${from[1]} must not import from pages/${to[1]}: open the screen by name`,
        });
      }
    };
    return { ImportDeclaration: check, ImportExpression: check };
  },
};

export default tseslint.config(
  { ignores: ['dist', '.angular', 'node_modules', 'playwright-report', 'test-results'] },
  {
    files: ['**/*.ts'],
    extends: [...tseslint.configs.recommended, ...tseslint.configs.stylistic],
    plugins: { app: { rules: { layers } } },
    rules: {
      'app/layers': 'error',
      '@typescript-eslint/consistent-type-imports': 'error',
      '@typescript-eslint/no-unused-vars': [
        'error',
        { argsIgnorePattern: '^_', varsIgnorePattern: '^_', ignoreRestSiblings: true },
      ],
      '@typescript-eslint/no-non-null-assertion': 'off',
      // The index carries every component that any screen uses into the first load.
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          paths: [
            {
              name: '@ionic/angular',
              allowTypeImports: true,
              message: 'Import from the path of its own, such as @ionic/angular/ion-button',
            },
          ],
        },
      ],
      '@typescript-eslint/no-unused-expressions': ['error', { allowShortCircuit: true, allowTernary: true }],
    },
  },
  {
    files: ['src/app/**/*.ts'],
    extends: [...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/component-class-suffix': 'off',
      // Pages are named as others open them.
      '@angular-eslint/component-selector': 'off',
      '@angular-eslint/directive-selector': 'off',
      // The same record is held by several screens and changed in place.
      '@angular-eslint/prefer-on-push-component-change-detection': 'off',
    },
  },
  {
    files: ['src/app/**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
  },
);
