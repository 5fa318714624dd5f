// What all tasks of a business have in common.

import type { TaskRecord } from '@app/records/app';
import type { RouteKey } from '@app/services/routing-navigation.modal';
import { world } from '../world';
import type { Sentence, Text } from './notice-words';

/** A task of a business, and the page on which it is done. */
export interface Task {
  title: Sentence;
  description: Text;
  path: string;
  urgency: TaskRecord['urgency'];
}
/** All open tasks of one kind. Up to two are named one by one. More than that, or several on one page, become a number and a list. */
export interface TaskGroup {
  title: Sentence;
  open: Pick<Task, 'description' | 'path'>[];
  /** The number of tasks, if several share a page. */
  count?: number;
  many: Sentence;
  list: RouteKey;
}
export const MAX_NAMED = 2;

const DAY = 864e5;
/** How long before its due day a payment becomes urgent. */
const URGENT_TIME = 7 * DAY;
export const isSoon = (due: string | undefined): boolean => !!due && Date.parse(due) < world.now() + URGENT_TIME;
