import angular from 'angular-eslint';
import typescript from 'typescript-eslint';

// Few rules, each one for a fault that has bitten someone; the formatter owns the looks.
export default typescript.config(
  { ignores: ['dist/', 'node_modules/', '.angular/', 'artifacts/'] },
  {
    files: ['**/*.ts'],
    extends: [typescript.configs.base],
    processor: angular.processInlineTemplates,
    languageOptions: { parserOptions: { projectService: { allowDefaultProject: ['vitest.config.ts'] } } },
    rules: {
      eqeqeq: ['error', 'always', { null: 'ignore' }],
      'no-unreachable': 'error',
      'no-self-compare': 'error',
      'no-constant-binary-expression': 'error',
      'no-unsafe-finally': 'error',
      '@typescript-eslint/no-explicit-any': 'error',
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/no-misused-promises': ['error', { checksVoidReturn: false }],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
      '@typescript-eslint/switch-exhaustiveness-check': ['error', { considerDefaultExhaustiveForUnions: true }],
    },
  },
  {
    files: ['**/*.html', '**/*.component.ts/*.html'],
    extends: [...angular.configs.templateAccessibility],
    rules: { '@angular-eslint/template/eqeqeq': ['error', { allowNullOrUndefined: true }] },
  },
);
