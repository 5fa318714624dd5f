import type { UtilService } from '@app/services/util.service';

/** The status bar of a page that is white up to its edge. The page before or after may have coloured it, so call it on both ways. */
export function whiteBar(util: Pick<UtilService, 'getStatusBar' | 'getStatusBartextDark'>): void {
  util.getStatusBar('#fff');
  util.getStatusBartextDark();
}
