const expo = require('eslint-config-expo/flat');

module.exports = [
  ...expo,
  { ignores: ['dist/*', 'android/*', '.expo/*', 'coverage/*', 'test-results/*'] },
  {
    rules: {
      'import/no-cycle': 'error',
      'import/no-default-export': 'error',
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
    files: ['*.config.{js,ts}', '**/*.config.ts', 'e2e/globalSetup.ts'],
    rules: { 'import/no-default-export': 'off' },
  },
  // Playwright hands its fixtures over in a function called "use".
  { files: ['e2e/**'], rules: { 'react-hooks/rules-of-hooks': 'off' } },
];
