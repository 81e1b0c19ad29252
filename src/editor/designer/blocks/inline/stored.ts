/*
 * Registers how formatting, links and hashtags become stored blocks, and how they are read back.
 * Mark and node processors lead to storage, config and block processors back to the editor.
 * Formatting becomes flags on the text block, a link becomes a block around it, and a literal link
 * takes its place. All of this is registered when the module is loaded.
 */
import { v4 } from 'uuid';
import { blocksToNodes, idOf } from '../../document/convert';
import { designerLog } from '../../document/log';
import {
  registerBlockProcessor,
  registerConfigProcessor,
  registerMarkProcessor,
  registerNodeProcessor,
} from '../../document/processors';
import type { Block } from '../../document/types';

/** The marks that format a text, and the flags in `style` that stand for them. */
export const STYLE_FLAGS = {
  bold: 'bold',
  italic: 'italic',
  strike: 'strikethrough',
  superscript: 'superscript',
  subscript: 'subscript',
} as const;

const styleOf = ({ config }: Block) => (config?.style ?? {}) as Record<string, unknown>;

for (const [type, flag] of Object.entries(STYLE_FLAGS)) {
  registerMarkProcessor({
    type,
    processor(_mark, textId, { rootId, blocks }) {
      const block = blocks[textId];
      // An address that stands for itself has the id of its text, but no style.
      if (block?.type !== 'text') return undefined;
      // Earlier flags are copied along, so text that is bold and struck ends with both `bold` and
      // `strikethrough` set.
      const styled = { ...block, config: { ...block.config, style: { ...styleOf(block), [flag]: true } } };
      return { rootId, blocks: { ...blocks, [textId]: styled } };
    },
  });
  registerConfigProcessor({
    type,
    shouldProcess: (block) => Boolean(styleOf(block)[flag]),
    // Marks add up: each flag that is set appends its own to those already there.
    processor: (_block, text) => ({ ...text, marks: [...(text.marks ?? []), { type }] }),
  });
}

registerMarkProcessor({
  type: 'link',
  processor({ attrs }, _textId, { rootId, blocks }, nextId) {
    const id = nextId?.() ?? v4();
    const link: Block = { type: 'link', config: { href: attrs?.href ?? '' }, children: [rootId] };
    // The link becomes the new root: text `t` under link `k` gives root `k` with the child `t`.
    return { rootId: id, blocks: { ...blocks, [id]: link } };
  },
});

registerBlockProcessor({
  type: 'link',
  processor(_id, { config, children = [] }, document) {
    const link = { type: 'link', attrs: { href: config?.href } };
    // Every text below the link gets the mark, after its own marks. Other nodes are logged and
    // kept without it, so no content is lost.
    return blocksToNodes(children, document).map((node) => {
      if (node.type === 'text') return { ...node, marks: [...(node.marks ?? []), link] };
      designerLog(`Cannot add link to '${node.type}' node type.`, 'error');
      return node;
    });
  },
});

registerMarkProcessor({
  type: 'literalLink',
  processor(_mark, textId, { rootId, blocks }) {
    const text = blocks[textId];
    if (!text) return undefined;
    const link: Block = { type: 'literalLink', config: { href: text.config?.value ?? '' } };
    // The block keeps the id of the text it replaces, so the root stays valid.
    return { rootId, blocks: { ...blocks, [textId]: link } };
  },
});

registerBlockProcessor({
  type: 'literalLink',
  processor: (_id, { config }) => [
    { type: 'text', text: String(config?.href ?? ''), marks: [{ type: 'literalLink' }] },
  ],
});

registerNodeProcessor({
  type: 'hashtag',
  processor({ attrs = {}, content }, nextId) {
    const text = content?.[0]?.text;
    // A tag without text is not stored.
    if (!text) return undefined;
    const rootId = idOf(attrs, nextId);
    // The "#" is left out in storage and put back on reading: "#news" is kept as "news".
    return { rootId, blocks: { [rootId]: { type: 'hashtag', config: { value: text.replace(/^#/, '') } } } };
  },
});

registerBlockProcessor({
  type: 'hashtag',
  processor: (id, { config }) => [
    { type: 'hashtag', attrs: { id }, content: [{ type: 'text', text: `#${config?.value ?? ''}` }] },
  ],
});
