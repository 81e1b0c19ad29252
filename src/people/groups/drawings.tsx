import type { ReactNode } from 'react';

/** A card that a magnifying glass finds empty. */
export const NoResultDrawing = () => (
  <Drawing>
    <rect x="42" y="34" width="84" height="64" rx="10" fill="#ffffff" />
    <path d="M56 52h40M56 66h56M56 80h28" />
    <circle cx="118" cy="84" r="20" fill="#ffffff" />
    <path d="m132 99 15 16M111 77l14 14M125 77l-14 14" />
  </Drawing>
);

/** Three people close together. */
export const PeopleDrawing = () => (
  <Drawing>
    <circle cx="56" cy="58" r="11" fill="#ffffff" />
    <path d="M36 98c0-14 8-22 20-22s20 8 20 22Z" fill="#ffffff" />
    <circle cx="124" cy="58" r="11" fill="#ffffff" />
    <path d="M104 98c0-14 8-22 20-22s20 8 20 22Z" fill="#ffffff" />
    <circle cx="90" cy="50" r="14" fill="#ffffff" />
    <path d="M64 104c0-19 10-30 26-30s26 11 26 30Z" fill="#ffffff" />
  </Drawing>
);

/** Lines on a soft ground in the tenant's colour. */
const Drawing = ({ children }: { children: ReactNode }) => (
  <svg aria-hidden="true" width="180" height="136" viewBox="0 0 180 136">
    <path d="M92 8c36-6 76 14 80 52s-22 66-66 68-88-4-96-42S50 15 92 8Z" fill="var(--kx-brand-50, #ecf4ff)" />
    <g fill="none" stroke="var(--app-primary)" strokeWidth="4" strokeLinecap="round" strokeLinejoin="round">
      {children}
    </g>
  </svg>
);
