import type { HTMLAttributes, ReactNode } from 'react';
import styled from 'styled-components';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { Markup } from '@/navigation/pages/Markup';

interface BlankPageProps extends Omit<HTMLAttributes<HTMLDivElement>, 'title'> {
  /** Texts with their markup: whatever does not come from the translations has to be escaped. */
  title: string;
  subtitle: string;
  children?: ReactNode;
}

/** Stands where a search or a list has nothing to show. */
export function BlankPage({ title, subtitle, children, ...attributes }: BlankPageProps) {
  return (
    <StyledBlankPage {...attributes}>
      <IconGlyph name="search" style={{ fontSize: 96 }} />
      {children}
      <Markup as="h2" aria-live="polite" text={title} />
      <Markup text={subtitle} />
    </StyledBlankPage>
  );
}

const StyledBlankPage = styled.div`
  padding: 40px;
  text-align: center;

  .kiv-app-header & {
    padding: 32px;
  }

  .kiv-app-header & h2 {
    font-weight: 500;
    font-size: 14px;
  }
`;
