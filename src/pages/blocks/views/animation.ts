import { App } from '@/core/app';
import { DomUtil } from '@/core/util/dom';

export const animationKinds = ['confetti', 'fireworks', 'balloons', 'snow'] as const;
export type AnimationKind = (typeof animationKinds)[number];

const drawings = {
  confetti: () => import('../animations/confetti.json'),
  fireworks: () => import('../animations/fireworks.json'),
  balloons: () => import('../animations/balloons.json'),
  snow: () => import('../animations/snow.json'),
};

/** The page has come to rest by then. */
const DELAY = 1000;
/** On phones above the overlay in which the text is read, on the desktop beneath the header. */
const overlayStyle = () =>
  `pointer-events:none;position:absolute;z-index:${App.isMobile ? 310 : 100};top:0;left:0;width:100%;height:100%;overflow:hidden;`;

/** Plays once over the page, which can be used meanwhile. Answers what ends it. */
export function playAnimation(kind: AnimationKind): () => void {
  if (matchMedia('(prefers-reduced-motion: reduce)').matches) return () => {};
  const overlay = DomUtil.createEl(
    'div',
    'animation-wrapper',
    null,
    { style: overlayStyle() },
    document.body,
  );
  const end = new AbortController();
  end.signal.addEventListener('abort', () => overlay.remove());
  play(kind, overlay, end).catch((error) => {
    reportError(error);
    end.abort();
  });
  return () => end.abort();
}

async function play(kind: AnimationKind, container: HTMLElement, end: AbortController): Promise<void> {
  const [{ default: player }, { default: animationData }] = await Promise.all([
    import('lottie-web/build/player/lottie_light'),
    drawings[kind](),
    new Promise((resolve) => setTimeout(resolve, DELAY)),
  ]);
  if (end.signal.aborted) return;
  const animation = player.loadAnimation({
    container,
    animationData,
    name: kind,
    renderer: 'svg',
    loop: false,
    autoplay: true,
    rendererSettings: { preserveAspectRatio: 'xMidYMid slice' },
  });
  end.signal.addEventListener('abort', () => animation.destroy());
  animation.addEventListener('complete', () => end.abort());
}
