import type { Tier } from './people';

/**
 * What the platform hosts for the app to show, so that it can change without a new build. Most documents hold it as
 * their `value`. A text may hold simple markup: paragraphs, lists, bold, links.
 */
export interface Hosted<T> {
  value: T;
}

/** A heading with what it says: a step, a remark, terms to agree to. */
export interface Point {
  title: string;
  text: string;
}

/** Something explained: what it is about, then its steps or points in their order. */
export interface Guide extends Point {
  steps?: Point[];
  /** A last remark, set apart. */
  note?: string;
}

/** Something new in the app. */
export interface Announcement extends Point {
  picture?: string;
}

export interface Question {
  question: string;
  answer: string;
}

/** Where a slide or a tile leads: a path of the app, a framed page, a place on the same page, or another window. */
export type LinkType = 'Internal' | 'Iframe' | 'Scroll' | 'External';

export interface Slide {
  slide_tittle: string;
  slide_text: string;
  /** The address of its picture. */
  slide: string;
  slide_url: string;
  link_type: LinkType;
  /** What reports call it. */
  button_name?: string;
}

/** What is to be gained, with a picture. One of type "display_picture" has that of all others. */
export interface BenefitSlide extends Partial<Point> {
  type?: string;
  mediaURL?: string;
}

/** A shortcut of the home page. `tittle` is its key and the word that it shows. */
export interface Tile {
  tittle: string;
  tittle_url: string;
  link_type: LinkType;
  /** The name of an Ionicon. */
  name: string;
  /** Only businesses of this country see it. */
  country_id?: string;
}

export interface HostedVideo {
  video_tittle: string;
  video_text: string;
  video_url: string;
}

export interface PhoneContact {
  phone_no: string;
}

/** Two forms of one banner: for a business whose check is under way, and for one that hasn't begun. */
export interface CheckBanner {
  slide_tittle: string;
  slide_text: string;
  slide1: string;
  slide2: string;
  slide_url_1: string;
  slide_url_2: string;
}

/** One membership tier with everything the comparison shows of it. */
export interface TierStep extends Tier {
  order: number;
  bucket_status: 'Active' | 'Upcoming';
  benefits: string[];
}

/** What a business reads whose allowance is used up. */
export interface LimitText {
  tittle: string;
  main_text: string;
  sub_text: string;
  button_name: string;
}

export interface AppLanguage {
  code: string;
  name: string;
}

/** The safety guidelines in one language. */
export interface Guidelines {
  language: string;
  title?: string;
  /** Simple markup. */
  value: string;
}

/** The page about the platform: what traders say, what it offers, who stands behind it. */
export interface About {
  title: string;
  text: string;
  reviews: { name: string; business: string; rating?: number | null; text: string }[];
  offers: { title: string; text: string; picture: string }[];
  partners: { slide_type: string; title: string; text: string; picture: string }[];
}

/** A partner's own page, opened from its slide. */
export interface PartnerPage extends Guide {
  picture: string;
}

/** What fills the page of the credit line for businesses of one country. */
export interface CreditProgram extends Guide {
  button_name: string;
  button_mobile_url: string;
  button_type: LinkType;
  iframe_url?: string;
}
