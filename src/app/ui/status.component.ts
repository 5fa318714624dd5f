import { type AfterContentChecked, Component, ElementRef, inject, input } from '@angular/core';

/** How things stand: done, waiting, under way, failed, or over. */
export type Tone = 'good' | 'wait' | 'info' | 'bad' | 'off';

/** What is so, as a dot and words: `<app-status tone="wait">Lender is checking</app-status>`. Nothing without the words. */
@Component({
  selector: 'app-status',
  host: { '[class]': '"st " + tone()', '[style.--m]': 'mark()' },
  template: `<ng-content />`,
})
export class StatusComponent implements AfterContentChecked {
  readonly tone = input<Tone>('off');
  /** The colour that a status has for good; it becomes the dot, the words stay readable. */
  readonly mark = input<string | null>();
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  ngAfterContentChecked(): void {
    this.host.hidden = !this.host.textContent.trim();
  }
}
