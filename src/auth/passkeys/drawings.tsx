/**
 * Draws the passkey pictures as inline SVG, sized and coloured by the caller. Both scale a fixed
 * view box, so another size needs no new paths, and both are hidden from screen readers, which
 * leaves the meaning to the text beside them.
 */
interface DrawingProps {
  color?: string;
  width?: number;
  height?: number;
}

/** A face in the frame of a camera: the device knows its owner. */
export function PasskeyFaceIcon({ width = 20, height = 20, color = '#000000' }: DrawingProps) {
  // Only strokes are coloured, so `currentColor` makes the icon follow the text around it.
  return (
    <svg
      aria-hidden="true"
      width={width}
      height={height}
      viewBox="0 0 24 24"
      fill="none"
      stroke={color}
      strokeWidth={1.5}
      strokeLinecap="round"
      strokeLinejoin="round"
    >
      <path d="M3 8V6a3 3 0 0 1 3-3h2M16 3h2a3 3 0 0 1 3 3v2M21 16v2a3 3 0 0 1-3 3h-2M8 21H6a3 3 0 0 1-3-3v-2" />
      <path d="M8.5 9v1.5M15.5 9v1.5M12 9v4h-1M8.5 15.5c1.9 1.7 5.1 1.7 7 0" />
    </svg>
  );
}

/** A person with a key, on a soft shape in the tenant's colour. */
export function PasskeyIllustration({ color, width = 128, height = 133 }: DrawingProps) {
  // The shapes inherit `fill` from the root, except the white square. Order matters: the square
  // covers the soft shape, and person and key are painted on top of it in the tenant's colour
  // again.
  return (
    <svg
      aria-hidden="true"
      width={width}
      height={height}
      viewBox="0 0 128 133"
      fill={color}
      style={{ filter: 'drop-shadow(0 6px 12px rgb(23 23 25 / 16%))' }}
    >
      <path d="M64 5c21-5 45 7 53 27s4 36 0 54-18 36-40 41-47-3-60-21S2 66 10 45 43 10 64 5Z" />
      <rect x="30" y="33" width="68" height="68" rx="16" fill="#ffffff" />
      <circle cx="57" cy="55" r="10" />
      <path d="M39 86c0-10 8-17 18-17 4 0 7 1 10 3a14 14 0 0 0-1 14Z" />
      <path
        fillRule="evenodd"
        d="M80 62a9 9 0 0 1 4 17v3l-3 3 3 3-4 5-4-4V79a9 9 0 0 1 4-17Zm0 5.5a2.5 2.5 0 1 0 0 5 2.5 2.5 0 0 0 0-5Z"
      />
    </svg>
  );
}
