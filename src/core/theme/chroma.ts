// The small build of the colour library with the few parts that it lacks: every start loads this before the
// first page, and the whole library is twice as big.
import type fullChroma from 'chroma-js';
import scale from 'chroma-js/src/generator/scale.js';
import 'chroma-js/src/interpolator/lch.js';
import 'chroma-js/src/io/lch/index.js';
import 'chroma-js/src/io/named/index.js';
import 'chroma-js/src/ops/saturate.js';
import lightChroma from 'chroma-js/light';
import contrast from 'chroma-js/src/utils/contrast.js';

type Chroma = Pick<typeof fullChroma, 'scale' | 'contrast' | 'valid'> &
  ((color: string) => ReturnType<typeof fullChroma>);

export const chroma = Object.assign(lightChroma, { scale, contrast }) as Chroma;
