import { type Row, table, world } from '../world';

interface ProfileViewRow extends Row {
  viewer: string;
  viewed: string;
  at: string;
}

export const profileViews = table<ProfileViewRow>('profile-view', 9);

/** Records a page view: at most one a day from each business, and none from the business itself. */
export function recordView(viewer: string | undefined, viewed: string): void {
  if (!viewer || viewer === viewed) return;
  const at = world.isoNow();
  const today = profileViews.find(v => v.viewer === viewer && v.viewed === viewed && v.at.slice(0, 10) === at.slice(0, 10));
  if (!today) profileViews.add({ viewer, viewed, at });
}
