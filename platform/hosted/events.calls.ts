import { type Area, open } from '../area';

const events: Area = {
  // Reports of taps. The real endpoint answers nothing that anyone reads.
  'POST EVENTS': open(() => ({})),
};
export default events;
