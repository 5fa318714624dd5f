import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Dialog } from '@app/core/dialog';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { ChoicesComponent } from '@app/ui/choices.component';
import { CountUpComponent } from '@app/ui/count-up.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { ContainerChoice } from '../container-choice';
import type { ContainerSelection } from '../form-piece.component';

/** Picks the type and the number of containers, as `ConatinerDetailsModalPage` does, but in a small dialog. Currently unused. */
@Component({
  selector: 'app-container-detail-dialog',
  imports: [ChoicesComponent, CountUpComponent, DialogComponent, FormsModule, NotTranslatePipe],
  template: `<app-dialog [title]="'container-details' | notTranslate">
    <app-choices [label]="'container-type' | notTranslate" [options]="containers.rows()" [value]="type()" (choose)="selectValue($event)" />
    <app-count-up [label]="'no-of-containers' | notTranslate" [(ngModel)]="count" />
    <button class="btn line" type="button" data-way-out (click)="onNoClick()">{{ 'cancel' | notTranslate }}</button>
    <button class="btn" type="button" (click)="save()">{{ 'save' | notTranslate }}</button>
  </app-dialog>`,
})
export class ContainerDetailDialogComponent extends ContainerChoice {
  private readonly dialog = new Dialog();

  constructor() {
    super();
    this.dialog.disableClose = true;
  }
  selectValue(type: string): void {
    this.type.set(type);
    if (!this.count()) this.count.set('1');
  }
  save(): void {
    const type = this.type();
    if (type) this.dialog.close({ type, count: this.count() } satisfies ContainerSelection);
  }
  onNoClick(): void {
    this.dialog.close();
  }
}
