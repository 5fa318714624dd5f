import { Component, Input, type OnInit } from '@angular/core';
import { finalize, type Observable } from 'rxjs';
import { Latest } from '@app/core/latest';
import { Failure } from '@app/core/server-message';
import type { Guide, Hosted } from '@app/records/hosted';
import { ErrorComponent } from './error.component';
import { GuideComponent } from './guide.component';
import { SkeletonComponent } from './skeleton.component';

/** A guide that the platform hosts, from its request to its last remark: `<app-hosted-guide [load]="steps" />`. */
@Component({
  selector: 'app-hosted-guide',
  imports: [ErrorComponent, GuideComponent, SkeletonComponent],
  host: { class: 'sec' },
  template: `
    @if (guide) {
      <app-guide [guide]="guide" />
    } @else if (failure) {
      <app-error [error]="failure" (retry)="ask()" />
    } @else {
      <app-skeleton kind="text" [count]="9" />
    }
  `,
})
export class HostedGuideComponent implements OnInit {
  @Input({ required: true }) load!: () => Observable<Hosted<Guide>>;

  guide?: Guide;
  failure: unknown;
  /** What stands below it has its place, and shows from now on. */
  isSettled = false;
  private readonly asking = new Latest();

  ngOnInit(): void {
    this.ask();
  }
  ask(): void {
    this.failure = undefined;
    this.asking.run = this.load()
      .pipe(finalize(() => (this.isSettled = true)))
      .subscribe({
        next: answer => {
          // One that its editors have emptied comes as an empty text.
          if (answer?.value) this.guide = answer.value;
          else this.failure = new Failure(500);
        },
        error: failure => (this.failure = failure),
      });
  }
}
