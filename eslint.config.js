const expo = require('eslint-config-expo/flat');

/** The rooms of the house from top to bottom, as the README lists them. What stands lower knows nothing of what is above. */
const ROOMS = [
  'app/**',
  'gallery/**',
  'features/**',
  'session/*/**',
  'notifications/**',
  'devices/**',
  'charts/**',
  'components/**',
  'data/**',
  'live/**',
  'session/*.*',
  'navigation/**',
  'api/**',
  'format/**',
  'i18n/**',
  'theme/**',
  'platform/**',
].map((room) => `src/${room}`);

/** A feature's records and vocabularies may be imported by anyone; its screens, pieces and hooks may not. */
const DRAWN = 'src/features/**/{*.tsx,use*.ts}';

const importsDownwards = ROOMS.slice(1).map((target, above) => ({
  target,
  from: ROOMS.slice(0, above + 1).map((room) => (room === 'src/features/**' ? DRAWN : room)),
  message: 'It stands higher in the house. Imports run downwards through the list in the README.',
}));

module.exports = [
  ...expo,
  { ignores: ['dist/*', 'android/*', '.expo/*', 'coverage/*', 'test-results/*'] },
  {
    rules: {
      'import/no-cycle': 'error',
      'import/no-default-export': 'error',
      'import/no-restricted-paths': ['error', { zones: importsDownwards }],
      'import/order': [
        'error',
        {
          groups: [['builtin', 'external'], 'internal', ['parent', 'sibling', 'index']],
          pathGroups: [{ pattern: '@/**', group: 'internal' }],
          pathGroupsExcludedImportTypes: ['builtin'],
          'newlines-between': 'always',
          alphabetize: { order: 'asc', caseInsensitive: true },
        },
      ],
      'no-restricted-imports': [
        'error',
        {
          paths: [
            {
              name: 'react-native',
              importNames: ['Platform'],
              message: 'Platform differences are files in src/platform.',
            },
          ],
        },
      ],
    },
  },
  { files: ['src/platform/**', '*.config.js', 'plugins/**'], rules: { 'no-restricted-imports': 'off' } },
  {
    files: ['*.config.{js,ts}', '**/*.config.ts', '{e2e,phone}/globalSetup.ts'],
    rules: { 'import/no-default-export': 'off' },
  },
  // Tests draw what they test in the whole app.
  { files: ['**/*.test.{ts,tsx}', 'src/testing/**'], rules: { 'import/no-restricted-paths': 'off' } },
  {
    files: ['service/**'],
    rules: {
      'no-restricted-syntax': [
        'error',
        ...['> ObjectExpression', '> BlockStatement > ReturnStatement > ObjectExpression'].map((answer) => ({
          selector: `CallExpression[callee.name=/^(get|post|put|remove)$/] > ArrowFunctionExpression:not([returnType]) ${answer}`,
          message:
            "An answer has the type of the app's record, so that no field is misspelt: (…): Supplier => …",
        })),
      ],
    },
  },
  // Playwright hands its fixtures over in a function called "use".
  { files: ['{e2e,phone}/**'], rules: { 'react-hooks/rules-of-hooks': 'off' } },
];
