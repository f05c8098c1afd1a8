import { defineConfig } from 'vitest/config'

export default defineConfig({
  resolve: { alias: { '@': `${import.meta.dirname}/src` } },
  test: {
    include: ['tests/rules/**/*.test.ts'],
    silent: true,
    env: { TZ: 'Asia/Shanghai' },
    // Generous, so that other work on the same machine fails no test.
    testTimeout: 60_000,
  },
})
