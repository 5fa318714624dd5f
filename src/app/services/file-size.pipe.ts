import { Pipe, type PipeTransform } from '@angular/core';
import { translate } from '@app/core/words';

const UNITS = ['Bytes', 'KB', 'MB', 'GB', 'TB', 'PB', 'EB', 'ZB', 'YB'];

/** A number of bytes as "1.5 KB". */
@Pipe({ name: 'fileSize' })
export class FileSizePipe implements PipeTransform {
  transform(bytes: number | string | null | undefined, decimals = 2): string {
    const size = Number(bytes ?? NaN);
    if (bytes === '' || Number.isNaN(size)) return '';
    if (!size) return `0 ${translate(UNITS[0])}`;
    const unit = Math.min(Math.max(Math.floor(Math.log(size) / Math.log(1024)), 0), UNITS.length - 1);
    return `${Number((size / 1024 ** unit).toFixed(Math.max(decimals, 0)))} ${translate(UNITS[unit])}`;
  }
}
