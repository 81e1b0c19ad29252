import DOMPurify from 'dompurify';
import { HELD_CONTENT } from '@/core/util/html';
import { dropPlatformActions, withoutAddresses } from '@/core/util/platformActions';

/** With rules of its own: those of `sanitize` are for texts that people write by hand. */
const purifier = DOMPurify(window);

// Structured settings of widgets are stored as data addresses. On other elements browsers act on some attributes: a
// frame would run the scripts of its "srcdoc".
purifier.addHook('uponSanitizeAttribute', ({ localName }, attribute) => {
  const isSetting = localName.includes('-') && attribute.attrValue.startsWith('data:text/plain;base64,');
  if (isSetting && !/^(on|data-|href$|src$|style$)/.test(attribute.attrName)) attribute.forceKeepAttr = true;
});

purifier.addHook('uponSanitizeAttribute', dropPlatformActions);
purifier.addHook('uponSanitizeElement', (node) => {
  if (node.nodeName.toLowerCase() !== 'style') return;
  const sheet = node.textContent ?? '';
  const clean = withoutAddresses(sheet);
  if (clean !== sheet) node.textContent = clean;
});

/**
 * What the content designer has drawn, fit for the page. Its style sheets, classes and elements stay, whatever runs
 * a script goes.
 */
export function parseDesignedContent(html: string): DocumentFragment {
  const content = purifier.sanitize(html, {
    RETURN_DOM_FRAGMENT: true,
    // Styles at the start would otherwise stay behind in the head.
    FORCE_BODY: true,
    ADD_TAGS: ['iframe', 'link'],
    ADD_ATTR: (name) => !name.startsWith('on'),
    FORBID_ATTR: ['srcdoc', HELD_CONTENT],
    ALLOW_UNKNOWN_PROTOCOLS: true,
    CUSTOM_ELEMENT_HANDLING: {
      tagNameCheck: () => true,
      attributeNameCheck: (name) => !name.startsWith('on'),
    },
    // The nodes go into the page as they are and never become text again: pictures in style sheets do no harm.
    SAFE_FOR_XML: false,
  });
  return content ?? document.createDocumentFragment();
}
