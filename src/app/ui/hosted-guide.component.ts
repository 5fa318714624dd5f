import { Component, input } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import type { Guide, Hosted } from '@app/records/hosted';
import { AwaitedComponent } from './awaited.component';
import { GuideComponent } from './guide.component';
import { SkeletonComponent } from './skeleton.component';

/** Loads a guide that the platform hosts, and shows it: `<app-hosted-guide [load]="steps" />`. */
@Component({
  selector: 'app-hosted-guide',
  imports: [AwaitedComponent, GuideComponent, SkeletonComponent],
  host: { class: 'sec' },
  template: `
    @if (guide.value(); as guide) {
      <app-guide [guide]="guide" />
    } @else {
      <app-awaited [record]="guide"><app-skeleton kind="text" [count]="9" /></app-awaited>
    }
  `,
})
export class HostedGuideComponent {
  readonly load = input.required<() => Observable<Hosted<Guide>>>();

  readonly guide = new LoadedRecord(() => this.load()().pipe(map(({ value }) => value)));
  readonly isSettled = this.guide.isSettled;
}
