import { booleanAttribute, Component, input, output } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { BusyComponent } from '@app/ui/busy.component';
import { TileComponent } from '@app/ui/tile.component';

/** The form field for the logo of a business. The page picks and uploads the picture. */
@Component({
  selector: 'app-logo-field',
  imports: [BusyComponent, NotTranslatePipe, TileComponent],
  host: { class: 'field' },
  template: `
    <div class="lab">
      {{ 'logo' | notTranslate }}
      @if (!required()) {
        <span>{{ 'Optional' | notTranslate }}</span>
      }
    </div>
    <div class="row">
      @if (name() || picture()) {
        <app-tile size="l" [name]="name()" [picture]="picture()" />
      }
      <button class="btn line auto" type="button" [appBusy]="busy()" (click)="pick.emit()">
        {{ (picture() ? 'change-picture' : 'add-a-picture') | notTranslate }}
      </button>
    </div>
    @if (error()) {
      <p class="hint bad" role="alert">{{ error() }}</p>
    }
  `,
})
export class LogoFieldComponent {
  readonly name = input<string | null>();
  readonly picture = input<string | null>();
  readonly busy = input(false, { transform: booleanAttribute });
  readonly required = input(false, { transform: booleanAttribute });
  readonly error = input<string | null>();
  readonly pick = output<void>();
}
