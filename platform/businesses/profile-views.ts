import { type Row, table, world } from '../world';
import { EXTRAS } from './companies';
import { organizationOf } from './organizations';

interface ProfileViewRow extends Row {
  viewer: string;
  viewed: string;
  at: string;
}

/** Who looked at Kaveri: one not connected, one whose request waits and one connected are among the first. */
const VIEWERS = ['Malabar Crest Spices', 'Wayanad Hill Produce', 'Qasr Al Barakah Foodstuff Trading LLC'];

export const profileViews = table<ProfileViewRow>('profile-view', 9, () => {
  return [...VIEWERS, ...EXTRAS.map(c => c.name)].slice(0, 25).map((name, i) => ({
    viewer: organizationOf(name)._id,
    viewed: organizationOf('Kaveri Agro Exports')._id,
    at: world.at(-3 - i * 17, 'h'),
  }));
});

/** A business counts once a day, and never on its own page. */
export function noteView(viewer: string | undefined, viewed: string): void {
  if (!viewer || viewer === viewed) return;
  const at = world.isoNow();
  const today = profileViews.find(v => v.viewer === viewer && v.viewed === viewed && v.at.slice(0, 10) === at.slice(0, 10));
  if (!today) profileViews.add({ viewer, viewed, at });
}
