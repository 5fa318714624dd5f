import { Component, inject } from '@angular/core';
import { findByShownText } from '@app/common/list-search';
import { languageName } from '@app/core/names';
import { PagedList } from '@app/core/paged-list';
import { PipeModule } from '@app/pipe.module';
import type { Language } from '@app/records/lists';
import { WebService } from '@app/services/web.service';
import { PickerComponent } from '@app/ui/picker.component';
import { AttributePicker } from '../attribute-picker';

/** A picker for the languages that a business speaks: `overlays.modal<Language[]>('BusinessLanguagePopupPage')`. */
@Component({
  selector: 'app-business-language-popup',
  imports: [PickerComponent, PipeModule],
  template: `<app-picker
    isMultiple
    chips
    [title]="'languages-spoken' | notTranslate"
    [list]="languageList"
    [name]="name"
    [chosen]="selected_Language"
    [buttonText]="'apply' | notTranslate"
    [isButtonDisabled]="ap_btn"
    (choose)="selectLanguage($event)"
    (remove)="selectLanguage($event)"
    (apply)="selectedLanguage()"
    (closed)="dismiss()"
  />`,
})
export class BusinessLanguagePopupPage extends AttributePicker<Language> {
  private readonly web = inject(WebService);

  readonly languageList = new PagedList<Language>(
    findByShownText(
      query => this.web.getLanguageSpoken(query),
      languageName,
      language => language.language_name,
    ),
    10,
  );
  readonly name = languageName;

  get selected_Language(): readonly Language[] {
    return this.chosen();
  }

  selectLanguage(language: Language): void {
    this.toggle(language);
  }
  selectedLanguage(): void {
    this.apply();
  }
}
