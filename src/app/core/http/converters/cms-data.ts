import { CmsContent } from '../../models/content';
import type { Converter } from './converter';

/** The content service gives one item as it is, or in `content` as its lists do. */
export const cmsData: Converter = (body) => {
  const item = body?.content ?? body;
  return new CmsContent(Array.isArray(item) ? item[0] : item);
};
