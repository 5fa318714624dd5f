import { organizationOf } from '../../platform/businesses/companies';
import { profileOf } from '../../platform/businesses/profiles';

/** The page of a business, as others see it. */
export const addressOf = (name: string): string => `/business/${profileOf(organizationOf(name)._id)._id}`;
