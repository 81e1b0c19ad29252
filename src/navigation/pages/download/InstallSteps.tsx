/*
 * Lists the steps of an installation for one platform, with texts found by step number and
 * pictures for the first few. On ios that makes steps 1 to 3, of which 1 and 2 have a picture, the
 * first being download_ios_1.png.
 */
import { useState } from 'react';
import styled from 'styled-components';
import type { AppLink } from '@/auth/session/types';
import { useTexts } from '@/core/adapters';
import { bridge } from '@/native/bridge';
import { Markup } from '../Markup';

/** The steps of an installation outside the stores, and how many of them have a picture. */
const STEPS = { ios: { count: 3, pictures: 2 }, android: { count: 2, pictures: 1 } };

export function InstallSteps({ platform }: Pick<AppLink, 'platform'>) {
  const texts = useTexts();
  const { count, pictures } = STEPS[platform];
  const key = `download.${platform}.description`;
  return (
    <>
      <h3>{texts.get(`${key}.headline`)}</h3>
      {Array.from({ length: count }, (_, index) => index + 1).map((step) => (
        <Step key={step}>
          <h4>{texts.get(`${key}.step${step}.headline`)}</h4>
          <Markup text={texts.get(`${key}.step${step}`, texts.get('app.title'))} />
          {step <= pictures && <StepPicture path={`/img/download_${platform}_${step}.png`} />}
        </Step>
      ))}
    </>
  );
}

/**
 * A picture that fails to load is taken out, so that no broken image stays between the texts. The
 * alt text is empty because headline and text already describe the step.
 */
function StepPicture({ path }: { path: string }) {
  const [isMissing, setMissing] = useState(false);
  if (isMissing) return null;
  return <img src={bridge.getMutableStaticFilePath(path)} alt="" onError={() => setMissing(true)} />;
}

const Step = styled.div`
  margin-block: 20px;

  img {
    max-width: 100%;
  }
`;
