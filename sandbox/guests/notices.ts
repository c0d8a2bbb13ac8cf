/** What the app tells the backend without expecting more than a nod. */
import type { Routes } from '../server/frame.ts';

const nod = () => ({ success: true });

export const noticeRoutes: Routes = {
  'POST /api/reviews/notify': nod,
  'POST /api/webhook/log': nod,
  'POST /webhook/log': nod,
};
