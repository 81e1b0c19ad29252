import { z } from 'zod';
import { IMAGE_VARIANT_SIZES } from './values';

const variant = z.object({
  url: z.string(),
  width: z.number().optional(),
  height: z.number().optional(),
  size: z.number().optional(),
  format: z.string().nullable(),
  mimeType: z.string().nullable(),
});

const names = ['original', 'crop', ...Object.keys(IMAGE_VARIANT_SIZES)];

/** Tells whether a record from outside, such as the avatar in a profile, is a picture with its renditions. */
export const imageValueSchema = z.object({
  ...Object.fromEntries(names.map((name) => [name, variant.nullish()])),
  publicID: z.string().optional(),
});
