import { appQueryClient } from '@/api/query/client';
import { RestApiBase } from '@/api/service/rest-api-base';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { loadMicroFrontend } from '@/core/loadMicroFrontend';
import { parseInert } from '@/core/util/dom';
import { blockAttributes } from './definitions';
import { addDefinition, defineBlock, definitions, withWidgetAttributes } from './elements';
import { type BlockRegistration, createTenantBlock } from './TenantBlock';

/** A script that adds widgets of the tenant's own, and the elements that it brings. */
interface TenantScript {
  url: string;
  elements?: string[];
  attributes?: string[];
}

/**
 * Has texts keep the widgets of the tenant, also those whose script never runs. Answers the scripts; fails when
 * their list cannot be loaded.
 */
export async function knowWidgets(): Promise<TenantScript[]> {
  if (!AuthMgr.hasUser()) return [];
  const reply = await appQueryClient.fetchQuery({
    queryKey: ['widgets'],
    queryFn: () => widgetsApi.get<{ data?: TenantScript[] }>({ endpoint: '/widgets', silentFail: true }),
    staleTime: Number.POSITIVE_INFINITY,
  });
  const scripts = reply?.data ?? [];
  for (const { elements = [], attributes = [] } of scripts) {
    for (const name of elements) {
      if (!definitions.has(name)) addDefinition({ name, attributes: withWidgetAttributes(attributes) });
    }
  }
  return scripts;
}

/**
 * Has a text keep the widgets whose script has not come, or never does, where they stand. Which widgets the scripts
 * of every page bring is written nowhere: with such scripts, each element that nobody knows is taken for one.
 */
export function keepAbsentWidgets(html: string): void {
  const hasScripts = Boolean(AuthMgr.getBranchConfig(true)?.customJS?.length);
  for (const element of parseInert(html).querySelectorAll('*')) {
    const name = element.localName;
    const known = definitions.get(name);
    if (!name.includes('-') || known?.factory || !(known || hasScripts)) continue;
    const isInLine = known?.blockLevel || element.closest('p, h1, h2, h3');
    addDefinition({ attributes: ['*'], ...known, name, blockLevel: isInLine ? 'inline' : undefined });
  }
}

/** For readers: whoever opens the next text asks again. */
export const discoverWidgets = (): Promise<TenantScript[]> => knowWidgets().catch(() => []);

/** Fetches the scripts whose widgets stand in a text, or all. */
export async function loadScripts(text?: Element): Promise<void> {
  for (const { url, elements = [] } of await discoverWidgets()) {
    const isNeeded = !text || elements.some((name) => text.getElementsByTagName(name).length > 0);
    if (isNeeded) fetchScript(url);
  }
}

/** One that did not come is fetched again when there is a connection. */
function fetchScript(url: string): void {
  loadMicroFrontend(url).catch((error) => {
    reportError(error);
    window.addEventListener('online', () => fetchScript(url), { once: true });
  });
}

const widgetsApi = new RestApiBase({ pathPrefix: '/api' });

/** Takes over a widget from the script that brings it. Of two with one name the first stays, in all windows. */
export function registerWidget({ blockDefinition }: BlockRegistration): void {
  const { name, attributes } = blockDefinition;
  if (Object.hasOwn(blockAttributes, name)) throw new TypeError(`The block "${name}" is the client's own.`);
  if (definitions.get(name)?.factory) return;
  blockDefinition.attributes = withWidgetAttributes(attributes);
  const definition = { ...blockDefinition, factory: createTenantBlock(blockDefinition) };
  addDefinition(definition);
  defineBlock(definition);
}
