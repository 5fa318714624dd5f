import { type AfterContentChecked, Component, ElementRef, inject, input } from '@angular/core';

/** The kind of a status: done, waiting, in progress, failed, or over. */
export type Tone = 'good' | 'wait' | 'info' | 'bad' | 'off';

/** A status as a coloured dot and text: `<app-status tone="wait">Lender is checking</app-status>`. Hidden without text. */
@Component({
  selector: 'app-status',
  host: { '[class]': '"st " + tone()', '[style.--m]': 'mark()' },
  template: `<ng-content />`,
})
export class StatusComponent implements AfterContentChecked {
  readonly tone = input<Tone>('off');
  /** A fixed colour for this status. Only the dot gets it, so that the text stays readable. */
  readonly mark = input<string | null>();
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  ngAfterContentChecked(): void {
    this.host.hidden = !this.host.textContent.trim();
  }
}
