import { Component } from '@angular/core';
import { PageExit } from '@app/core/page-exit';
import { BaseModule } from '@app/ui/base.module';

/** Explains where Malaysian businesses get the document that proves their registration. */
@Component({
  selector: 'app-ssm-document-help-support',
  imports: [BaseModule],
  styles: 'li { margin-bottom: 12px; }',
  template: `
    <app-head [title]="'ssm-document' | notTranslate" [back]="() => dismiss()" />
    <ion-content>
      <section class="sec">
        <h1>{{ 'ssm-what' | notTranslate }}</h1>
        <p>{{ 'ssm-what-text' | notTranslate }}</p>
      </section>
      <section class="sec">
        <h2>{{ 'ssm-where' | notTranslate }}</h2>
        <ol>
          <li>{{ 'ssm-step-sign-in' | notTranslate }}</li>
          <li>{{ 'ssm-step-profile' | notTranslate }}</li>
          <li>{{ 'ssm-step-save' | notTranslate }}</li>
        </ol>
      </section>
      <section class="sec">
        <h2>{{ 'ssm-check' | notTranslate }}</h2>
        <p>{{ 'ssm-check-text' | notTranslate }}</p>
      </section>
    </ion-content>
  `,
})
export class SsmDocumentHelpSupportPage {
  private readonly exit = new PageExit();

  dismiss(): void {
    void this.exit.leave();
  }
}
