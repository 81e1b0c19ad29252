/*
 * Draws one app of the launchpad as a list item around a link, with an icon, a title and, where
 * the caller gives a place for it, a tooltip with the description. It keeps no state: the app
 * arrives ready for display, and a click is handed to `onOpen` while the link keeps its own
 * address and target.
 */
import type { Placement } from '@floating-ui/react';
import type { MouseEvent } from 'react';
import styled from 'styled-components';
import { isKivDesktopMenu } from '@/auth/frameChecks';
import { App } from '@/core/app';
import { ImageUtils } from '@/core/images';
import { parseInternalLink } from '@/core/ui/links';
import { colors } from '@/design/shared/theme/colors';
import { cx, ExternalLinkIcon, PlaceholderIcon, Tooltip } from '@/design/system';
import { type LaunchpadApp, launchpadConstants } from './apps';

interface AppTileProps {
  app: LaunchpadApp;
  /** Where the description shows; absent where there is no room for it. */
  tooltip?: Placement;
  /**
   * Runs before the browser follows the link, so the receiver can still prevent that.
   */
  onOpen: (event: MouseEvent) => void;
}

const TOOLTIP_DELAY = 400;

export function AppTile({ app, tooltip, onOpen }: AppTileProps) {
  const { id, url, image, label, description } = app;
  // Built once, then placed inside the tooltip or straight into the list item. An app without
  // `url` gets no `href`, so the browser has nothing to follow and the click is left to `onOpen`.
  const tile = (
    <StyledTile
      href={url}
      target={parseInternalLink(null, url) ? undefined : '_blank'}
      rel="noopener noreferrer"
      className={App.isMobile ? 'clickable' : 'with-hover-animation'}
      onClick={onOpen}
    >
      <span className={cx('launchpad-app-icon', !image && 'launchpad-app-icon-placeholder')}>
        <AppIcon image={image} />
      </span>
      <span className="launchpad-app-title">{label}</span>
    </StyledTile>
  );
  // An empty description counts as none, so no empty bubble shows.
  const hasTooltip = description && tooltip && !App.isMobile;
  // The header's arrow keys find the tiles by `li.launchpad-app a`; a change of this element or
  // class must be made in that selector too.
  return (
    <li className="launchpad-app" data-testid={`launchpad-app-${id}`}>
      {hasTooltip ? (
        <Tooltip content={<Description>{description}</Description>} placement={tooltip} delay={TOOLTIP_DELAY}>
          {tile}
        </Tooltip>
      ) : (
        tile
      )}
    </li>
  );
}

/** The title beside it names the app. */
function AppIcon({ image }: Pick<LaunchpadApp, 'image'>) {
  if (image) return <img src={ImageUtils.resizeImage(image, launchpadConstants.ICON_OPTIONS)} alt="" />;
  // Reached without an image only; on mobile the link icon stands in, whatever the menu.
  if (isKivDesktopMenu() && !App.isMobile) return <PlaceholderIcon data-testid="kiv-placeholder" />;
  return <ExternalLinkIcon />;
}

/**
 * Under `.kiv-app-header` a hover tints the whole tile. The scale is set back to 1 there because
 * the general hover rule would still enlarge the icon to 1.2.
 */
const StyledTile = styled.a`
  display: flex;
  flex-direction: column;
  gap: 8px;
  align-items: center;
  height: 100%;
  box-sizing: border-box;
  padding: 12px 0;
  border-radius: 8px;
  color: inherit;
  font-size: 13px;
  line-height: 16px;
  text-align: center;
  text-decoration: none;

  .launchpad-app-icon {
    display: flex;
    align-items: center;
    justify-content: center;
    width: 40px;
    height: 40px;
    overflow: hidden;
    border-radius: 10px;
    font-size: 27px;
    transition: scale 0.2s;
  }

  .launchpad-app-icon-placeholder {
    background: ${colors.grey};
    color: ${colors.textLight};
  }

  img {
    width: 100%;
    height: 100%;
    object-fit: contain;
  }

  .launchpad-app-title {
    display: -webkit-box;
    overflow: hidden;
    max-width: 100%;
    overflow-wrap: anywhere;
    hyphens: auto;
    -webkit-box-orient: vertical;
    -webkit-line-clamp: 3;
  }

  &.with-hover-animation:hover .launchpad-app-icon {
    scale: 1.2;
  }

  .kiv-app-header &.with-hover-animation:hover {
    background: ${colors.backgroundSecondary};

    .launchpad-app-icon {
      scale: 1;
    }
  }
`;

const Description = styled.span`
  display: -webkit-box;
  overflow: hidden;
  max-width: 215px;
  -webkit-box-orient: vertical;
  -webkit-line-clamp: 5;
`;
