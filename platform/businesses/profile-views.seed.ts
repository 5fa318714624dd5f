import { world } from '../world';
import { GENERATED_COMPANIES, organizationOf } from './companies';
import { profileViews } from './profile-views';

/** Businesses that viewed Kaveri's page: one not connected, one with a pending request and one connected are among the first. */
const VIEWERS = ['Malabar Crest Spices', 'Wayanad Hill Produce', 'Qasr Al Barakah Foodstuff Trading LLC'];

profileViews.seed(() => {
  return [...VIEWERS, ...GENERATED_COMPANIES.map(c => c.name)].slice(0, 25).map((name, i) => ({
    viewer: organizationOf(name)._id,
    viewed: organizationOf('Kaveri Agro Exports')._id,
    at: world.at(-3 - i * 17, 'h'),
  }));
});
