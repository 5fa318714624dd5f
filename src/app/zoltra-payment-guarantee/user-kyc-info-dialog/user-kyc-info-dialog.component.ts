import { Component, signal } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { PipeModule } from '@app/pipe.module';
import { DialogComponent } from '@app/ui/dialog.component';
import { TabDirective } from '@app/ui/tab.directive';

/** Explains why a business is verified, and which documents it needs. */
@Component({
  selector: 'app-user-kyc-info-dialog',
  imports: [DialogComponent, PipeModule, TabDirective],
  styles: `
    .tabs {
      margin: 0 -16px 16px;
    }
  `,
  template: `<app-dialog [title]="'verify-your-business' | notTranslate" [close]="() => dialog.close()">
    <div class="tabs" role="tablist">
      <button [appTab]="isFirst" (click)="tabSwitch('first_tab')">
        {{ 'why-verify' | notTranslate }}
      </button>
      <button [appTab]="!isFirst" (click)="tabSwitch('second_tab')">
        {{ 'what-you-need' | notTranslate }}
      </button>
    </div>
    <p role="tabpanel">{{ (isFirst ? 'why-verify-text' : 'what-you-need-text') | notTranslate }}</p>
  </app-dialog>`,
})
export class UserKycInfoDialogComponent {
  readonly dialog = new Dialog();
  readonly tabs = signal<'first_tab' | 'second_tab'>('first_tab');

  get isFirst(): boolean {
    return this.tabs() === 'first_tab';
  }
  tabSwitch(tab: 'first_tab' | 'second_tab'): void {
    this.tabs.set(tab);
  }
}
