import type { Tier } from './people';

/**
 * Content that the platform hosts, so that it can change without a new build. Most documents hold it as `value`. Texts may
 * contain simple markup: paragraphs, lists, bold, links.
 */
export interface Hosted<T> {
  value: T;
}

/** A heading with its text: a step, a remark, terms to agree to. */
export interface TitledText {
  title: string;
  text: string;
}

/** An explanation: an introduction, then its steps or points in order. */
export interface Guide extends TitledText {
  steps?: TitledText[];
  /** A closing remark, set apart. */
  note?: string;
}

/** Something new in the app. */
export interface Announcement extends TitledText {
  picture?: string;
}

export interface Faq {
  question: string;
  answer: string;
}

/** Where a slide or a tile leads: a path in the app, a page in a frame, a place on the same page, or a new window. */
export type LinkType = 'Internal' | 'Iframe' | 'Scroll' | 'External';

export interface Slide {
  slide_tittle: string;
  slide_text: string;
  /** The address of its picture. */
  slide: string;
  slide_url: string;
  link_type: LinkType;
  /** The name of the slide in analytics. */
  button_name?: string;
}

/** A benefit, with a picture. An entry of type "display_picture" holds the picture for all of them. */
export interface BenefitSlide extends Partial<TitledText> {
  type?: string;
  mediaURL?: string;
  /** The tier that brings it. */
  bucket_key?: string;
}

/** A shortcut on the home page. `tittle` is its key, and the translation key of its label. */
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

/** Asks for the KYC or the bank statement on the home, in two variants: 1 if the business has begun with it, 2 if it hasn't. */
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

/** The text for a business that has used up an allowance. */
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

/** The content of the credit line page, for the businesses of one country. */
export interface CreditProgram extends Guide {
  button_name?: string;
  button_mobile_url: string;
  button_type: LinkType;
  iframe_url?: string;
}
