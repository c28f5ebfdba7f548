import angular from 'angular-eslint';
import { createNodeResolver, importX } from 'eslint-plugin-import-x';
import tseslint from 'typescript-eslint';

// The house from the ground up: a floor uses only those below it. The areas stand side by side on top.
const FLOORS = {
  device: 'A phone facility knows nothing of the app.',
  storage: 'Local data know nothing of the server and the screens.',
  server: 'The way to the server knows no screens.',
  navigation: 'Navigation knows pages by their names, and neither users nor records.',
  session: 'The session knows no screens: publish an app event, or open a page by its name.',
  ui: 'A block knows no kind of record: what does belongs in records/.',
  records: 'What several areas share knows none of them: open their pages by name.',
};
const AREAS =
  'account shell home directory requests documents wall communities profile messaging events plans office'.split(' ');
const OFFICE = 'crm partners events sales contracts accounting purchases inventory approvals helpdesk projects'.split(
  ' ',
);

// What would make the first load heavier.
const IONIC = [
  {
    regex: '^@ionic/angular(/lazy)?$',
    message:
      "Import by component path, such as '@ionic/angular/ion-list': the short import loads every component at the start.",
  },
  {
    regex: '^@ionic/angular/provide$',
    message:
      "Use provideIonic of navigation/provide-ionic: this one brings Angular's router (26 KiB), which is unused.",
  },
  {
    regex: '^@ionic/angular/ion-back-button$',
    message: "Use BackButton of ui/page/back-button: this one brings Angular's router (26 KiB), which is unused.",
  },
];
const OVERLAYS = {
  regex: '^@ionic/angular/(alert|loading|modal|popover)-controller$',
  allowTypeImports: true,
  message:
    'Use Loadings, Pages or injectOverlays of navigation/: they keep the overlays (31 KiB) out of the first load.',
};
const SIDEWAYS = 'No area imports another: open its page by name, or move what both need down to records/ or ui/.';
const ONE_DOOR = 'Markup goes through <app-written>, which keeps its links and its looks in check.';
const MARKUP = '/^(inner|outer)H(TML|tml)$/';

/** Files in `target` may import nothing from the folders `from`. */
const zone = (target, from, message) => ({
  target: `src/${target}`,
  from: from.map((folder) => `src/${folder}`),
  message,
});
const others = (folders, own) => folders.filter((folder) => folder !== own);
const floors = Object.keys(FLOORS);
const office = OFFICE.map((area) => `office/${area}`);
const zones = [
  ...floors.map((floor, level) => zone(floor, [...floors.slice(level + 1), ...AREAS], FLOORS[floor])),
  ...AREAS.map((area) => zone(area, others(AREAS, area), SIDEWAYS)),
  ...['office/blocks', ...office].map((area) => zone(area, others(office, area), SIDEWAYS)),
  ...[...floors, ...AREAS].map((folder) =>
    zone(folder, ['app'], 'Only the root of the app knows its pages: open a page by its name, through Pages.'),
  ),
];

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
      'import-x/no-restricted-paths': ['error', { basePath: import.meta.dirname, zones }],
      '@typescript-eslint/no-restricted-imports': ['error', { patterns: [...IONIC, OVERLAYS] }],
      '@angular-eslint/component-class-suffix': 'off',
      'no-restricted-syntax': [
        'error',
        { selector: `AssignmentExpression[left.property.name=${MARKUP}]`, message: ONE_DOOR },
        { selector: 'Identifier[name=/^(insertAdjacentHTML|bypassSecurityTrustHtml)$/]', message: ONE_DOOR },
      ],
    },
  },
  {
    files: ['src/**/*.html', '**/*.ts/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
    rules: {
      '@angular-eslint/template/elements-content': ['error', { allowList: ['app-follow'] }], // writes its own text
      'no-restricted-syntax': ['error', { selector: `BoundAttribute[name=${MARKUP}]`, message: ONE_DOOR }],
    },
  },
  {
    // the type of the table of pages makes opening a page by name safe
    files: ['src/navigation/page-names.ts'],
    rules: { 'import-x/no-restricted-paths': 'off', 'import-x/no-cycle': 'off' },
  },
  {
    files: ['src/navigation/overlays.ts', 'src/**/*.spec.ts'],
    rules: { '@typescript-eslint/no-restricted-imports': ['error', { patterns: IONIC }] },
  },
  {
    files: ['demo-server/**/*.spec.ts'],
    rules: { '@typescript-eslint/no-floating-promises': 'off' }, // node:test's own functions
  },
);
