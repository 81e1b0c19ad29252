/*
 * Loads real script elements and looks at what they leave behind: elements in the document and
 * values on `window`.
 */
import { expect, test } from 'vitest';
import { loadMicroFrontend, MicroFrontendLoadError } from './loadMicroFrontend';

/**
 * The ending is a comment to the script, yet makes the address end in `.mjs`, by which `addScript`
 * chooses a module.
 */
const script = (code: string) => `data:text/javascript,${code}//.mjs`;
const count = (url: string) => [...document.scripts].filter(({ src }) => src === url).length;

test('a script runs once, however often it is asked for', async () => {
  const url = script('window.runs=(window.runs??0)+1');
  // The second call comes while the first is still loading and shares its promise; the one below
  // comes after that has settled.
  await Promise.all([loadMicroFrontend(url), loadMicroFrontend(url)]);
  await loadMicroFrontend(url);
  expect([count(url), (window as { runs?: number }).runs]).toEqual([1, 1]);
});

test('a script that could not be loaded is tried again', async () => {
  const url = `${location.origin}/sandbox/missing.mjs`;
  await expect(loadMicroFrontend(url)).rejects.toThrow(MicroFrontendLoadError);
  expect(count(url)).toBe(0);
  await expect(loadMicroFrontend(url)).rejects.toThrow(`Failed to load micro-frontend at: ${url}`);
});

test('a script finds at once what it knows by older names', async () => {
  const names = ['we.util.text.createSlug', 'we.util.ui.getPluginAdminLink', 'we.api.getArticle'];
  await loadMicroFrontend(script(`window.found=[${names.map((name) => `typeof(${name})`)}]`));
  expect((window as { found?: string[] }).found).toEqual(names.map(() => 'function'));
});
