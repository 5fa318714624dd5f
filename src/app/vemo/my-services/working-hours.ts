import { hourText } from '@app/core/dates';
import { language, translate } from '@app/core/words';

/** The working hours of the freight desk and its days off (Sunday is 0), in its local time. */
export interface WorkingHoursConfig {
  start_time: number;
  end_time: number;
  disabled_days: readonly number[];
}
export const DEFAULT_HOURS: WorkingHoursConfig = { start_time: 10, end_time: 19, disabled_days: [0] };

/** The freight desk is in UTC+5:30, whatever the phone's time zone. */
const DESK_TIME_OFFSET = 5.5 * 3600_000;

export function isDeskOpen(now: number, { start_time, end_time, disabled_days }: WorkingHoursConfig): boolean {
  const desk = new Date(now + DESK_TIME_OFFSET);
  const hour = desk.getUTCHours();
  return !disabled_days.includes(desk.getUTCDay()) && start_time <= hour && hour < end_time;
}

/** The working hours of the freight desk as text, with its days off. */
export function hoursText({ start_time, end_time, disabled_days }: WorkingHoursConfig): string {
  const name = new Intl.DateTimeFormat(language(), { weekday: 'long', timeZone: 'UTC' });
  // The first of January 2023 was a Sunday.
  const days = disabled_days.map(day => name.format(Date.UTC(2023, 0, 1 + day))).join(', ');
  return translate(days ? 'desk-hours-except' : 'desk-hours', { from: hourText(start_time), to: hourText(end_time), days });
}
