import { type ComponentType, useId, useState } from 'react';
import styled from 'styled-components';
import type { LegalDocumentRecord } from '@/auth/session/types';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import type { IconGlyphProps } from '@/design/shared/icons/IconGlyph';
import { openLegalDocumentDialog } from '../legal/dialog';
import { LegalDocuments } from '../legal/documents';

interface Props {
  legalDocs?: LegalDocumentRecord[];
  Glyph: ComponentType<IconGlyphProps>;
}

/** Explains what is tracked and why, with the documents to read about it. */
export function AnalyticsOptInContent({ legalDocs, Glyph }: Props) {
  return (
    <Content>
      <Title>{i18n.get('analytics.opt-in.modal.title')}</Title>
      <Paragraph>{i18n.get('analytics.opt-in.modal.paragraph1')}</Paragraph>
      <Paragraph>{i18n.get('analytics.opt-in.modal.paragraph2')}</Paragraph>
      <strong>{i18n.get('analytics.opt-in.modal.agree.text')}</strong>
      {legalDocs && <DocumentList legalDocs={legalDocs} Glyph={Glyph} />}
      <Reminder>{i18n.get('analytics.opt-in.modal.reminder')}</Reminder>
    </Content>
  );
}

function DocumentList({ legalDocs, Glyph }: Required<Props>) {
  const [isOpen, setIsOpen] = useState(false);
  const panelId = useId();
  return (
    <Accordion>
      <AccordionHeader
        type="button"
        aria-expanded={isOpen}
        aria-controls={panelId}
        onClick={() => setIsOpen(!isOpen)}
      >
        {i18n.get('analytics.opt-in.modal.accordion.button')}
        <Chevron $isOpen={isOpen}>
          <Glyph name="down" />
        </Chevron>
      </AccordionHeader>
      <Panel id={panelId} data-testid="analytics-opt-in-modal-accordion-panel" $isOpen={isOpen}>
        {legalDocs.map((document, index) => (
          <DocumentLink
            key={document.id}
            document={document}
            className={index === 0 ? 'mt-4' : ''}
            Glyph={Glyph}
          />
        ))}
      </Panel>
    </Accordion>
  );
}

interface DocumentLinkProps extends Pick<Props, 'Glyph'> {
  document: LegalDocumentRecord;
  className: string;
}

function DocumentLink({ document, className, Glyph }: DocumentLinkProps) {
  const { title, url, classes } = LegalDocuments._prepareLegalDocument(document);

  const open = ({ nativeEvent: event }: React.MouseEvent) => {
    if (classes === 'external-link') {
      LegalDocuments.openLegalLink(event);
      return;
    }
    event.preventDefault();
    if (App.isMobile) void LegalDocuments.openLegalDocumentAsOverlay(event);
    else void openLegalDocumentDialog(i18n.getContent(document.localization) ?? {});
  };

  return (
    <Link
      href={url}
      target="_blank"
      rel="noreferrer"
      data-id={document.id}
      className={`${classes} ${className}`}
      onClick={open}
    >
      <Glyph name="file" />
      <span>{title}</span>
    </Link>
  );
}

const Content = styled.div`
  text-align: start;
`;

const Title = styled.h2`
  margin: 0 0 12px;
  font-size: 22px;
  font-weight: bold;
`;

const Paragraph = styled.p`
  margin: 0 0 12px;
  line-height: 1.5;
`;

const Accordion = styled.div`
  margin: 25px 0;
  border-block: 1px solid var(--app-line);
`;

const AccordionHeader = styled.button`
  display: flex;
  justify-content: space-between;
  width: 100%;
  padding: 24px 0;
  border: 0;
  background: none;
  font-size: 14px;
  font-weight: 600;
  text-align: start;
`;

const Chevron = styled.span<{ $isOpen: boolean }>`
  transform: rotate(${({ $isOpen }) => ($isOpen ? 180 : 0)}deg);
`;

const Panel = styled.div<{ $isOpen: boolean }>`
  display: flex;
  flex-direction: column;
  overflow-y: auto;
  max-height: ${({ $isOpen }) => ($isOpen ? 100 : 0)}px;
  visibility: ${({ $isOpen }) => ($isOpen ? 'visible' : 'hidden')};
  transition: max-height 0.3s, visibility 0.3s;
`;

const Link = styled.a`
  display: flex;
  flex: none;
  align-items: center;
  gap: 8px;
  padding-block: 4px;
  text-decoration: none;

  & > :last-child {
    text-decoration: underline;
  }

  &:last-child {
    margin-block-end: 16px;
  }
`;

const Reminder = styled.p`
  margin: 0;
  font-size: 12px;
  text-align: center;
`;
