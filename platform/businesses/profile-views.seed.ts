import { world } from '../world';
import { EXTRAS, organizationOf } from './companies';
import { profileViews } from './profile-views';

/** Who looked at Kaveri: one not connected, one whose request waits and one connected are among the first. */
const VIEWERS = ['Malabar Crest Spices', 'Wayanad Hill Produce', 'Qasr Al Barakah Foodstuff Trading LLC'];

profileViews.seed(() => {
  return [...VIEWERS, ...EXTRAS.map(c => c.name)].slice(0, 25).map((name, i) => ({
    viewer: organizationOf(name)._id,
    viewed: organizationOf('Kaveri Agro Exports')._id,
    at: world.at(-3 - i * 17, 'h'),
  }));
});
