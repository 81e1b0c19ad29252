/*
 * Greets the user by first name below a header with the branch's name, and falls back to general
 * texts where either is missing. `MissingPage` picks it when the path equals `App.homeLink`.
 */
import { useEffect } from 'react';
import styled from 'styled-components';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { PageContent } from './PageContent';
import { usePageContext } from './PageContext';
import { PageHeader } from './PageHeader';

/** The first page of a tenant whose home page is not built yet. */
export function HomeGreeting() {
  const texts = useTexts();
  const { setClassName } = usePageContext();
  const user = AuthMgr.getUser();
  // Just a null or undefined branch name gives way to the app title; an empty one stays. An empty
  // first name, by contrast, gets the general greeting.
  const branch = AuthMgr.getBranch(true);
  useEffect(() => setClassName(['home-greeting']), [setClassName]);
  return (
    <>
      <PageHeader title={branch?.name ?? texts.get('app.title')} />
      <PageContent>
        <Greeting>
          <h1>
            {user?.firstName ? texts.get('home.greeting.name', user.firstName) : texts.get('home.greeting')}
          </h1>
          <p>{texts.get('home.greeting.text')}</p>
        </Greeting>
      </PageContent>
    </>
  );
}

const Greeting = styled.div`
  max-width: 40rem;
  margin: 15vh auto 0;
  padding: 0 24px;
  text-align: center;

  h1 {
    margin: 0 0 12px;
    font-size: 1.75rem;
    line-height: 1.25;
  }
`;
