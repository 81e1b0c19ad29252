import { DomUtil } from '@/core/util/dom';
import './celebrate.css';

const COLOURS = ['#ffc93c', '#8ad5fe', '#006cff', '#469837'];
const PIECES = 24;
const DURATION = 2350;

/** A burst of small pieces at the bottom of the window, over whatever is shown there. */
export function celebrate(): void {
  if (matchMedia('(prefers-reduced-motion: reduce)').matches) return;
  const stage = DomUtil.createEl('div', 'ext-celebration', null, { 'aria-hidden': 'true' }, document.body);
  for (let piece = 0; piece < PIECES; piece++) {
    const element = DomUtil.createEl('i', null, null, null, stage);
    element.style.background = COLOURS[piece % COLOURS.length] ?? '';
    // They spread like a fan; every third one flies lower.
    const angle = Math.PI * (0.1 + (0.8 * piece) / (PIECES - 1));
    const reach = 300 - 70 * (piece % 3);
    const [x, y] = [Math.cos(angle) * reach, -Math.sin(angle) * reach];
    element.animate(
      [
        { transform: 'translate(0, 0)', opacity: 1, easing: 'cubic-bezier(0, 0.6, 0.4, 1)' },
        { transform: `translate(${x}px, ${y}px) rotate(${piece * 45}deg)`, opacity: 1, offset: 0.4 },
        { transform: `translate(${x * 1.1}px, 40px) rotate(${piece * 120}deg)`, opacity: 0 },
      ],
      { duration: DURATION, easing: 'ease-in', fill: 'forwards' },
    );
  }
  setTimeout(() => stage.remove(), DURATION);
}
