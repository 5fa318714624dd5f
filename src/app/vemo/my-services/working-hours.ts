import { hourText } from '@app/core/dates';
import { language, translate } from '@app/core/words';

/** When people sit at the freight desk: hours and weekdays (Sunday is 0) of its own clock. */
export interface WorkingHoursConfig {
  start_time: number;
  end_time: number;
  disabled_days: readonly number[];
}
export const USUAL_HOURS: WorkingHoursConfig = { start_time: 10, end_time: 19, disabled_days: [0] };

/** The desk's clock is five and a half hours ahead of UTC, wherever the phone is. */
const AHEAD = 5.5 * 3600_000;

export function isAtWork(now: number, { start_time, end_time, disabled_days }: WorkingHoursConfig): boolean {
  const desk = new Date(now + AHEAD);
  const hour = desk.getUTCHours();
  return !disabled_days.includes(desk.getUTCDay()) && start_time <= hour && hour < end_time;
}

/** When the desk can be reached, with the days on which nobody is there. */
export function hoursText({ start_time, end_time, disabled_days }: WorkingHoursConfig): string {
  const name = new Intl.DateTimeFormat(language(), { weekday: 'long', timeZone: 'UTC' });
  // The first of January 2023 was a Sunday.
  const days = disabled_days.map(day => name.format(Date.UTC(2023, 0, 1 + day))).join(', ');
  return translate(days ? 'desk-hours-except' : 'desk-hours', { from: hourText(start_time), to: hourText(end_time), days });
}
