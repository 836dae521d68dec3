import angular from 'angular-eslint';
import imports from 'eslint-plugin-import-x';
import { createTypeScriptImportResolver } from 'eslint-import-resolver-typescript';
import tseslint from 'typescript-eslint';

/** A folder of src/app imports only from itself and from the folders named before it. */
const layers = ['core', 'shared', 'forms', 'lists', 'lookups', 'layout', 'pages', 'custom', 'frame', 'gallery'];
const zones = layers.slice(0, -1).map((layer, i) => ({
  target: `./src/app/${layer}`,
  from: layers.slice(i + 1).map((above) => `./src/app/${above}`),
  message: `${layer}/ is used by the folders above it and may not import from them.`,
}));
// The start page's scripts run beside the framework. They use core/ alone, and no part of the app uses them.
zones.push(
  { target: './src/start', from: './src/app', except: ['./core'], message: 'start/ may import from core/ only.' },
  { target: './src/app', from: './src/start', message: 'The app may not import from start/.' },
);

const drawn = ':matches(ClassDeclaration:has(> Decorator[expression.callee.name=/^(Component|Directive)$/]))';

export default tseslint.config(
  { ignores: ['dist/**', '.angular/**', 'node_modules/**', 'test-results/**', 'public/**'] },
  {
    files: ['**/*.ts'],
    extends: [...tseslint.configs.recommended, ...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    plugins: { 'import-x': imports },
    settings: { 'import-x/resolver-next': [createTypeScriptImportResolver({ project: 'tsconfig.json' })] },
    rules: {
      'import-x/no-restricted-paths': ['error', { zones }],
      'import-x/no-cycle': ['error', { maxDepth: 6 }],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      '@angular-eslint/prefer-on-push-component-change-detection': 'error',
      '@angular-eslint/prefer-signals': 'error',
      // Selectors are part of the page contract and follow its names, not a prefix.
      '@angular-eslint/component-selector': 'off',
      '@angular-eslint/directive-selector': 'off',
      '@angular-eslint/no-input-rename': 'off',
      '@angular-eslint/no-output-rename': 'off',
      '@angular-eslint/no-output-native': 'off',
      '@angular-eslint/no-output-on-prefix': 'off',
      'no-restricted-syntax': [
        'error',
        {
          selector: `${drawn} > ClassBody > PropertyDefinition[readonly!=true][accessibility!="private"]`,
          message:
            'What a template shows is a signal held in a readonly field; a plain field that changes is not drawn.',
        },
      ],
    },
  },
  {
    // Generic widgets take rows of every kind, the stand-in serves them, and browser tests reach into pages and workers.
    files: ['src/app/{shared,forms,lists}/**/*.ts', 'stand-in/**/*.ts', 'e2e/**/*.ts'],
    rules: { '@typescript-eslint/no-explicit-any': 'off' },
  },
  {
    files: ['**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
  },
);
