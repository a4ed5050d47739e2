import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { BaseSequencer, type TestSpecification } from 'vitest/node'
import { alias } from './vite.config.ts'

/**
 * These test files take longest, so they start first. Otherwise vitest sorts by file size if it has no durations of an earlier
 * run. Then these files would start last, and the other workers would have nothing left to do.
 */
const longest = ['forms', 'items', 'company-road', 'road', 'every-page']

class LongestFirst extends BaseSequencer {
  async sort(files: TestSpecification[]) {
    const place = ({ moduleId }: TestSpecification) => {
      const at = longest.findIndex((name) => moduleId.endsWith(`/e2e/${name}.test.ts`))
      return at < 0 ? longest.length : at
    }
    return (await super.sort(files)).sort((a, b) => place(a) - place(b))
  }
}

export default defineConfig({
  plugins: [vue()],
  resolve: { alias },
  test: {
    // Calls to the server are written to the console. They are shown only for failed tests.
    silent: 'passed-only',
    // Whole forms are left out. They would hide what failed.
    onConsoleLog: (text, type) => type === 'stderr' || text.length <= 2000,
    restoreMocks: true,
    unstubGlobals: true,
    sequence: { sequencer: LongestFirst },
    // The time limits below end only tests that hang. On a busy machine, a test can take many times longer than usual.
    projects: [
      {
        extends: true,
        test: {
          name: 'units',
          include: ['src/**/*.test.ts', 'server/**/*.test.ts', 'sandbox/**/*.test.ts'],
          testTimeout: 3 * 60_000,
          hookTimeout: 3 * 60_000,
        },
      },
      {
        extends: true,
        test: {
          name: 'roads',
          globalSetup: 'e2e/build.js',
          include: ['e2e/**/*.test.ts'],
          testTimeout: 30 * 60_000,
          hookTimeout: 30 * 60_000,
          expect: { poll: { timeout: 60_000 } },
          maxWorkers: 4,
          sequence: { groupOrder: 1 },
        },
      },
    ],
  },
})
