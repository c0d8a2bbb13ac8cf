/*
 * Sets which lint rules hold for which part of the project. A general block covers all TypeScript,
 * with type information for the promise rules, and narrower blocks then loosen or add rules for
 * folders with special needs: raw records, app code, core classes, browser tests and templates.
 * The processor also hands templates written inside components on as HTML, so that those under
 * `src` meet the last block's rules too.
 */
import angular from 'angular-eslint';
import { defineConfig } from 'eslint/config';
import tseslint from 'typescript-eslint';

/**
 * Blocks add up in this order, and a file gets the rules of each block that matches it: a model in
 * `src/app/core/models` is covered by four of them. If two matching blocks give options for the
 * same rule, the later options replace the earlier ones instead of joining them, so a further
 * restricted import for app files belongs in the existing list. The first entry has nothing but
 * `ignores`, which makes it hold for the whole project.
 */
export default defineConfig(
  { ignores: ['dist/', '.angular/', 'android/', 'ios/'] },
  {
    files: ['**/*.ts'],
    extends: [...tseslint.configs.recommended, ...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    languageOptions: { parserOptions: { projectService: true } },
    rules: {
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/no-misused-promises': 'error',
      '@typescript-eslint/no-unsafe-declaration-merging': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      '@angular-eslint/component-selector': [
        'error',
        { type: 'element', prefix: 'app', style: 'kebab-case' },
      ],
    },
  },
  {
    // Raw records come in here, and they are open by nature: a model keeps every key it is sent.
    files: ['src/app/core/models/**/*.ts', 'src/app/core/http/**/*.ts', 'sandbox/server/request-body.ts'],
    rules: { '@typescript-eslint/no-explicit-any': 'off' },
  },
  {
    files: ['src/app/**/*.ts'],
    ignores: ['**/*.spec.ts'],
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          paths: [
            {
              name: '@ionic/angular',
              message:
                'Take each part from its own file, such as @ionic/angular/ion-content: through the index, what a lazy page uses lands in the first chunk.',
              allowTypeImports: true,
            },
          ],
          patterns: [
            {
              group: ['@capacitor*/*', 'capacitor-*'],
              message: 'Import only its types: the shell provides the plugin, and src/app/native reaches it.',
              allowTypeImports: true,
            },
          ],
        },
      ],
    },
  },
  {
    files: ['src/app/core/**/*.ts'],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector:
            "ClassDeclaration[superClass.name='OpenRecord'] > ClassBody > PropertyDefinition[declare!=true][static!=true]",
          message: 'Put `declare` before it: the field would be set after the data and overwrite it.',
        },
      ],
    },
  },
  {
    files: ['e2e/**/*.spec.ts'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          name: '@playwright/test',
          message:
            'Import it from e2e/support/test.ts, whose tests also fail when the security policy blocks something.',
        },
      ],
    },
  },
  {
    files: ['src/**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
    rules: {
      // These components give their host element its content and its name.
      '@angular-eslint/template/elements-content': ['error', { allowList: ['addressOf', 'orderHeart'] }],
    },
  },
);
