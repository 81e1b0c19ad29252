/*
 * Shows an illustration with a heading and a text where there is nothing to list. One flag chooses
 * between two frames: a plain column, or a panel with a round backdrop behind the same drawing.
 * Both frames build on one shared set of column styles.
 */
import styled, { css } from 'styled-components';
import { designTokens } from '@/design/system';

interface JourneyEmptyStateProps {
  /** Stands by itself, where the page has no panel around it. */
  noBackground?: boolean;
  title: string;
  description: string;
}

/** Stands in place of a journey, or of the page that introduces the journeys. */
export function JourneyEmptyState({ noBackground, title, description }: JourneyEmptyStateProps) {
  // Chosen once per render as a component, so that the texts are written once for both frames.
  const Place = noBackground ? StyledEmptyStateNoBackground : StyledEmptyState;
  return (
    <Place>
      {noBackground ? (
        <Illustration />
      ) : (
        <Backdrop>
          <Illustration />
        </Backdrop>
      )}
      <Texts>
        <h2>{title}</h2>
        <p>{description}</p>
      </Texts>
    </Place>
  );
}

/** A page on which a magnifying glass finds nothing. */
function Illustration() {
  // Hidden from screen readers, since the heading and text beneath carry the message. The shapes
  // get their colours from the class names styled below.
  return (
    <StyledIllustration width="163" height="160" viewBox="0 0 163 160" aria-hidden="true">
      <rect className="card" x="14" y="16" width="118" height="116" rx="10" />
      <path className="bar" d="M14 40V26a10 10 0 0 1 10-10h98a10 10 0 0 1 10 10v14Z" />
      <g className="dots">
        <circle cx="28" cy="28" r="3.5" />
        <circle cx="40" cy="28" r="3.5" />
        <circle cx="52" cy="28" r="3.5" />
      </g>
      <path className="lines" d="M32 62h50M32 80h36M32 98h28" />
      <path className="handle" d="m126 122 20 20" />
      <circle className="lens" cx="106" cy="100" r="28" />
      <path className="cross" d="m97 91 18 18m0-18-18 18" />
    </StyledIllustration>
  );
}

/**
 * Must stand above the styles, whose templates read these values as soon as the module loads.
 */
const { color, radius, type } = designTokens;

const StyledIllustration = styled.svg`
  fill: none;
  stroke-linecap: round;

  .card {
    fill: ${color.neutralBackgroundSurface};
    filter: drop-shadow(0 4px 10px rgb(23 23 25 / 12%));
  }

  .bar {
    fill: ${color.primaryBackgroundVivid};
  }

  .dots {
    fill: ${color.primaryBackgroundWeak};
  }

  .lines {
    stroke: ${color.neutralBorderWeak};
    stroke-width: 7;
  }

  .handle {
    stroke: ${color.primaryTextStrong};
    stroke-width: 9;
  }

  .lens {
    fill: ${color.primaryBackgroundWeak};
    stroke: ${color.primaryBackgroundVivid};
    stroke-width: 6;
  }

  .cross {
    stroke: ${color.primaryBackgroundVivid};
    stroke-width: 5;
  }
`;

/**
 * The minimum height leaves 170px of the window to what surrounds the column: in a window 800px
 * high it is 630px.
 */
const column = css`
  display: flex;
  flex-direction: column;
  gap: 24px;
  align-items: center;
  box-sizing: border-box;
  min-height: calc(100vh - 170px);
  padding: 24px;

  .mobile & {
    justify-content: center;
  }
`;

/**
 * The padding must follow the shared column to override its 24px at the top; under .mobile it
 * returns to 24px.
 */
const StyledEmptyStateNoBackground = styled.div`
  ${column}

  width: 100%;
  padding-top: 128px;

  .mobile & {
    padding-top: 24px;
  }
`;

const StyledEmptyState = styled.div`
  ${column}

  flex: 1;
  justify-content: center;
  background: ${color.neutralBackgroundSurface};

  .desktop & {
    margin-inline-start: 32px;
    border: 1px solid ${color.neutralBorderWeak};
    border-radius: ${radius[8]};
  }
`;

/**
 * The circle is wider than the 163 by 160 drawing, which the grid centres in it.
 */
const Backdrop = styled.div`
  display: grid;
  place-items: center;
  width: 232px;
  height: 232px;
  border-radius: 50%;
  background: ${color.neutralBackgroundBase};
`;

const Texts = styled.div`
  max-width: 400px;
  text-align: center;

  h2 {
    margin: 0 0 8px;
    color: ${color.neutralTextStrong};
    font: ${type.ui.titleLarge};
  }

  p {
    margin: 0;
    color: ${color.neutralTextMedium};
    font: ${type.ui.bodySmall};
  }
`;
