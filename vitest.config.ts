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
    restoreMocks: true,
    unstubGlobals: true,
    sequence: { sequencer: LongestFirst },
    projects: [
      {
        extends: true,
        test: {
          name: 'units',
          include: ['src/**/*.test.ts', 'server/**/*.test.ts', 'sandbox/**/*.test.ts'],
          // Some of these tests go through a whole application, and the machine can be busy.
          testTimeout: 30_000,
          hookTimeout: 30_000,
        },
      },
      {
        extends: true,
        test: {
          name: 'roads',
          globalSetup: 'e2e/build.js',
          include: ['e2e/**/*.test.ts'],
          testTimeout: 180_000,
          hookTimeout: 60_000,
          // The machine can be busy, so these tests wait longer than a second for what they expect.
          expect: { poll: { timeout: 15_000 } },
          maxWorkers: 4,
          sequence: { groupOrder: 1 },
        },
      },
    ],
  },
})
