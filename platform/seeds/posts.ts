/*
 * Fills the feed with posts of three businesses and shapes a stored post for display. Each
 * author's few texts are repeated in rotation at a steady interval, which gives long feeds from
 * little data. Rows keep only the id of their author; `viewPost` looks up the name and the profile
 * at each call, so a renamed business shows its new name on old posts too.
 */
import { type Row, table } from '../world';
import { type Here, type StoredMedia, viewMedia } from './files';
import { organizationOf, organizations } from './organizations';
import { profileOf } from './profiles';

export interface PostRow extends Row {
  organization: string;
  post_description: string;
  created_at: string;
  /**
   * Kept in stored form; `viewPost` turns it into what a reader gets.
   */
  media: StoredMedia[];
  tags: string[];
  button_name?: string;
  source_type?: string;
  source_id?: string;
}

/** Author, number of posts, days between two of them, and what it writes about. */
const AUTHORS: [name: string, count: number, days: number, texts: string[]][] = [
  [
    'Deccan Harvest Exports',
    120,
    1,
    [
      'New crop Basmati 1121 is in the mill. Steam and sella, 8.3 mm on average. First containers load next week.',
      'Red onion, 55 mm and up, is being graded today. Ask us for the weekly price.',
      'Our second colour sorter runs. Broken grains are down to 0.4%.',
      'Freight to Jebel Ali has fallen by USD 80 for a 20 ft container.',
      'We are at the cotton auction in Adilabad. 29 mm lots are scarce this week.',
      'Thank you for 60 containers in a month. Our packers earned their holiday.',
      'Residue report of lot 2612 is ready. All 312 substances below the limit.',
    ],
  ],
  [
    'Qasr Al Barakah Foodstuff Trading LLC',
    20,
    5,
    [
      'We buy turmeric and cumin for Ramadan now. Offers with a curcumin report are answered within a day.',
      'Our store in Al Quoz has 400 m² more since Sunday.',
      'Looking for chickpeas 9 mm, two containers a month.',
    ],
  ],
  [
    'Trà Lĩnh Kernel Co., Ltd',
    12,
    8,
    ['W320 and W240 are ready to ship from Cat Lai.', 'The harvest in Bình Phước begins early. Prices are likely to ease in February.'],
  ],
];

/**
 * A lower index is a newer post. The authors' latest posts are 5, 8 and 11 hours old, and since
 * the gaps are whole days, posts of two authors never fall on the same hour. The second author's
 * post i = 3 is 8 + 3 * 5 * 24 = 368 hours old and repeats the first of its three texts.
 */
export const posts = table<PostRow>('post', 61, world =>
  AUTHORS.flatMap(([name, count, days, texts], author) =>
    Array.from({ length: count }, (_, i) => ({
      organization: organizationOf(world, name)._id,
      post_description: texts[i % texts.length],
      created_at: world.at(-5 - author * 3 - i * days * 24, 'h'),
      media: [],
      tags: [],
    })),
  ),
);

/** A post as feeds show it: with its author, and what its readers made of it. */
export function viewPost(here: Here, post: PostRow) {
  // Both are taken out before the spread, so that the bare id and the stored media don't reach the
  // reader. `profileOf` also copes with an organisation that has no profile row. Reactions aren't
  // kept in the row, so their lists are empty for each post.
  const { organization, media, ...shown } = post;
  const { _id, organization_name } = organizations(here.world).need(organization);
  const profile = profileOf(here.world, organization);
  return {
    ...shown,
    organization_id: { _id, organization_name },
    org_detail: { _id: profile._id, business_name: profile.business_name, media: viewMedia(here, profile.media) },
    media: viewMedia(here, media),
    snReaction: [{ count: [], my_rec: [] }],
  };
}
