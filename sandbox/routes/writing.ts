/*
 * Imitates two writing services with fixed rules, so equal requests get equal replies. Translation
 * returns each text with a language mark in front; completion picks a canned answer by what the
 * prompt contains.
 */
import { readRecord, refuse, router } from '../state';

/** Machines that help with writing: one translates, one answers. */
export const writing = router();

/** It only marks what it would have translated. */
writing.post('/api/translations', async (c) => {
  const record = await readRecord(c);
  const { sourceLanguage, targetLanguage, contents } = record ?? {};
  const { availableLocales } = c.get('visit').tenant.branch.config;
  // The target has to be one of the branch's languages and differ from the source.
  const isKnown = availableLocales.includes(String(targetLanguage)) && sourceLanguage !== targetLanguage;
  if (!isKnown || !contents || typeof contents !== 'object')
    return refuse(c, 400, 'InvalidParameterException', 4003);
  const mark = `[${String(targetLanguage).slice(0, 2)}] `;
  // The mark goes behind the leading tags, so that the markup stays intact: '<p>Hello</p>' for
  // de_DE becomes '<p>[de] Hello</p>'. Empty texts and other values pass unchanged.
  const translated = Object.entries(contents).map(([slug, text]) => [
    slug,
    typeof text === 'string' && text ? text.replace(/^((?:<[^>]+>)*)/, `$1${mark}`) : text,
  ]);
  return c.json({ contents: Object.fromEntries(translated) });
});

/**
 * The first pattern that matches wins, so order matters for prompts that fit several.
 */
const ANSWERS: Array<[asked: RegExp, answer: string]> = [
  [/news post title/, '"Warmer halls, smaller bills"'],
  [/teaser text/, 'What if the heat we throw away kept us warm? In Kassel it does.'],
  [/bulleted list/, '- Less gas\n- Less carbon dioxide\n- Warm halls'],
  [/concise/, 'Waste heat now warms all four halls.'],
];

writing.post('/api/ai/v2/:model/completions', async (c) => {
  const record = await readRecord(c);
  const [prompt, ...others] = Array.isArray(record?.prompt) ? record.prompt : [];
  const budget = Number(record?.max_tokens);
  // A missing max_tokens becomes NaN, which fails both comparisons.
  const isValid = typeof prompt === 'string' && others.length === 0 && budget >= 1 && budget <= 2048;
  if (!isValid || record?.temperature !== 0.7) return c.json({ code: 400, message: 'Bad request' }, 400);
  if (prompt.includes('explosives')) return c.json({ code: 40001, message: 'Harmful prompt' }, 400);
  const text = ANSWERS.find(([asked]) => asked.test(prompt))?.[1] ?? 'A text by a machine.\nIn two lines.';
  return c.json({ text });
});
