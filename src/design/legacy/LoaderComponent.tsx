import { useLayoutEffect, useRef } from 'react';
import styled from 'styled-components';
import { cx } from '@/design/system/classes';
import { Loader, type LoaderOptions, type SpinOptions } from './Loader';

interface LoaderComponentProps {
  /** A change of either record starts the spinner anew: pass constants. */
  options?: LoaderOptions;
  spinOptions?: SpinOptions;
  className?: string;
  /** Takes a block of 50 px in the flow instead of the middle of what it covers. */
  asRelative?: boolean;
}

export function LoaderComponent({ options, spinOptions, className, asRelative }: LoaderComponentProps) {
  const element = useRef<HTMLDivElement>(null);

  useLayoutEffect(() => {
    const loader = new Loader({ ...options, parent: element.current }, { ...spinOptions });
    return () => loader.hide();
  }, [options, spinOptions]);

  const classes = cx(className, asRelative && 'relative');
  return <StyledLoaderComponent ref={element} className={classes} data-testid="loader" />;
}

export default LoaderComponent;

export const WrappedLoaderComponent = () => (
  <LoaderWrapper>
    <LoaderComponent />
  </LoaderWrapper>
);

const StyledLoaderComponent = styled.div`
  &.relative .loader-wrapper {
    position: relative;
    inset: auto;
    height: 50px;
  }
`;

const LoaderWrapper = styled.div`
  .loader-wrapper {
    position: relative;
  }
`;
