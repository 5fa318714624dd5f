import type { Guide, TitledText, Faq } from '@app/records/hosted';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';

/** Placeholder for the platform's URL, which is filled in when a document is served. */
export const PLATFORM_URL = '{platform}';
/** Placeholder for the URL of the partner pages, which have another origin on the same machine. */
export const PARTNER_URL = '{partner}';

export const picture = (name: string): string => `${PLATFORM_URL}/dam/media/${name}.svg`;
export const SAMPLE_VIDEO = `${PLATFORM_URL}/dam/media/lane.webm`;
export const pageUrl = (page: RouteKey, more = ''): string => `/${routingURL[page]}${more}`;

export const guide = (title: string, text: string, steps: [title: string, text: string][], note?: string): Guide => ({
  title,
  text,
  steps: steps.map(([title, text]) => ({ title, text })),
  note,
});

export const questions = (list: [question: string, answer: string][]): Faq[] => list.map(([question, answer]) => ({ question, answer }));

/** Terms as numbered points under one heading. */
export const terms = (title: string, points: string[]): TitledText => ({
  title,
  text: `<ol>${points.map(point => `<li>${point}</li>`).join('')}</ol>`,
});
