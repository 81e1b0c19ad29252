/*
 * Opens a modal for the film at `url` and fills it with an error, a spinner, or the header and
 * figures. Two separate queries feed it, and the figures alone decide which of the three appears.
 * Metadata may come later, as the header copes without it.
 */
import styled from 'styled-components';
import { useMediaFigures, useMediaMetadata } from '@/api/query/media';
import { useTexts } from '@/core/adapters';
import { AnalyticsIcon, EmptyState, LoadingSpinner, Modal } from '@/design/system';
import { VideoInsightsHeader } from './VideoInsightsHeader';
import { VideoInsightsMetrics } from './VideoInsightsMetrics';

const TEXTS = 'video-insights';

interface VideoInsightsModalProps {
  url: string;
  onCancel: () => void;
}

/** How a film of the platform is used and watched. */
export function VideoInsightsModal({ url, onCancel }: VideoInsightsModalProps) {
  const texts = useTexts();
  return (
    <Modal
      isOpen
      scroll
      showHeaderCancelButton
      title={texts.get(`${TEXTS}.title`)}
      cancelButtonText={texts.get(`${TEXTS}.modal.close-button`)}
      onCancel={onCancel}
    >
      <Body>
        <VideoInsightsContent url={url} />
      </Body>
    </Modal>
  );
}

function VideoInsightsContent({ url }: { url: string }) {
  const texts = useTexts();
  const { data: metadata } = useMediaMetadata(url);
  const { figures, isError } = useMediaFigures(url);
  // Asked before the figures are: a failed query may have none, and the spinner would then never
  // give way to the message.
  if (isError) {
    return (
      <Centre>
        <EmptyState
          icon={<AnalyticsIcon />}
          title={texts.get(`${TEXTS}.info.error.title`)}
          body={texts.get(`${TEXTS}.info.error.message`)}
        />
      </Centre>
    );
  }
  if (!figures) {
    return (
      <Centre>
        <LoadingSpinner a11yDescription={texts.get(`${TEXTS}.info.loading`)} />
      </Centre>
    );
  }
  // The figures are spread into the metrics, so their names must match the props there.
  return (
    <>
      <VideoInsightsHeader metadata={metadata} />
      <VideoInsightsMetrics
        {...figures}
        describe={(figure) => ({
          text: texts.get(`${TEXTS}.metrics.${figure}`),
          infoText: texts.get(`${TEXTS}.metrics.${figure}.label`),
        })}
      />
    </>
  );
}

/**
 * Keeps the modal from jumping when the spinner gives way: in a window 600 pixels high, this is
 * 360 pixels.
 */
const Body = styled.div`
  box-sizing: border-box;
  width: 100%;
  min-height: min(480px, 60vh);
`;

/**
 * Inherits the height of the body to centre within it, so it has to stay its direct child.
 */
const Centre = styled.div`
  display: flex;
  align-items: center;
  justify-content: center;
  min-height: inherit;
  text-align: center;
`;
