import { type ReactNode, useEffect } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { BlockMenu } from '../BlockMenu';
import type { ViewProps } from '../kinds';
import { type AnimationKind, animationKinds, playAnimation } from './animation';

/** Something to celebrate: it plays over the page when somebody opens the text. */
export function JoyfulAnimation({ block, isInEditor }: ViewProps) {
  const type = block.getAttribute('type');
  const kind = animationKinds.find((each) => each === type) ?? 'confetti';
  return isInEditor ? <Sign kind={kind} block={block} /> : <Player kind={kind} block={block} />;
}

/** Feeds show only the beginning of a text, and some texts are there but hidden. */
const SILENT = '.news-feed-list, div[style*="display: none"]';

interface PlayerProps {
  kind: AnimationKind;
  block: HTMLElement;
}

function Player({ kind, block }: PlayerProps): ReactNode {
  useEffect(() => (block.closest(SILENT) ? undefined : playAnimation(kind)), [kind, block]);
  return null;
}

function Sign({ kind, block }: PlayerProps) {
  const texts = useTexts();
  return (
    <div className="animation-editor">
      {texts.get('editor.toolbar.widgets.animation')} - {texts.get(`widgets.config.animation.type.${kind}`)}
      {!App.isMobile && <BlockMenu block={block} />}
    </div>
  );
}
