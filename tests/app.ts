import { type Browser, chromium, type Page } from 'playwright';
import { afterAll, afterEach, expect, inject } from 'vitest';
import type { Fault } from '../sandbox/state';
import { findChromium } from '../scripts/chromium.mjs';
import { playNativeShell } from './native-shell';

const SIZES = {
  desktop: { viewport: { width: 1280, height: 800 } },
  phone: {
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    userAgent:
      'Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/130.0.0.0 Mobile Safari/537.36',
  },
} as const;
/** Some of the client, and of the libraries in it, goes by this name. */
const IPHONE =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Mobile/15E148';

interface Visitor {
  /** Whose session the browser has; absent: nobody is signed in. */
  as?: 'employee' | 'editor' | 'admin';
  /** The company whose data nobody has tidied up. */
  company?: 'untidy';
  /** Somebody else's page: both then see the same company change. */
  colleague?: Page;
  size?: keyof typeof SIZES;
  /** Feature flags to switch on, or off with a leading "-". */
  flags?: string[];
  locale?: 'en_US' | 'de_DE';
  path?: string;
  /** Replies that fail, from the first request on. */
  faults?: Fault[];
  /** The native shell around the client, as `nativeShell` on the page. */
  shell?: 'ios' | 'android';
  /** A script that runs before the client's own. */
  before?: string;
}

let browser: Browser | undefined;

/** What the policy of the pages has kept back. */
const violations: string[] = [];
const VIOLATION = 'Against the policy:';

afterEach(() => {
  expect(violations.splice(0)).toEqual([]);
});

afterAll(async () => {
  await browser?.close();
  browser = undefined;
});

/** Opens the built client in a browser of its own, as the given person. */
export async function openApp(visitor: Visitor = {}): Promise<Page> {
  const {
    as,
    company = '',
    colleague,
    size = 'desktop',
    flags = [],
    locale = 'en_US',
    path = '/',
    faults = [],
  } = visitor;
  browser ??= await chromium.launch({ executablePath: findChromium() ?? undefined });
  const context = await browser.newContext({
    ...SIZES[size],
    ...(visitor.shell === 'ios' && { userAgent: IPHONE }),
    baseURL: inject('address'),
    locale: locale.replace('_', '-'),
    reducedMotion: 'reduce',
  });
  const companion = (await colleague?.context().cookies())?.find(({ name }) => /_session_/.test(name));
  const wishes = `company=${company}&flags=${flags}&with=${companion?.value ?? ''}`;
  // A visitor without wishes comes as everybody does the first time: the sandbox has never seen the browser.
  if (as) await context.request.post(`/sandbox/sign-in?as=${as}&locale=${locale}&${wishes}`);
  else if (company || flags.length + faults.length > 0)
    await context.request.post(`/sandbox/visit?${wishes}`);
  for (const fault of faults) await context.request.post('/sandbox/fail', { data: fault });
  context.on('console', (message) => {
    if (message.text().startsWith(VIOLATION)) violations.push(message.text());
  });
  await context.addInitScript(reportViolations, VIOLATION);
  // Before the test's own time is up, so that a failure names the step that hung.
  context.setDefaultTimeout(50_000);
  const page = await context.newPage();
  // One script: several would run in any order.
  const shell = visitor.shell && `(${playNativeShell})('${visitor.shell}');`;
  await page.addInitScript(`${shell ?? ''}${visitor.before ?? ''}`);
  await page.goto(path);
  return page;
}

/** As people do, when what they have closed is gone: its entry leaves the history a moment later. */
export async function goBack(page: Page): Promise<void> {
  await page.evaluate(waitForStillHistory);
  await page.goBack();
}

async function waitForStillHistory(): Promise<void> {
  let key: unknown;
  do {
    key = history.state?.key;
    await new Promise((resolve) => setTimeout(resolve, 250));
  } while (history.state?.key !== key);
}

/** Runs in each page and frame. */
function reportViolations(prefix: string): void {
  addEventListener('securitypolicyviolation', (event) => {
    const { target, effectiveDirective, blockedURI, sourceFile, lineNumber, columnNumber } = event;
    // The cleaning reads handlers in a document of its own, and leaves them there.
    if (target === document && effectiveDirective === 'script-src-attr') return;
    console.error(prefix, effectiveDirective, blockedURI, `${sourceFile}:${lineNumber}:${columnNumber}`);
  });
}
