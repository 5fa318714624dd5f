import type { Guide, Point, Question } from '@app/records/hosted';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';

/** Documents are written once for every port: the platform puts its own address in here when it answers. */
export const HERE = '{here}';
/** The same machine as another origin, where partners have their pages. */
export const PARTNER = '{partner}';

export const picture = (name: string): string => `${HERE}/dam/media/${name}.svg`;
export const LANE_VIDEO = `${HERE}/dam/media/lane.webm`;
export const to = (page: RouteKey, more = ''): string => `/${routingURL[page]}${more}`;

export const guide = (title: string, text: string, steps: [title: string, text: string][], note?: string): Guide => ({
  title,
  text,
  steps: steps.map(([title, text]) => ({ title, text })),
  note,
});

export const questions = (list: [question: string, answer: string][]): Question[] =>
  list.map(([question, answer]) => ({ question, answer }));

/** Terms as people read them: numbered points under one heading. */
export const terms = (title: string, points: string[]): Point => ({
  title,
  text: `<ol>${points.map(point => `<li>${point}</li>`).join('')}</ol>`,
});
