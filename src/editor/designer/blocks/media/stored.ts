/*
 * Translates media between the stored document and the editor's nodes, in both directions.
 * Importing the module registers the processors; it exports nothing, so it has to be imported for
 * that effect. A stored block of type "medium" becomes the node that its variant names, and that
 * node becomes such a block again once its file has an id.
 */
import { idOf } from '../../document/convert';
import { registerBlockProcessor, registerNodeProcessor } from '../../document/processors';
import type { EditorNode } from '../../document/types';

/** What each kind of file keeps beside its address. */
const METADATA = { image: ['caption', 'altText'], video: ['caption'], pdf: ['caption'] };
type Variant = keyof typeof METADATA;

/**
 * Object.hasOwn looks at the table's own keys, so an inherited name such as "toString" is no
 * variant.
 */
const isVariant = (variant: unknown): variant is Variant =>
  typeof variant === 'string' && Object.hasOwn(METADATA, variant);

interface MediumConfig extends Record<string, unknown> {
  variant: Variant;
  source?: { type: 'internal'; id?: string; url?: string };
  metadata?: Record<string, unknown>;
  transformations?: object;
}

/** Pictures, films and PDFs are blocks of one type. */
registerBlockProcessor({
  type: 'medium',
  shouldProcess: ({ type, config }) => type === 'medium' && isVariant(config?.variant),
  processor(id, { config }) {
    const { variant, source = { type: 'internal' }, metadata, transformations } = config as MediumConfig;
    const attributes = { url: source.url, ...metadata, transformations };
    // The block's own id goes along with the node, apart from mediumId, which names the file.
    return [{ type: variant, attrs: { id, mediumId: source.id, ...filled(attributes) } }];
  },
});

for (const variant of Object.keys(METADATA) as Variant[]) {
  registerNodeProcessor({
    type: variant,
    processor({ attrs = {} }, nextId) {
      const { mediumId, url, transformations } = attrs;
      // Its file is still on its way, or has not arrived.
      if (!mediumId) return undefined;
      // With caption "Crane" and an empty altText this gives { caption: 'Crane' }. If both are
      // empty, the config gets no metadata key at all.
      const metadata = filled(Object.fromEntries(METADATA[variant].map((name) => [name, attrs[name]])));
      const config = {
        variant,
        source: { type: 'internal', id: mediumId, ...filled({ url }) },
        ...(Object.keys(metadata).length > 0 && { metadata }),
        ...(variant === 'image' && filled({ transformations })),
      };
      const rootId = idOf(attrs, nextId);
      return { rootId, blocks: { [rootId]: { type: 'medium', config } } };
    },
  });
}

/**
 * Drops whatever is falsy: null and undefined, but also "", 0 and false. An attribute for which 0
 * or false means something could not pass through here.
 */
const filled = (values: Record<string, unknown>): NonNullable<EditorNode['attrs']> =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => value));
