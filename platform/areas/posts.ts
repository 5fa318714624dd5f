/*
 * Answers the feed with one page of posts, sorting all of them newest first before the page is
 * cut.
 */
import { type Area, open, page } from '../area';
import { posts, viewPost } from '../seeds/posts';

const area: Area = {
  'POST NET/sn-post/feed': open(call => {
    const newest = posts(call.world)
      .all()
      .sort((a, b) => b.created_at.localeCompare(a.created_at));
    const { data, count } = page(newest, call.body);
    return { returnValue: { data: data.map(post => viewPost(call, post)), count } };
  }),
};
export default area;
