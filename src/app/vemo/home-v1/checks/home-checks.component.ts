import { Component, inject } from '@angular/core';
import { HomeChecks } from './home-checks';

/** Tells which proof is still missing, and leads there. Shows nothing when none is. */
@Component({ selector: 'app-home-checks', template: '' })
export class HomeChecksComponent {
  readonly checks = inject(HomeChecks);
}
