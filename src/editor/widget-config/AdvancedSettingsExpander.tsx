/*
 * Folds a group of form fields behind a button, closed at first. It reads the state of the
 * surrounding react-hook-form form, so it has to stand inside a FormProvider. A new submit that
 * leaves an error in one of the named fields opens it; otherwise the button decides.
 */
import { type ReactNode, useId, useState } from 'react';
import { useFormState } from 'react-hook-form';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { ChevronDownIcon } from '@/design/system';
import { BaseConfigSection, focusRing } from './frame';

interface AdvancedSettingsExpanderProps {
  /** The fields in here that may be filled in wrongly. */
  fields?: string[];
  /**
   * Mounted only while expanded, so a field in here cannot show its message or take the focus when
   * closed.
   */
  children: ReactNode;
}

/** Settings that few people need. It opens by itself when the form was sent with a fault in it. */
export function AdvancedSettingsExpander({ fields = [], children }: AdvancedSettingsExpanderProps) {
  const texts = useTexts();
  const contentId = useId();
  const { submitCount, errors } = useFormState();
  const [isExpanded, setIsExpanded] = useState(false);
  // Starts at 0, so an expander mounted after a failed submit also opens on its first render.
  const [seenSubmits, setSeenSubmits] = useState(0);
  // Setting state while rendering makes React render again at once, and storing the count ends the
  // loop. Comparing counts, not errors, lets somebody close the section while an error remains.
  if (submitCount !== seenSubmits) {
    setSeenSubmits(submitCount);
    // Looks at top-level names: errors are nested by path, so 'link.url' would not be found, but
    // 'link' would.
    if (fields.some((name) => name in errors)) setIsExpanded(true);
  }
  return (
    <BaseConfigSection>
      <ExpanderWrapper
        type="button"
        aria-expanded={isExpanded}
        aria-controls={isExpanded ? contentId : undefined}
        onClick={() => setIsExpanded(!isExpanded)}
      >
        <ChevronDownIcon />
        {texts.get('widgets.config.news-stage.advanced')}
      </ExpanderWrapper>
      {isExpanded && <ContentWrapper id={contentId}>{children}</ContentWrapper>}
    </BaseConfigSection>
  );
}

const ExpanderWrapper = styled.button`
  display: flex;
  gap: 8px;
  align-items: center;
  padding: 0;
  border: 0;
  background: none;
  color: inherit;
  font-size: 16px;
  font-weight: 600;
  line-height: 20px;
  text-align: start;
  cursor: pointer;

  svg {
    transition: rotate 0.2s;
  }

  &[aria-expanded='true'] svg {
    rotate: 180deg;
  }

  &:focus-visible {
    ${focusRing}
  }
`;

const ContentWrapper = styled.div`
  padding-top: 20px;
`;
