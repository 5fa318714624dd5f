import { type Area, allowGuests } from '../endpoint';

const events: Area = {
  // Statistics about taps. The app doesn't read the response.
  'POST EVENTS': allowGuests(() => ({})),
};
export default events;
