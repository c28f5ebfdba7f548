import angular from 'angular-eslint';
import { createNodeResolver, importX } from 'eslint-plugin-import-x';
import tseslint from 'typescript-eslint';

const AREAS = ['home', 'directory', 'requests', 'documents', 'wall', 'communities', 'profile', 'messaging', 'events', 'plans', 'office', 'shell'];
const OFFICE = ['crm', 'events', 'sales', 'contracts', 'accounting', 'purchases', 'inventory', 'approvals', 'helpdesk', 'projects'];
const SHARED = ['ui', 'navigation', 'account'];

const IONIC = {
  regex: '^@ionic/angular(/lazy)?$',
  message: "Import by component path, such as '@ionic/angular/ion-list': the short import loads every component at the start.",
};
const from = (folders, message, except = '') => ({ regex: `^(\\.\\./)+(${folders.join('|')})/${except}`, message });
const APP = from(['app'], 'Only the root of the app knows its pages: open a page by its name, through Pages.');
const otherAreas = (areas, own) =>
  from(
    areas.filter((area) => area !== own),
    "Open the other area's page by its name, or use its data tool (get-data-…).",
    '(?!get-data-)',
  );
const imports = (files, ...patterns) => ({
  files,
  rules: { '@typescript-eslint/no-restricted-imports': ['error', { patterns: [IONIC, ...patterns] }] },
});

export default tseslint.config(
  { ignores: ['dist/', '.angular/', 'android/', 'ios/', 'test-results/', 'playwright-report/'] },
  {
    files: ['**/*.ts'],
    extends: [...tseslint.configs.recommendedTypeChecked, ...tseslint.configs.stylisticTypeChecked],
    languageOptions: { parserOptions: { projectService: true, tsconfigRootDir: import.meta.dirname } },
    rules: {
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      '@typescript-eslint/prefer-nullish-coalescing': 'off', // an empty text and a 0 often stand for nothing here
      '@typescript-eslint/no-misused-promises': ['error', { checksVoidReturn: false }],
      '@typescript-eslint/consistent-type-definitions': 'off',
      '@typescript-eslint/no-inferrable-types': 'off', // a switch in the configuration is a boolean, not always false
      eqeqeq: ['error', 'always', { null: 'ignore' }],
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    plugins: { 'import-x': importX },
    settings: {
      'import-x/resolver-next': [createNodeResolver({ extensions: ['.ts', '.js'] })],
      'import-x/parsers': { '@typescript-eslint/parser': ['.ts'] },
    },
    rules: {
      'import-x/no-cycle': ['error', { ignoreExternal: true, allowUnsafeDynamicCyclicDependency: true }],
      '@angular-eslint/component-class-suffix': 'off',
    },
  },
  {
    files: ['src/**/*.html', '**/*.ts/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
    rules: {
      '@angular-eslint/template/elements-content': ['error', { allowList: ['app-follow'] }], // writes its own text
    },
  },
  imports(['src/**/*.ts']),
  imports(['src/device/**/*.ts'], APP, from([...AREAS, ...SHARED, 'server', 'storage'], 'A phone facility knows nothing of the app.')),
  imports(['src/storage/**/*.ts'], APP, from([...AREAS, ...SHARED, 'server'], 'Local data know nothing of the server and the screens.')),
  imports(['src/server/**/*.ts'], APP, from([...AREAS, ...SHARED], 'The way to the server knows no screens.')),
  imports(SHARED.map((folder) => `src/${folder}/**/*.ts`), APP, from(AREAS, 'What all areas share knows none of them.')),
  ...AREAS.map((area) => imports([`src/${area}/**/*.ts`], APP, otherAreas(AREAS, area))),
  ...OFFICE.map((area) => imports([`src/office/${area}/**/*.ts`], APP, otherAreas(AREAS, 'office'), otherAreas(OFFICE, area))),
  {
    // the type of the table of pages makes opening a page by name safe
    files: ['src/navigation/page-names.ts'],
    rules: { '@typescript-eslint/no-restricted-imports': 'off', 'import-x/no-cycle': 'off' },
  },
  {
    files: ['demo-server/**/*.spec.ts'],
    rules: { '@typescript-eslint/no-floating-promises': 'off' }, // node:test's own functions
  },
);
