/*
 * Offers the way to a plugin that is not shown in place: a button that calls back when there is no
 * address, otherwise a link that stays in the app or opens a new browser tab.
 */
import { useTexts } from '@/core/adapters';
import { parseInternalLink } from '@/core/ui/links';
import { routeMenuClick } from '@/frame/menu/clicks';

interface PluginHintProps {
  title: string;
  /** Where a mere link leads. */
  address?: string;
  /**
   * Called by the button alone; a click on the link goes to routeMenuClick.
   */
  onOpen: () => void;
}

/** Stands where a plugin cannot show in the page, and leads to it. */
export function PluginHint({ title, address, onOpen }: PluginHintProps) {
  const text = useTexts().get('plugin.incompatible.hint', title);
  if (!address) {
    return (
      <button type="button" className="incompatible-iframe-hint" onClick={onOpen}>
        {text}
      </button>
    );
  }
  // An address within the app yields a path, which replaces it as the href; otherwise the full
  // address is kept.
  const path = parseInternalLink(null, address);
  return (
    <a
      className={`incompatible-iframe-hint ${path ? 'link-internal' : 'link-external'}`}
      href={path ?? address}
      {...(!path && { target: '_blank', rel: 'noreferrer' })}
      data-tab-title={title}
      onClick={(event) => routeMenuClick(event)}
    >
      {text}
    </a>
  );
}
