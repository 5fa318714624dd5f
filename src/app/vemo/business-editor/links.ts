/** The links of a business, in the order in which they are sent, and the names they are kept under. */
export const LINKS = {
  fb_link: 'Facebook',
  insta_link: 'Instagram',
  linkedin_link: 'Linkedin',
  twitter_link: 'Twitter',
  website_link: 'Website',
} as const;
export type Link = keyof typeof LINKS;
