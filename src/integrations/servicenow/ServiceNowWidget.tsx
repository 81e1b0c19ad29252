/*
 * Decides what the widget shows. In the editor that is a fixed notice; elsewhere it is a card
 * whose content follows the state that useServiceNowAuth reports. The code for the tickets is
 * loaded only once there is an access token, with a skeleton in the meantime.
 */
import { useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { onDemand } from '@/core/react/onDemand';
import { Button, Card } from '@/design/system';
import { signInTo } from '../integrationHandle';
import { SERVICE_NOW, useServiceNowAuth } from './connection';
import { ServiceNowWidgetIcon, ServiceNowWordmark } from './illustrations';
import { ServiceNowEmptyState, ServiceNowFailure } from './parts';
import { ServiceNowBaseSkeleton, ServiceNowLoginSkeleton } from './skeletons';
import './serviceNow.css';

/** Everything that a connected user sees. */
const ServiceNowWidgetBody = onDemand<{ widgetTitle: string }>(
  async () => (await import('./ServiceNowWidgetBody')).ServiceNowWidgetBody,
  ServiceNowBaseSkeleton,
);

/** The tickets of the tenant's instance inside a page. */
export function ServiceNowWidget({ title, isInEditor }: { title: string; isInEditor: boolean }) {
  // Content is not mounted in the editor, so the connection is not asked for there.
  if (isInEditor) return <EditorView />;
  return (
    <section className="service-now">
      <Card className="service-now__card">
        <Content title={title} />
      </Card>
    </section>
  );
}

/**
 * The order of the checks counts. The token comes last, so the prompt to sign in appears only
 * after loading has ended without an error and the feature is on.
 */
function Content({ title }: { title: string }) {
  const { isLoading, isError, featureEnabled, accessToken, refetch } = useServiceNowAuth();
  if (isLoading) return <ServiceNowLoginSkeleton />;
  if (isError) return <ServiceNowFailure retry={refetch} />;
  if (!featureEnabled) return <ServiceNowEmptyState iconType="error" name="feature-enabled" />;
  // Having no token is no failure: the user has yet to sign in.
  if (!accessToken) return <ServiceNowSignInPrompt />;
  return <ServiceNowWidgetBody widgetTitle={title} />;
}

/**
 * Does not change the view itself. It gives way to the tickets when useServiceNowAuth reports a
 * token to Content.
 */
function ServiceNowSignInPrompt() {
  const texts = useTexts();
  const [isLoggingIn, setIsLoggingIn] = useState(false);
  const logIn = async () => {
    // Disables the button while the sign-in is pending, so that a second click cannot start
    // another.
    setIsLoggingIn(true);
    await signInTo(SERVICE_NOW, '');
    setIsLoggingIn(false);
  };
  return (
    <div className="service-now__sign-in">
      <ServiceNowWordmark />
      <p>{texts.get('widgets.service-now.login.description')}</p>
      <Button type="button" variant="secondary" disabled={isLoggingIn} onClick={() => void logIn()}>
        {texts.get('widgets.service-now.login.button')}
      </Button>
    </div>
  );
}

/**
 * Stands outside the section and the card, and brings its own styles in Notice.
 */
function EditorView() {
  const texts = useTexts();
  return (
    <Notice>
      <ServiceNowWidgetIcon width={75} />
      <h2>{texts.get('widgets.service-now.editor-view.heading')}</h2>
      <p>{texts.get('widgets.service-now.editor-view.body')}</p>
    </Notice>
  );
}

/** The sheet of the widget does not reach the frame in which editors write. */
const Notice = styled.section`
  display: grid;
  gap: 12px;
  justify-items: center;
  padding: 16px 0;
  text-align: center;

  && > * {
    margin: 0;
  }

  && > h2 {
    font-size: 16px;
    line-height: 22px;
  }
`;
