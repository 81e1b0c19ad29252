/*
 * Adds the test settings to those of the build and splits the tests into two projects. Unit tests
 * run inside a headless Chromium, journeys run in Node after a global setup shared by them all.
 * Both inherit the common settings, such as the polling time.
 */
import { playwright } from '@vitest/browser-playwright';
import { defineConfig, mergeConfig } from 'vitest/config';
import { findChromium } from './scripts/chromium.mjs';
import vite from './vite.config.ts';

/**
 * Merging joins lists instead of replacing them, so the library named here is added to those
 * prepared by the build settings. Polling gives up after 20 seconds, below the 45 and 60 seconds
 * of a test, so a single failed poll can report itself before the test runs out.
 */
export default mergeConfig(
  vite,
  defineConfig({
    optimizeDeps: { include: ['vitest-browser-react'] },
    test: {
      expect: { poll: { timeout: 20_000 } },
      // Each worker drives a browser of its own, which needs more than one core.
      maxWorkers: 3,
      projects: [
        {
          extends: true,
          test: {
            name: 'unit',
            testTimeout: 45_000,
            include: ['src/**/*.test.{ts,tsx}', 'sandbox/**/*.test.ts'],
            setupFiles: ['./tests/setup.ts'],
            browser: {
              enabled: true,
              headless: true,
              screenshotFailures: false,
              provider: playwright({
                launchOptions: {
                  executablePath: findChromium() ?? undefined,
                  args: [
                    '--disable-gpu',
                    '--disable-quic',
                    '--disable-background-networking',
                    '--disable-sync',
                  ],
                },
              }),
              instances: [{ browser: 'chromium', viewport: { width: 1280, height: 800 } }],
            },
          },
        },
        {
          extends: true,
          test: {
            name: 'journeys',
            include: ['tests/**/*.test.ts'],
            environment: 'node',
            globalSetup: ['./tests/serve.ts'],
            testTimeout: 60_000,
            hookTimeout: 60_000,
          },
        },
      ],
    },
  }),
);
