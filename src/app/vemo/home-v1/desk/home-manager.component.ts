import { Component, inject } from '@angular/core';
import { HomeDesk } from './home-desk';

/** The account manager: who it is, what is unread, and the way to a talk. Shows nothing for a business without one. */
@Component({ selector: 'app-home-manager', template: '' })
export class HomeManagerComponent {
  readonly desk = inject(HomeDesk);
}
