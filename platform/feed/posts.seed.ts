import type { SnMentionTag } from '@app/records/feed';
import { routingURL } from '@app/services/routing-navigation.modal';
import { organizationOf } from '../businesses/companies';
import { organizations } from '../businesses/organizations';
import { publicProfiles, profileOf } from '../businesses/profiles';
import { goodsPicture } from '../files';
import { items } from '../market/items';
import { requirements } from '../market/requirements';
import { world } from '../world';
import { comments, type PostRow, posts, reactions, sortByNewest } from './posts';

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

/** What the newest posts of an author show: goods in pictures, and the product or requirement that they are about. */
const POST_CONTENTS: Record<string, [goods: string[], tagged?: 'item' | 'sn-requirement'][]> = {
  'Deccan Harvest Exports': [[['rice', 'general', 'cotton'], 'item'], [['onion']], [[]], [[]], [['cotton']]],
  'Qasr Al Barakah Foodstuff Trading LLC': [[['turmeric'], 'sn-requirement']],
};
const BUTTONS = { item: 'View Product', 'sn-requirement': 'View Requirement' };
const TAGS = { item: 'Product', 'sn-requirement': 'Requirement' };

posts.seed(() =>
  AUTHORS.flatMap(([name, count, days, texts], author) => {
    const organization = organizationOf(name)._id;
    return Array.from({ length: count }, (_, i) => {
      const [goods, source_type] = POST_CONTENTS[name]?.[i] ?? [[]];
      const sources = source_type === 'item' ? items : requirements;
      return {
        organization,
        post_description: texts[i % texts.length],
        created_at: world.at(-5 - author * 3 - i * days * 24, 'h'),
        media: goods.map(file => ({ file: goodsPicture(file), type: 'display_picture' })),
        tags: source_type ? [TAGS[source_type]] : [],
        ...(source_type && {
          source_type,
          source_id: sources.find(r => r.organization === organization)?._id,
          button_name: BUTTONS[source_type],
        }),
      };
    });
  }),
);

/** The number of likes and of comments on each of the newest posts. */
const LIKES = [15, 4, 10, 0, 1];
const COMMENTS = [25, 2, 0, 1];
const COMMENT_TEXTS = [
  'What is the moisture?',
  'Can you load from Mundra?',
  'We took two containers last year. Good grading.',
  'Please send a sample.',
];

/** The seeded posts, newest first. */
const seededPosts = (): PostRow[] => sortByNewest(posts.filter(p => p.created_at < world.at(0, 's')));
const otherBusinesses = (post: PostRow): string[] =>
  publicProfiles().flatMap(p => (p.organization === post.organization ? [] : p.organization));

reactions.seed(() =>
  seededPosts()
    .slice(0, LIKES.length)
    .flatMap((post, i) =>
      otherBusinesses(post)
        .slice(3, 3 + LIKES[i])
        .map(organization => ({ source_id: post._id, organization })),
    ),
);

comments.seed(() =>
  seededPosts()
    .slice(0, COMMENTS.length)
    .flatMap((post, i) =>
      otherBusinesses(post)
        .slice(2, 2 + COMMENTS[i])
        .map((organization, n) => {
          const comment_description = COMMENT_TEXTS[n % COMMENT_TEXTS.length];
          const mention = n === 1 ? mentionOf(post.organization) : undefined;
          return {
            source_id: post._id,
            organization,
            comment_description: mention ? `@${mention.protal_name} ${comment_description}` : comment_description,
            rich_text: mention ? `${anchorOf(mention)} ${comment_description}` : comment_description,
            tag: mention ? [mention] : [],
            created_at: new Date(Date.parse(post.created_at) + (n + 1) * 60_000).toISOString(),
          };
        }),
    ),
);

function mentionOf(organization: string): SnMentionTag {
  const { organization_name } = organizations.need(organization);
  const protal_name = organization_name.replace(' ', '_');
  return {
    protal_name,
    organization_name,
    organization_id: organization,
    _id: profileOf(organization)._id,
    index: 0,
    endIndex: protal_name.length + 2,
  };
}
function anchorOf({ _id, organization_name }: SnMentionTag): string {
  const link = `/${routingURL.ProfileDetailPage}/${_id}/${organization_name.replace(/\s/g, '-').toLowerCase()}`;
  return `<a class="text-primary not-text-weight-600 mention" routerLink="${link}">@${organization_name}</a>`;
}
