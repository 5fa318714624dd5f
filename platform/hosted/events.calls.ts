// The app's reports of taps. It doesn't read the response.

import { type Area, allowGuests } from '../endpoint';

const events: Area = {
  'POST EVENTS': allowGuests(() => ({})),
};
export default events;
