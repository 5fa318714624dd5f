import { Component, inject, model } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import { ActComponent } from '@app/ui/act.component';
import { SheetComponent } from '@app/ui/sheet.component';

/** Asks whether the user is one of the directors. Closes with the choice and whether the user continues. */
@Component({
  selector: 'app-director-selection-business',
  imports: [ActComponent, IonIcon, PipeModule, SheetComponent],
  styles: '.list { margin-top: 12px; }',
  template: `<app-sheet [title]="'are-you-a-director' | notTranslate" (closed)="navigateBack()">
    <p class="dim">{{ translate('are-you-a-director-text', { business: organization?.organization_name ?? '' }) }}</p>
    <div class="list" role="radiogroup" [attr.aria-label]="'are-you-a-director' | notTranslate">
      @for (type of types; track type) {
        @let isChosen = isDirectorApplied() === (type === 'yes');
        <button type="button" role="radio" [attr.aria-checked]="isChosen" (click)="selectDirector(type)">
          <b class="grow">{{ (type === 'yes' ? 'yes-i-am-director' : 'no-i-am-no-director') | notTranslate }}</b>
          @if (isChosen) {
            <ion-icon name="checkmark-outline" aria-hidden="true" />
          }
        </button>
      }
    </div>
    <app-act>
      <button class="btn" type="button" (click)="confirmDirector()">{{ 'continue' | notTranslate }}</button>
    </app-act>
  </app-sheet>`,
})
export class DirectorSelectionBusinessPage {
  private readonly overlays = inject(Overlays);
  readonly isDirectorApplied = model(true);
  readonly organization = storage.record('organization');
  readonly translate = translate;
  readonly types = ['yes', 'no'] as const;

  selectDirector(type: 'yes' | 'no'): void {
    this.isDirectorApplied.set(type === 'yes');
  }
  confirmDirector(): void {
    this.close(true);
  }
  navigateBack(): void {
    this.close(false);
  }
  private close(goesOn: boolean): void {
    void this.overlays.close({ isDirectorApplied: this.isDirectorApplied(), goesOn });
  }
}
