/*
 * A form field that sets a number from 0 to 100 by dragging across a picture. A transparent range
 * input covers the whole picture and takes pointer and keyboard input, while the line, its handle
 * and the shade are drawn from the same form value and let the pointer through. Each change goes
 * to react-hook-form through the controller, and the new value moves the drawn parts on the next
 * render.
 */
import { useController } from 'react-hook-form';
import styled from 'styled-components';
import { colors } from '@/design/shared/theme';
import { FormErrorMessage, useFieldAttributes } from '../fields';
import { accent, FieldComponentWrapper, focusRing } from '../frame';

interface ImageSliderFieldProps {
  name: string;
  imageUrl: string;
  overlayColor?: string;
}

/** A point of a picture, from its left edge (0) to its right one (100). */
export function ImageSliderField({ name, imageUrl, overlayColor }: ImageSliderFieldProps) {
  // The form has to hold a number under this name: the positions below are reckoned from it, and
  // undefined would give NaN%.
  const { field } = useController({ name });
  const attributes = useFieldAttributes(name);
  return (
    <FieldComponentWrapper>
      {/* Pictures have their left edge at the left in all languages. */}
      <Container dir="ltr" className="container">
        <img className="image" src={imageUrl} alt="" />
        <Overlay style={{ background: overlayColor }} />
        <Shade className="sliding-overlay" style={{ left: `${field.value - 100}%` }} />
        <Slider className="slider" style={{ left: `${field.value}%` }} />
        <input
          type="range"
          min={0}
          max={100}
          step="any"
          {...attributes}
          name={name}
          ref={field.ref}
          value={field.value}
          onChange={({ target }) => field.onChange(Number(target.value))}
          onKeyDown={(event) => {
            // Only the arrows are handled here; for other keys the lookup gives undefined and the
            // browser acts as usual.
            const step = { ArrowLeft: -1, ArrowDown: -1, ArrowRight: 1, ArrowUp: 1 }[event.key];
            if (!step) return;
            // Without this the browser would move the input as well.
            event.preventDefault();
            // A drag can leave a fraction, so the value is rounded before the step: from 33.4 the
            // right arrow gives 34 and the left one 32. At 100 the right arrow stays at 100.
            field.onChange(Math.min(Math.max(Math.round(field.value) + step, 0), 100));
          }}
          onBlur={field.onBlur}
        />
      </Container>
      <FormErrorMessage name={name} />
    </FieldComponentWrapper>
  );
}

const Container = styled.div`
  position: relative;
  overflow: hidden;
  border-radius: 5px;

  .image {
    display: block;
    width: 100%;
    min-height: 48px;
  }

  &:has(:focus-visible) {
    ${focusRing}
  }

  input {
    position: absolute;
    inset: 0;
    width: 100%;
    height: 100%;
    margin: 0;
    opacity: 0;
    appearance: none;
    cursor: ew-resize;
    touch-action: pan-y;

    /* With a handle of its own width the point would lie beside the pointer. */
    &::-webkit-slider-thumb {
      width: 1px;
      appearance: none;
    }

    &::-moz-range-thumb {
      width: 1px;
      border: 0;
    }
  }
`;

const Overlay = styled.div`
  position: absolute;
  inset: 0;
  pointer-events: none;
`;

/**
 * Twice as wide as the picture, so that its transparent middle can lie on the point: at 30 it
 * starts at -70%, and its middle is at -70 + 100 = 30%.
 */
const Shade = styled.div`
  position: absolute;
  inset-block: 0;
  width: 200%;
  background: linear-gradient(to right, black, transparent, black);
  opacity: 0;
  pointer-events: none;
  transition: opacity 150ms;

  ${Container}:hover & {
    opacity: 0.6;
  }
`;

const Slider = styled.div`
  position: absolute;
  inset-block: 0;
  width: 2px;
  margin-left: -1px;
  background: ${accent};
  box-shadow: 0 0 3px rgb(0 0 0 / 40%);
  pointer-events: none;

  &::after {
    position: absolute;
    top: 50%;
    left: 50%;
    display: flex;
    align-items: center;
    justify-content: center;
    box-sizing: border-box;
    width: 40px;
    height: 40px;
    border: 2px solid ${accent};
    border-radius: 50%;
    background: ${colors.backgroundBase};
    box-shadow: 0 0 3px rgb(0 0 0 / 40%);
    color: ${accent};
    font-size: 12px;
    content: '◂ ▸';
    translate: -50% -50%;
  }
`;
