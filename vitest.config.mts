import { defineConfig } from 'vitest/config'

/** Rules are tested as the browser runs them. */
const withoutPhoneCode = {
  name: 'without-phone-code',
  enforce: 'pre' as const,
  transform: (code: string) => code.replace(/^\/\/ #ifdef APP-PLUS\nimport [\s\S]*?\/\/ #endif/gm, imports => imports.replace(/.+/g, '')),
}

export default defineConfig({
  plugins: [withoutPhoneCode],
  resolve: { alias: { '@': `${import.meta.dirname}/src` } },
  test: { include: ['tests/rules/**/*.test.ts'], silent: true, env: { TZ: 'Asia/Shanghai' } },
})
