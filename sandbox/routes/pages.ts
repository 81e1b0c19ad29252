/*
 * Finds pages through the menu and their texts in `tenant.pages`, and joins the two into the
 * records that clients read. A page's English title links node and text: `textOf` looks the text
 * up by it, and page links inside the HTML name it as well. Texts are stored with placeholders,
 * which `localized` fills in on the way out, so the addresses follow the tenant's origin. Saving
 * stores a new entry under the same title and answers with the record built from it.
 */
import { readRecord, refuse, router, type SandboxContext, signedIn } from '../state';
import type { MenuNode } from '../tenant/menu';
import type { PageText } from '../tenant/pages/text';
import { mergeContents } from './articles';

/** The pages of the menu, as employees read them. */
export const pages = router();

/**
 * Stands in as the date for pages that have no `updated` value of their own.
 */
const FIRST_EDITION = '2026-12-07T08:00:00.000Z';

pages.get('/api/installations/:id', (c, next) => {
  const node = findPage(c);
  return node ? c.json(installation(c, node)) : next();
});

pages.get('/api/pages/:id', (c) => {
  const node = findPage(c);
  if (!node) return refuse(c, 404, 'NotFoundException');
  // A menu node may have no text yet; the defaults then give an ordinary page with empty contents
  // instead of an error.
  const { contents = {}, isDesigned } = textOf(c, node) ?? {};
  return c.json({
    id: node.installationID,
    contentType: isDesigned ? 'CONTENT_DOCUMENT' : 'PAGE',
    contents: localized(c, contents),
    updatedAt: FIRST_EDITION,
  });
});

/** Editors send what has changed. */
pages.post('/api/installations/:id', async (c, next) => {
  const node = findPage(c);
  // Passes an unknown id on before the body is read, so a later handler for this path can still
  // answer.
  if (!node) return next();
  const text = textOf(c, node);
  const changes = await readRecord(c);
  if (!signedIn(c)?.rights.includes('ACCESS_ADMIN')) return refuse(c, 403, 'AccessDeniedException');
  // Designed pages can't be edited through this route, and neither can a page that has no stored
  // text.
  if (!changes || !text || text.isDesigned) return refuse(c, 400, 'InvalidParameterException', 4003);
  // `mergeContents` works on records, while the store keeps plain strings. So 'x' is wrapped as `{
  // content: 'x' }` here and unwrapped again after the merge.
  const stored = Object.entries(text.contents).map(([locale, content]) => [locale, { content }] as const);
  const merged = mergeContents<{ content?: string }>(Object.fromEntries(stored), changes.contents);
  const contents = Object.entries(merged).map(([locale, { content = '' }]) => [locale, content] as const);
  const { tenant } = c.get('visit');
  // Builds a new `pages` object instead of writing into the old one, so whoever else holds the old
  // object sees no change. The sent `config` is laid over the stored one field by field, and
  // fields it doesn't mention stay.
  tenant.pages = {
    ...tenant.pages,
    [titleOf(node)]: {
      ...text,
      contents: Object.fromEntries(contents),
      config: { ...text.config, ...(changes.config as PageText['config']) },
      updated: new Date().toISOString(),
    },
  };
  return c.json(installation(c, node));
});

pages.get('/api/installations/:id/menu/managed', (c) => {
  const node = findPage(c);
  // An id without a page gives an empty list, not a 404.
  return c.json({ data: node ? [{ id: node.id, installationID: node.installationID }] : [] });
});

/** A translation comes as the whole record, with the added language and the way back. */
pages.post('/api/installations/:id/translate', (c) => {
  const node = findPage(c);
  const text = node && textOf(c, node);
  if (!node || !text?.translation) return refuse(c, 404, 'NotFoundException');
  // Adds the translation's languages to the existing ones; where both have a language, the
  // translation wins. Nothing is stored.
  const contents = { ...localized(c, text.contents), ...localized(c, text.translation) };
  return c.json({ ...installation(c, node), contents, links: linkTo(c, 'original') });
});

pages.post('/api/installations/:id/original', (c) => {
  const node = findPage(c);
  return node ? c.json(installation(c, node)) : refuse(c, 404, 'NotFoundException');
});

function installation(c: SandboxContext, node: MenuNode) {
  // Covers pages without a text as well: they get empty contents and the date of the first
  // edition.
  const { contents = {}, translation, isDesigned, config, updated = FIRST_EDITION } = textOf(c, node) ?? {};
  const mayWrite = signedIn(c)?.rights.includes('ACCESS_ADMIN') ?? false;
  // A designed page sends empty `contents` here; its text comes from `/api/pages/:id`. The
  // `translate` link appears only when a translation exists.
  return {
    id: node.installationID,
    entityType: 'installation',
    pluginID: 'page',
    rights: mayWrite ? ['CONTENT'] : [],
    updated,
    config: { localization: node.config.localization, showAdminActions: true, ...config },
    contents: isDesigned ? {} : localized(c, contents),
    links: { preview: { href: node.target.url }, ...(translation && linkTo(c, 'translate')) },
  };
}

const linkTo = (c: SandboxContext, action: 'translate' | 'original') => {
  const { origin } = c.get('visit').tenant;
  // Uses the id from the current route, so it fits only handlers whose path has `:id`.
  const href = `${origin}/api/installations/${c.req.param('id')}/${action}`;
  return { [action]: { href, method: 'POST' } };
};

/**
 * Puts each node before its children and goes down to any depth.
 */
const allNodes = (nodes: MenuNode[]): MenuNode[] =>
  nodes.flatMap((node) => [node, ...allNodes(node.children.data)]);

const findPage = (c: SandboxContext): MenuNode | undefined =>
  allNodes(c.get('visit').tenant.menu.nodes).find(
    ({ pluginID, installationID }) => pluginID === 'page' && installationID === c.req.param('id'),
  );

/**
 * This title is the key into `tenant.pages`, so nodes with the same English title share one text.
 */
const titleOf = (node: MenuNode): string => node.config.localization.en_US?.title ?? '';

const textOf = (c: SandboxContext, node: MenuNode): PageText | undefined =>
  c.get('visit').tenant.pages[titleOf(node)];

/** Each language with its addresses filled in. */
function localized(c: SandboxContext, contents: Record<string, string>) {
  const { origin, menu } = c.get('visit').tenant;
  const nodes = allNodes(menu.nodes);
  // A title that no node has leads to the origin, so the link still has a target.
  const addressOf = (title: string) => nodes.find((node) => titleOf(node) === title)?.target.url ?? origin;
  // Fills in media addresses first, then page links: `{page:Canteen}` becomes the address of the
  // node titled Canteen. The pattern takes everything up to the closing brace, so titles may
  // contain spaces.
  const fill = (html: string) =>
    html
      .replaceAll('{media}', `${origin}/api/media/halvern`)
      .replace(/\{page:([^}]+)\}/g, (_, title) => addressOf(title));
  return Object.fromEntries(
    Object.entries(contents).map(([locale, html]) => [locale, { content: fill(html) }]),
  );
}
