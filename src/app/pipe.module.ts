import { NgModule } from '@angular/core';
import { FileSizePipe } from '@app/services/file-size.pipe';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** Common pipes. `notTranslate` translates, despite its name. */
@NgModule({ imports: [NotTranslatePipe, FileSizePipe], exports: [NotTranslatePipe, FileSizePipe] })
export class PipeModule {}
